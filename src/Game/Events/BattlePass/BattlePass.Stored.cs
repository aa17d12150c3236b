using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Events;

partial class BattlePass
{
    const string Noticed = "BattleStartingDateAhead";

    /// <summary>
    /// The stored states of a cell. Each stage has two cells: the prize for everybody and the one for owners of the pass.
    /// </summary>
    const int Shut = 0, Open = 1, Taken = 2;

    static Preferences Stored => World.Current.Preferences;
    static DateTime Now => World.Current.Clock.UtcNow;

    /// <summary>The stages of the season in their order.</summary>
    static List<BattleItemList> Road => World.Current.Shared<Season>().Stages;

    public static int Stages => Road.Count;

    /// <summary>The current stage, from 0. If all stages are complete, the number of stages.</summary>
    public static int Level
    {
        get => Math.Clamp(Stored.GetInt("BattlePass_Level"), 0, Road.Count);
        private set => Stored.SetInt("BattlePass_Level", value);
    }

    /// <summary>Keys that the player has in the current stage.</summary>
    public static int Key
    {
        get => Stored.GetInt("BattlePass_Key");
        private set => Stored.SetInt("BattlePass_Key", value);
    }

    /// <summary>Keys that complete the current stage.</summary>
    public static int Needed => Math.Max(1, Road[Math.Min(Level, Road.Count - 1)].keyCount);

    /// <summary>Keys that were won but haven't flown into the sign in the menu yet.</summary>
    public static int WaitingKeys
    {
        get => Stored.GetInt("battleWaitingKey");
        set => Stored.SetInt("battleWaitingKey", value);
    }

    /// <summary>Whether all stages are complete. Further keys then go to the bank.</summary>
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

    /// <summary>Whether the player owns the pass of this season.</summary>
    public static bool IsPremium
    {
        get => Stored.GetFlag("BatllePassPremium");
        private set
        {
            Stored.SetFlag("BatllePassPremium", value);
            KeepCells();
        }
    }

    /// <summary>When the season ends for which the player last bought the pass.</summary>
    static DateTime PaidUntil
    {
        get => Stored.GetDate("BattlePaidUntil", DateTime.MinValue);
        set => Stored.SetDate("BattlePaidUntil", value);
    }

    /// <summary>Whether the player owned the pass of the last season.</summary>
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

    /// <summary>The index of the current look in <see cref="PassLook.Ids"/>.</summary>
    public static int Skin => GameController.instance is { CanShowProgressive: true } ? 4 : SkinOf(Start);

    /// <summary>
    /// Returns what the player got at the end of a season, and forgets it, so that it is shown only once. Null if there is nothing to show.
    /// </summary>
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
    /// When the season began. If the stored start is in the future, the clock has been changed, and nobody knows which time was right.
    /// Until that start is reached, the season counts as begun when this was noticed.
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

    /// <summary>The stored start of the season, or null if it can't be read.</summary>
    static DateTime? StoredStart => Stored.GetDate("BattleStartingDate", DateTime.MinValue) is { Ticks: > 0 } start ? start : null;

    /// <summary>When the season ends: at 8:00 UTC on the first day of the month after its start.</summary>
    static DateTime End => Start.Date.AddDays(1 - Start.Day).AddMonths(1).AddHours(8);

    /// <summary>Whether the season is over. If its start can't be read, the stored month decides.</summary>
    static bool IsOver => StoredStart == null ? Now.AddHours(-8).Month != Stored.GetInt("BattleMonth") : Now >= End;

    /// <summary>
    /// Stores when the start of the season was first found to be in the future. If the start isn't in the future, that date is deleted.
    /// </summary>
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

    /// <summary>Stores all cells once more as one text, which travels with saved progress.</summary>
    static void KeepCells()
    {
        Stored.SetString("BattlePass_UnlockedItems", JSON.ToJson(new BattleSaveData
        {
            freeItems = [.. Enumerable.Range(0, BattleSaveData.CellCount).Select(stage => CellOf(stage, false))],
            premiumItems = [.. Enumerable.Range(0, BattleSaveData.CellCount).Select(stage => CellOf(stage, true))]
        }));
        World.Current.Shared<Season>().Waiting = null;
    }

    /// <summary>Replaces the cells with those of saved progress.</summary>
    public static void TakeCells(string saved)
    {
        var cells = JSON.FromJson<BattleSaveData>(saved);
        foreach (var (isPaid, states) in ((bool, List<int>)[])[(false, cells.freeItems), (true, cells.premiumItems)])
            foreach (var (stage, state) in states.Take(BattleSaveData.CellCount).Index())
                Stored.SetInt(KeyOf(stage, isPaid), state);
    }

    /// <summary>
    /// What the program remembers of the season until it exits. The stages are read only once, because their table is long.
    /// </summary>
    sealed class Season
    {
        public PassEnd? Ended { get; set; }

        /// <summary>The number of prizes that can be taken, or null if they have to be counted again.</summary>
        public int? Waiting { get; set; }

        public List<BattleItemList> Stages { get; } = Read();

        static List<BattleItemList> Read()
        {
            var rows = RemoteConfig.GetInstance()
                .GetRecord<BattleItemListDatas>("BattlePassData", road => road.battleItemListData.Count > 0).battleItemListData;
            foreach (var (stage, row) in rows.Index().Where(row => row.Item.keyCount < 1))
                Log.Warning($"Stage {stage + 1} of the pass asks for {row.keyCount} keys. It takes 1.");
            // The first prize for owners is the pass itself, so the settings can't add another one.
            return [.. rows.Take(Most).Select((row, stage) =>
                stage > 0 ? row : new() { keyCount = row.keyCount, battleItemListFree = row.battleItemListFree })];
        }
    }
}
