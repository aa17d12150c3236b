using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>
/// Runs the level in play: builds its vehicles, lets the player drag seats, advances the board's time and recognises the win.
/// </summary>
public sealed partial class Manager : Component
{
    public static Manager? instance => World.Current.Instance<Manager>();

    /// <summary>The board of the vehicle in play, or null before one is built.</summary>
    public SeatPanel? seatPanel;

    /// <summary>The design of the vehicle in play.</summary>
    public LevelDesign? levelDesign { get; private set; }

    /// <summary>
    /// The number under which the menu scheduled the vehicle in play: the ID of a design, or its index in the list of backup designs.
    /// </summary>
    public int levelNumber { get; private set; }

    public LevelDifficulty LevelDifficulty { get; private set; }
    public CustomerControl customerControl => CustomerControl.instance!;

    /// <summary>The seats of the vehicle in play.</summary>
    public IReadOnlyList<Seat> sceneSeatList => seatPanel is { IsAlive: true } panel ? [.. panel.Seats.Where(seat => seat.IsAlive)] : [];

    /// <summary>
    /// Whether the passengers have to stay in their lines, even while the player can move seats. In a bonus level, they stay there until
    /// they are let in.
    /// </summary>
    public bool KeepsDoorShut { get; set; }

    /// <summary>Seconds that this level's clock has gained so far, as gifts or because the player went on after the time was up.</summary>
    public int eklenenZaman;

    /// <summary>Moves that the player has made in this level.</summary>
    public int endingMoveCount;

    /// <summary>The state of the vehicle in play, or null if there is no vehicle.</summary>
    BoardState? Board => seatPanel is { IsAlive: true } panel ? panel.State : null;

    /// <summary>How many passengers the seats of the vehicle in play have room for.</summary>
    public int totalCustomerCount => Board?.PlaceCount ?? 0;

    /// <summary>How many passengers have set off to a seat of the vehicle in play, whether or not they sit yet.</summary>
    public int sittingCustomerCount => Board?.SentCount ?? 0;

    /// <summary>How many passengers of the vehicle in play are on their way to a seat.</summary>
    public int gelenSayisi => Board is { } board ? board.SentCount - board.SeatedCount : 0;

    /// <summary>Returns how many places on the seats are still empty. A place counts as empty until its passenger has sat down.</summary>
    public int EmtySeatCount() => seatPanel is { IsAlive: true, State: var board } ? board.PlaceCount - board.SeatedCount : 0;

    /// <summary>Whether colours carry symbols, for players who can't tell all of them apart.</summary>
    public bool BlindMode() => StoredPreferencesManager.HasSymbols;

    protected override void OnCreate() => LevelDifficulty = LevelManager.instance?.LevelDifficulty ?? LevelDifficulty;

    protected override void OnStart() => CreateScene(true);

    protected override void OnFrame()
    {
        if (Board is not { } board)
            return;
        CountDownFreeze(World.Clock.Delta);
        if (WaitingVehicles.Count > 0 && lastViewSize != World.View.Size)
            LineUp();
        if (!World.Input.IsPointerHeld || World.Input.PointerWentDown)
            awaited = null;
        if (ArmedBooster != Nothing)
        {
            if (busMoving || gameEnd)
                Disarm();
            else if (IsFreeForBoosters)
                SelectForBooster(board);
        }
        else if (!busMoving && !gameEnd && !gamePaused)
        {
            TapControl(board);
            SwipeControl(board);
        }
        board.IsBoardingPaused = busMoving || gameEnd || gamePaused || !doorIsOpen || LevelEntrance.IsRunning || KeepsDoorShut;
        seatPanel!.Advance(World.Clock.Delta);
        customerControl.MovePassengers(board.Time);
    }
}
