using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>
/// Runs the level in play: builds its vehicle, lets the player drag seats, lets time pass on the board and notices the win.
/// </summary>
public sealed partial class Manager : Component
{
    public static Manager? instance => World.Current.Instance<Manager>();

    /// <summary>The board of the vehicle in play; none before it is built.</summary>
    public SeatPanel? seatPanel;

    /// <summary>The design in play.</summary>
    public LevelDesign? levelDesign { get; private set; }

    /// <summary>Its number.</summary>
    public int levelNumber { get; private set; }

    public LevelDifficulty LevelDifficulty { get; private set; }
    public CustomerControl customerControl => CustomerControl.instance!;

    /// <summary>The seats of the vehicle in play.</summary>
    public IReadOnlyList<Seat> sceneSeatList => seatPanel is { IsAlive: true } panel ? [.. panel.Seats.Where(seat => seat.IsAlive)] : [];

    /// <summary>Seats can be moved, but nobody sets off yet.</summary>
    public bool KeepsDoorShut { get; set; }

    /// <summary>Seconds that continues and gifts have added to the level's clock.</summary>
    public int eklenenZaman;

    /// <summary>Seats that were moved in this level.</summary>
    public int endingMoveCount;

    /// <summary>The board of a living vehicle in play.</summary>
    BoardState? Board => seatPanel is { IsAlive: true } panel ? panel.State : null;

    /// <summary>Places of the vehicle in play, and how many passengers have set off to one.</summary>
    public int totalCustomerCount => Board?.Places ?? 0;
    public int sittingCustomerCount => Board?.SentCount ?? 0;

    /// <summary>Passengers on their way to a seat.</summary>
    public int gelenSayisi => Board is { } board ? board.SentCount - board.SeatedCount : 0;

    /// <summary>The free places on all seats.</summary>
    public int EmtySeatCount() => seatPanel is { IsAlive: true, State: var board } ? board.Places - board.SeatedCount : 0;

    /// <summary>Colours carry signs, for players who can't tell all of them apart.</summary>
    public bool BlindMode() => StoredPreferencesManager.HasSigns;

    protected override void OnCreate() => LevelDifficulty = LevelManager.instance?.LevelDifficulty ?? LevelDifficulty;

    protected override void OnStart() => CreateScene(true);

    protected override void OnFrame()
    {
        if (Board is not { } board)
            return;
        Melt(World.Clock.Delta);
        if (WaitingVehicles.Count > 0 && linedUpIn != World.View.Size)
            LineUp();
        if (!World.Input.IsHeld || World.Input.WentDown)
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
        board.Paused = busMoving || gameEnd || gamePaused || !doorIsOpen || LevelEntrance.IsRunning || KeepsDoorShut;
        seatPanel!.Advance(World.Clock.Delta);
        customerControl.Follow(board.Time);
    }
}
