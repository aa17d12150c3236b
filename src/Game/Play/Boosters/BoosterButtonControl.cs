using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>
/// The booster bar at the lower edge of a level. It decides what each booster's button shows and what a tap on the button leads to.
/// <see cref="Manager.BoosterApply"/> then carries out what the booster does.
/// </summary>
public sealed partial class BoosterButtonControl : Component
{
    const int Nothing = -1;

    readonly Dictionary<int, BoosterFace> buttons = [];

    /// <summary>Whether the free use of a new booster has been spent in this try at the level. The next try has another one.</summary>
    bool freeBoosterUsed;

    /// <summary>The canvas on which new boosters fly to their buttons. It's in front of the pages from which the boosters come.</summary>
    SceneObject? flightCanvas;

    (SeatPanel?, bool, bool, bool) shownFor;

    public static BoosterButtonControl? instance => World.Current.Instance<BoosterButtonControl>();

    /// <summary>The booster that the player got for watching an ad in this try at the level, or -1. Its next use costs nothing.</summary>
    public int rewardedBoosterID { get; private set; } = Nothing;

    static int Level => LevelManager.CurrentLevel;
    static NoADSControl? Store => NoADSControl.instance;
    static RemoteManager Remote => RemoteManager.instance!;

    /// <summary>The level at which a booster is introduced.</summary>
    public static int GetUnlockLevel(int slot)
    {
        var levels = RemoteValues.BoosterUnlockLevels;
        return slot switch
        {
            Booster.Freeze => levels.freeze,
            Booster.Jump => levels.jump,
            Booster.Brush => levels.brush,
            Booster.Area => levels.area,
            _ => int.MaxValue
        };
    }

    /// <summary>The price of one booster in coins.</summary>
    public static float PriceOf(int slot) => slot switch
    {
        Booster.Area => Remote.Booster_Area_Price(),
        Booster.Jump => Remote.Booster_Jump_Price(),
        Booster.Freeze => Remote.Booster_Undo_Price(),
        Booster.Brush => Remote.Booster_Color_Price(),
        _ => Remote.Booster_Split_Price()
    };

    public BoosterState StateOf(int slot)
    {
        if (Level < GetUnlockLevel(slot))
            return BoosterState.Locked;
        if (IsUseless(slot))
            return BoosterState.Useless;
        if (slot == rewardedBoosterID || IsFree(slot))
            return BoosterState.Free;
        return Store?.BoosterCount(slot) > 0 ? BoosterState.Owned : BoosterState.ForSale;
    }

    /// <summary>Whether a booster has nothing to change in the vehicle in play.</summary>
    static bool IsUseless(int slot) => slot switch
    {
        Booster.Area => Manager.instance is { CanOpenArea: false },
        Booster.Brush => Manager.instance?.CheckAnyStaticSeatLeft() == false,
        _ => false
    };

    /// <summary>Whether the finger is on the button of a booster.</summary>
    public bool IsUnderFinger(int slot) =>
        buttons.TryGetValue(slot, out var button) && World.Touch.HitsAt(World.Input.Pointer) is [var top, ..] && top.Owner == button.Owner;

    /// <summary>Updates what the buttons show, for example after the player has got a booster.</summary>
    public void UnlockControl()
    {
        var hasFilm = BoosterFilms.HasFilm;
        foreach (var (slot, button) in buttons)
        {
            button.IsNew = NewBoosters.IsNew(slot);
            button.HasFilm = hasFilm;
            button.Show(StateOf(slot), Store?.BoosterCount(slot) ?? 0, GetUnlockLevel(slot));
        }
    }

    /// <summary>Stops the buttons of newly bought boosters from pulsing, because the player has tapped a booster or moved a seat.</summary>
    void StopPulsing()
    {
        NewBoosters.Forget();
        UnlockControl();
    }

    /// <summary>
    /// Gives the player boosters, which fly to their button and are counted there when they land. At most ten are drawn. If there are more,
    /// some of the ten stand for several.
    /// </summary>
    public void Receive(int slot, int count, Vector3 from, string source)
    {
        const int most = 10;
        const float width = 950, apart = 190;
        buttons[slot].Incoming += count;
        Store?.AddBoosterManuel(slot, count, source);
        flightCanvas ??= Ui.Canvas("Flights", Layer.Flights);
        var seen = Math.Min(count, most);
        for (var i = 0; i < seen; i++)
        {
            var x = (i - (seen - 1) / 2f) * Math.Min(apart, width / seen);
            // The boosters are divided among those that fly, as evenly as possible.
            var worth = count * (i + 1) / seen - count * i / seen;
            buttons[slot].FlyIn(flightCanvas, from + new Vector3(x, 0, 0), after: 0.1 + i * 0.12, worth);
        }
    }

    /// <summary>
    /// Called when a booster has taken effect. Takes one from the player's stock or, if this use was free, ends the free use.
    /// </summary>
    public void BoosterUsed(int slot)
    {
        if (slot == rewardedBoosterID)
            CloseRewardedBoosterIcon(slot);
        else
        {
            if (IsFree(slot))
                freeBoosterUsed = true;
            else
            {
                Store?.AddBoosterManuel(slot, -1, "In_Game");
                Attempt.NoteBooster(slot);
            }
            EventManager.instance?.Booster_Used(Level, Booster.LongNameOf(slot), (long)PriceOf(slot), (long)GameManager.instance!.money);
        }
        UnlockControl();
    }

    /// <summary>Called when the player has earned a booster by watching an ad.</summary>
    public void OpenRewardedBoosterIcon(int id)
    {
        rewardedBoosterID = id;
        UnlockControl();
    }

    public void CloseRewardedBoosterIcon(int id)
    {
        rewardedBoosterID = Nothing;
        EventManager.instance?.FreeBoosterUsed(id);
    }

    /// <summary>
    /// Whether the next use of a booster is free: the first one in each try at the level that introduces it, if the settings allow that.
    /// </summary>
    bool IsFree(int slot) => Level == GetUnlockLevel(slot) && !freeBoosterUsed && Remote.FreeBooster();

    // This can't be done in OnCreate, as it needs the level, which isn't built yet at that time.
    protected override void OnStart()
    {
        GiveUnlockGift();
        UnlockControl();
        Introduce();
        this.Listen<SeatMove>(_ => StopPulsing());
    }

    protected override void OnFrame()
    {
        if (Manager.instance is not { } level)
            return;
        OpenWaitingPage(level);
        // What the buttons show also depends on the vehicle, its extra column and its grey seats, and on whether a rewarded ad is ready.
        var now = (level.seatPanel, level.CanOpenArea, level.CheckAnyStaticSeatLeft(), AdManager.instance?.RwReady() == true);
        if (now != shownFor)
        {
            shownFor = now;
            UnlockControl();
        }
        foreach (var (slot, button) in buttons)
            button.IsArmed = level.ArmedBooster == slot;
        buttons[Booster.Freeze].IceCover = level.RemainingFreeze;
        if (World.Input.KeyWentDown(Key.W) && World.Touch.Focused == null && RemoteValues.IsDebugActive)
            foreach (var slot in buttons.Keys)
                Store?.AddBoosterManuel(slot, 1);
    }

    /// <summary>
    /// In the level after the one that introduced a booster, gives the player one of that booster. Each try at a level brings at most one
    /// such gift.
    /// </summary>
    void GiveUnlockGift()
    {
        if (!Remote.FreeBooster())
            return;
        foreach (var slot in buttons.Keys)
        {
            if (Level != GetUnlockLevel(slot) + 1 || !World.Preferences.TryMarkFirstTime($"Booster_Free_{slot}_gift"))
                continue;
            Store?.AddBoosterManuel(slot, 1, "booster_tutorial");
            return;
        }
    }
}
