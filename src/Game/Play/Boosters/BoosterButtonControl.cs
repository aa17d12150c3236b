using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>
/// The booster bar at the lower edge of a level: what each booster's button shows, and what a tap on it leads to. What the booster then
/// does is up to <see cref="Manager.BoosterApply"/>.
/// </summary>
public sealed partial class BoosterButtonControl : Component
{
    const int Nothing = -1;

    readonly Dictionary<int, BoosterFace> buttons = [];

    /// <summary>A free use was spent in this level. The next try has one again.</summary>
    bool freeBoosterUsed;

    /// <summary>Lies in front of everything that boosters come from.</summary>
    SceneObject? flights;

    (SeatPanel?, bool, bool, bool) shownFor;

    public static BoosterButtonControl? instance => World.Current.Instance<BoosterButtonControl>();

    /// <summary>The booster that an ad has given for this level, or -1. Its next use costs nothing.</summary>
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

    /// <summary>What one costs in coins.</summary>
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
        if (Manager.instance is { } level && slot switch
            {
                Booster.Area => !level.CanOpenArea,
                Booster.Brush => !level.CheckAnyStaticSeatLeft(),
                _ => false
            })
            return BoosterState.Useless;
        if (slot == rewardedBoosterID || IsFree(slot))
            return BoosterState.Free;
        return Store?.BoosterCount(slot) > 0 ? BoosterState.Owned : BoosterState.ForSale;
    }

    /// <summary>Whether a button is what the finger has just come down on.</summary>
    public bool IsUnderFinger(int slot) =>
        buttons.TryGetValue(slot, out var button) && World.Touch.HitsAt(World.Input.Pointer) is [var top, ..] && top.Owner == button.Owner;

    /// <summary>Shows on every button what holds now. Called after every change of the stock.</summary>
    public void UnlockControl()
    {
        var hasFilm = BoosterFilms.HasFilm;
        foreach (var (slot, button) in buttons)
        {
            (button.IsNew, button.HasFilm) = (NewBoosters.IsNew(slot), hasFilm);
            button.Show(StateOf(slot), Store?.BoosterCount(slot) ?? 0, GetUnlockLevel(slot));
        }
    }

    /// <summary>What was bought has been noticed.</summary>
    void CalmDown()
    {
        NewBoosters.Forget();
        UnlockControl();
    }

    /// <summary>Gives boosters, which fly to their button and are counted there when they land. Ten are seen at most, and stand for all.</summary>
    public void Receive(int slot, int count, Vector3 from, string source)
    {
        const int most = 10;
        const float width = 950, apart = 190;
        buttons[slot].Incoming += count;
        Store?.AddBoosterManuel(slot, count, source);
        flights ??= Ui.Canvas("Flights", Layer.Flights);
        var seen = Math.Min(count, most);
        for (var i = 0; i < seen; i++)
            buttons[slot].LetIn(flights, from + new Vector3((i - (seen - 1) / 2f) * Math.Min(apart, width / seen), 0, 0), 0.1 + i * 0.12,
                count * (i + 1) / seen - count * i / seen);
    }

    /// <summary>A booster has done its work in the level: whatever paid for it is gone now.</summary>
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
                Attempt.Use(slot);
            }
            EventManager.instance?.Booster_Used(Level, Booster.LongNameOf(slot), (long)PriceOf(slot), (long)GameManager.instance!.money);
        }
        UnlockControl();
    }

    /// <summary>The player has earned a booster by watching an ad.</summary>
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

    /// <summary>In the level that introduces a booster, the first use in every try costs nothing.</summary>
    bool IsFree(int slot) => Level == GetUnlockLevel(slot) && !freeBoosterUsed && Remote.FreeBooster();

    // The level has been built by now.
    protected override void OnStart()
    {
        GiveUnlockGift();
        UnlockControl();
        Introduce();
        this.Listen<SeatMove>(_ => CalmDown());
    }

    protected override void OnFrame()
    {
        if (Manager.instance is not { } level)
            return;
        OpenWaitingPage(level);
        // Another vehicle, an opened column, the last grey seat, a film: all of it changes what can be used or had.
        var now = (level.seatPanel, level.CanOpenArea, level.CheckAnyStaticSeatLeft(), AdManager.instance?.RwReady() == true);
        if (now != shownFor)
        {
            shownFor = now;
            UnlockControl();
        }
        foreach (var (slot, button) in buttons)
            button.IsArmed = level.ArmedBooster == slot;
        buttons[Booster.Freeze].Filling = level.FreezeLeft;
        if (World.Input.KeyWentDown(Key.W) && World.Touch.Focused == null && RemoteValues.IsDebugActive)
            foreach (var slot in buttons.Keys)
                Store?.AddBoosterManuel(slot, 1);
    }

    /// <summary>One of a new booster comes with the level after its introduction, at most one in a level.</summary>
    void GiveUnlockGift()
    {
        if (!Remote.FreeBooster())
            return;
        foreach (var slot in buttons.Keys)
        {
            if (Level != GetUnlockLevel(slot) + 1 || !World.Preferences.IsFirst($"Booster_Free_{slot}_gift"))
                continue;
            Store?.AddBoosterManuel(slot, 1, "booster_tutorial");
            return;
        }
    }
}
