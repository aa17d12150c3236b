using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Events;

partial class BattlePass
{
    const string NoticedDateKey = "BattleStartingDateAhead";

    /// <summary>
    /// How the state of a prize is stored. `Shut`: locked. `Open`: unlocked, though a prize for owners of the pass also needs the pass.
    /// `Taken`: already given to the player.
    /// </summary>
    const int Shut = 0, Open = 1, Taken = 2;

    static Preferences Stored => World.Current.Preferences;
    static DateTime Now => World.Current.Clock.UtcNow;

    /// <summary>The stages of the battle pass in the current season, in order.</summary>
    static List<BattleItemList> Road => World.Current.Shared<Season>().Stages;

    public static int StageCount => Road.Count;

    /// <summary>
    /// The player's current stage in the battle pass. 0 is the first stage. Once all stages are complete, this is the number of stages.
    /// </summary>
    public static int CurrentStage
    {
        get => Math.Clamp(Stored.GetInt("BattlePass_Level"), 0, Road.Count);
        private set => Stored.SetInt("BattlePass_Level", value);
    }

    /// <summary>Keys that the player has collected for the current stage of the battle pass.</summary>
    public static int Keys
    {
        get => Stored.GetInt("BattlePass_Key");
        private set => Stored.SetInt("BattlePass_Key", value);
    }

    public static int KeysNeeded => Math.Max(1, Road[Math.Min(CurrentStage, Road.Count - 1)].keyCount);

    /// <summary>Keys that the player has won, but that the menu hasn't added to the battle pass yet.</summary>
    public static int WaitingKeys
    {
        get => Stored.GetInt("battleWaitingKey");
        set => Stored.SetInt("battleWaitingKey", value);
    }

    /// <summary>Whether the player has completed all stages of the battle pass. Further keys then go into the bonus bank.</summary>
    public static bool IsRoadDone
    {
        get => Stored.GetFlag("battleMissionEnd");
        private set => Stored.SetFlag("battleMissionEnd", value);
    }

    /// <summary>
    /// Keys won after all stages of the battle pass were complete. Owners of the pass get coins for them when the season ends.
    /// </summary>
    public static int BankKeys
    {
        get => Stored.GetInt("battleMissionEndCount");
        private set => Stored.SetInt("battleMissionEndCount", value);
    }

    /// <summary>Whether the player owns the battle pass of the current season.</summary>
    public static bool IsPremium
    {
        get => Stored.GetFlag("BatllePassPremium");
        private set
        {
            Stored.SetFlag("BatllePassPremium", value);
            SaveStates();
        }
    }

    /// <summary>End of the season for which the player last bought the battle pass.</summary>
    static DateTime PaidUntil
    {
        get => Stored.GetDate("BattlePaidUntil", DateTime.MinValue);
        set => Stored.SetDate("BattlePaidUntil", value);
    }

    /// <summary>Whether the player owned the battle pass of the previous season.</summary>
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

    /// <summary>
    /// Position at which the player last saw the coach on the road of the battle pass. 0 is the beginning, 1 the end of the first stage.
    /// </summary>
    public static float SeenCoachPosition
    {
        get => Stored.GetFloat("BusSliderValue");
        set => Stored.SetFloat("BusSliderValue", value);
    }

    /// <summary>The current look of the battle pass, as an index in <see cref="PassLook.Ids"/>.</summary>
    public static int Skin => GameController.instance is { CanShowProgressive: true } ? 4 : SkinOf(Start);

    /// <summary>
    /// Returns what the player got when a season of the battle pass ended, or null if there is nothing to show. Also forgets it, so that it
    /// is shown only once.
    /// </summary>
    public static PassResult? TakeResult()
    {
        var result = PendingResult;
        PendingResult = null;
        return result;
    }

    static PassResult? PendingResult
    {
        get => World.Current.Shared<Season>().PendingResult;
        set => World.Current.Shared<Season>().PendingResult = value;
    }

    /// <summary>
    /// When the season of the battle pass began. If the stored date is in the future, the clock was wrong then or is wrong now. Until that
    /// date, the season counts as begun when the game first noticed this.
    /// </summary>
    static DateTime Start
    {
        get
        {
            var start = StoredStart ?? Now;
            return start <= Now ? start : Stored.GetDate(NoticedDateKey, Now);
        }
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

    /// <summary>Whether the season is over. If its stored start can't be read, the game checks whether the stored month is over.</summary>
    static bool IsOver => StoredStart == null ? Now.AddHours(-8).Month != Stored.GetInt("BattleMonth") : Now >= End;

    /// <summary>
    /// If the start of the season is in the future, stores when the game first noticed this. Otherwise deletes that time.
    /// </summary>
    static void NoteStart()
    {
        if (StoredStart is not { } start || start <= Now)
            Stored.Delete(NoticedDateKey);
        else if (Stored.GetDate(NoticedDateKey, DateTime.MaxValue) > Now)
            Stored.SetDate(NoticedDateKey, Now);
    }

    static int SkinOf(DateTime begin) => RemoteManager.instance!.BattlePassSkinOf(begin);

    static string StorageKeyOf(int stage, bool isPaid) => (isPaid ? "openedCountPR" : "openedCount") + stage;

    static int StoredStateOf(int stage, bool isPaid) => Stored.GetInt(StorageKeyOf(stage, isPaid));

    static void StoreState(int stage, bool isPaid, int state)
    {
        Stored.SetInt(StorageKeyOf(stage, isPaid), state);
        SaveStates();
    }

    static void LockPrizes()
    {
        for (var stage = 0; stage < BattleSaveData.CellCount; stage++)
        {
            Lock(stage, isPaid: false);
            Lock(stage, isPaid: true);
        }
        SaveStates();

        static void Lock(int stage, bool isPaid)
        {
            if (StoredStateOf(stage, isPaid) != Shut)
                Stored.SetInt(StorageKeyOf(stage, isPaid), Shut);
        }
    }

    /// <summary>Stores the states of all prizes once more, together in one text, which is part of the player's saved progress.</summary>
    static void SaveStates()
    {
        var states = new BattleSaveData { freeItems = StatesOf(isPaid: false), premiumItems = StatesOf(isPaid: true) };
        Stored.SetString("BattlePass_UnlockedItems", JSON.ToJson(states));
        World.Current.Shared<Season>().ReadyPrizeCount = null;

        static List<int> StatesOf(bool isPaid) =>
            [.. Enumerable.Range(0, BattleSaveData.CellCount).Select(stage => StoredStateOf(stage, isPaid))];
    }

    public static void RestoreStates(string saved)
    {
        var cells = JSON.FromJson<BattleSaveData>(saved);
        Restore(cells.freeItems, isPaid: false);
        Restore(cells.premiumItems, isPaid: true);

        static void Restore(List<int> states, bool isPaid)
        {
            foreach (var (stage, state) in states.Take(BattleSaveData.CellCount).Index())
                Stored.SetInt(StorageKeyOf(stage, isPaid), state);
        }
    }

    /// <summary>Facts about the season that the program keeps in memory. The table of stages is long, so it is read only once.</summary>
    sealed class Season
    {
        public PassResult? PendingResult { get; set; }

        /// <summary>The number of prizes that can be taken, or null if they have to be counted again.</summary>
        public int? ReadyPrizeCount { get; set; }

        public List<BattleItemList> Stages { get; } = Read();

        static List<BattleItemList> Read()
        {
            var rows = RemoteConfig.GetInstance()
                .GetRecord<BattleItemListDatas>("BattlePassData", road => road.battleItemListData.Count > 0).battleItemListData;
            foreach (var (stage, row) in rows.Index().Where(row => row.Item.keyCount < 1))
                Log.Warning($"Stage {stage + 1} of the pass asks for {row.keyCount} keys. It takes 1.");
            // In the first stage, the prize for owners is the pass itself, so the settings can't add another one there.
            return [.. rows.Take(MaxStages).Select((row, stage) =>
                stage > 0 ? row : new() { keyCount = row.keyCount, battleItemListFree = row.battleItemListFree })];
        }
    }
}
