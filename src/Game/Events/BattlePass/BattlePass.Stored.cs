using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Events;

partial class BattlePass
{
    const string Noticed = "BattleStartingDateAhead";

    /// <summary>What a cell is stored as.</summary>
    const int Shut = 0, Open = 1, Taken = 2;

    static Preferences Stored => World.Current.Preferences;
    static DateTime Now => World.Current.Clock.UtcNow;

    /// <summary>The stages from the first on.</summary>
    static List<BattleItemList> Road => World.Current.Shared<Season>().Stages;

    public static int Stages => Road.Count;

    /// <summary>The stage that keys fill now, from 0.</summary>
    public static int Level
    {
        get => Math.Clamp(Stored.GetInt("BattlePass_Level"), 0, Road.Count);
        private set => Stored.SetInt("BattlePass_Level", value);
    }

    /// <summary>Keys in the present stage.</summary>
    public static int Key
    {
        get => Stored.GetInt("BattlePass_Key");
        private set => Stored.SetInt("BattlePass_Key", value);
    }

    /// <summary>Keys that the present stage takes.</summary>
    public static int Needed => Math.Max(1, Road[Math.Min(Level, Road.Count - 1)].keyCount);

    /// <summary>Keys that were won and still have to fly to the road.</summary>
    public static int WaitingKeys
    {
        get => Stored.GetInt("battleWaitingKey");
        set => Stored.SetInt("battleWaitingKey", value);
    }

    /// <summary>All stages are complete; keys go to the bank.</summary>
    public static bool IsRoadDone
    {
        get => Stored.GetFlag("battleMissionEnd");
        private set => Stored.SetFlag("battleMissionEnd", value);
    }

    /// <summary>Keys in the bank.</summary>
    public static int Bank
    {
        get => Stored.GetInt("battleMissionEndCount");
        private set => Stored.SetInt("battleMissionEndCount", value);
    }

    /// <summary>The player has bought the pass of this season.</summary>
    public static bool IsPremium
    {
        get => Stored.GetFlag("BatllePassPremium");
        private set
        {
            Stored.SetFlag("BatllePassPremium", value);
            KeepCells();
        }
    }

    /// <summary>The end of the season that was last paid for.</summary>
    static DateTime PaidUntil
    {
        get => Stored.GetDate("BattlePaidUntil", DateTime.MinValue);
        set => Stored.SetDate("BattlePaidUntil", value);
    }

    /// <summary>The player had bought the pass of the last season.</summary>
    public static bool WasPremium
    {
        get => Stored.GetFlag("battlepass_lastMonthPremium");
        private set => Stored.SetFlag("battlepass_lastMonthPremium", value);
    }

    public static bool IsIntroduced
    {
        get => Stored.GetFlag("FirstTimeBattlePass");
        private set => Stored.SetFlag("FirstTimeBattlePass", value);
    }

    /// <summary>How far down the road the player has last seen the coach, in stages.</summary>
    public static float SeenRoad
    {
        get => Stored.GetFloat("BusSliderValue");
        set => Stored.SetFloat("BusSliderValue", value);
    }

    /// <summary>How the running season looks.</summary>
    public static int Skin => GameController.instance is { CanShowProgressive: true } ? 4 : SkinOf(Start);

    /// <summary>A season that has ended since the menu was last open, and whose end still has to be shown.</summary>
    public static PassEnd? TakeEnd()
    {
        var end = Ended;
        Ended = null;
        return end;
    }

    static PassEnd? Ended
    {
        get => World.Current.Shared<Season>().Ended;
        set => World.Current.Shared<Season>().Ended = value;
    }

    /// <summary>
    /// When the season has begun. One that lies ahead of now has seen another clock, and nobody knows which of the two is right: as long as
    /// it does, it counts as begun when that was noticed.
    /// </summary>
    static DateTime Start
    {
        get => (StoredStart ?? Now) is var start && start <= Now ? start : Stored.GetDate(Noticed, Now);
        set
        {
            Stored.SetDate("BattleStartingDate", value);
            Stored.SetInt("BattleMonth", value.Month);
        }
    }

    /// <summary>Where it can be read.</summary>
    static DateTime? StoredStart => Stored.GetDate("BattleStartingDate", DateTime.MinValue) is { Ticks: > 0 } start ? start : null;

    /// <summary>At eight o'clock on the first day of the month that follows.</summary>
    static DateTime End => Start.Date.AddDays(1 - Start.Day).AddMonths(1).AddHours(8);

    /// <summary>Where the start can't be read, the month has to say it.</summary>
    static bool IsOver => StoredStart == null ? Now.AddHours(-8).Month != Stored.GetInt("BattleMonth") : Now >= End;

    /// <summary>Remembers since when the start lies ahead of now.</summary>
    static void NoteStart()
    {
        if (StoredStart is not { } start || start <= Now)
            Stored.Delete(Noticed);
        else if (Stored.GetDate(Noticed, DateTime.MaxValue) > Now)
            Stored.SetDate(Noticed, Now);
    }

    static int SkinOf(DateTime begin) => RemoteManager.instance!.BattlePassSkinOf(begin);

    static string KeyOf(int stage, bool isPaid) => (isPaid ? "openedCountPR" : "openedCount") + stage;

    static int CellOf(int stage, bool isPaid) => Stored.GetInt(KeyOf(stage, isPaid));

    static void SetCell(int stage, bool isPaid, int state)
    {
        Stored.SetInt(KeyOf(stage, isPaid), state);
        KeepCells();
    }

    static void CloseCells()
    {
        for (var stage = 0; stage < BattleSaveData.CellCount; stage++)
            foreach (var isPaid in (bool[])[false, true])
                if (CellOf(stage, isPaid) != Shut)
                    Stored.SetInt(KeyOf(stage, isPaid), Shut);
        KeepCells();
    }

    /// <summary>Saved progress carries all cells as one text.</summary>
    static void KeepCells()
    {
        Stored.SetString("BattlePass_UnlockedItems", JSON.ToJson(new BattleSaveData
        {
            freeItems = [.. Enumerable.Range(0, BattleSaveData.CellCount).Select(stage => CellOf(stage, false))],
            premiumItems = [.. Enumerable.Range(0, BattleSaveData.CellCount).Select(stage => CellOf(stage, true))]
        }));
        World.Current.Shared<Season>().Waiting = null;
    }

    /// <summary>Goes on with the cells of saved progress, whatever was open or taken here.</summary>
    public static void TakeCells(string saved)
    {
        var cells = JSON.FromJson<BattleSaveData>(saved);
        foreach (var (isPaid, states) in ((bool, List<int>)[])[(false, cells.freeItems), (true, cells.premiumItems)])
            foreach (var (stage, state) in states.Take(BattleSaveData.CellCount).Index())
                Stored.SetInt(KeyOf(stage, isPaid), state);
    }

    /// <summary>What is known of the season in this run. The road is read once, since its table is long.</summary>
    sealed class Season
    {
        public PassEnd? Ended { get; set; }

        /// <summary>Counted anew when a cell has changed.</summary>
        public int? Waiting { get; set; }

        public List<BattleItemList> Stages { get; } = Read();

        static List<BattleItemList> Read()
        {
            var rows = RemoteConfig.GetInstance()
                .GetRecord<BattleItemListDatas>("BattlePassData", road => road.battleItemListData.Count > 0).battleItemListData;
            foreach (var (stage, row) in rows.Index().Where(row => row.Item.keyCount < 1))
                Log.Warning($"Stage {stage + 1} of the pass asks for {row.keyCount} keys. It takes 1.");
            // The first prize of the pass is the pass itself.
            return [.. rows.Take(Most).Select((row, stage) =>
                stage > 0 ? row : new() { keyCount = row.keyCount, battleItemListFree = row.battleItemListFree })];
        }
    }
}
