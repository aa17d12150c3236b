using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// The rules of the battle pass, which has a new season every month. Won levels bring keys, and keys complete one stage after the other.
/// Each stage has a prize for everybody and another one for players who own the pass. When all stages are complete, further keys go into
/// the bonus bank, which pays coins to owners of the pass at the end of the season.
/// </summary>
public static partial class BattlePass
{
    /// <summary>The most stages that a season can have. Further rows in the settings are ignored.</summary>
    public const int MaxStages = 31;

    const int KeysPerHundredCoins = 10;

    /// <summary>Reports use this name for the source of coins that the player got as prizes of stages.</summary>
    const string CoinsName = "Battle Pass Money";

    static EventManager? Events => EventManager.instance;

    public static bool IsOn => RemoteManager.instance is { } remote && remote.BattlePassOn()
        && LevelManager.CurrentLevel >= remote.BattleBassUnlockLevel();

    /// <summary>Whether the battle pass is on and has stages to show.</summary>
    public static bool HasStages => IsOn && Road.Count > 0;

    public static TimeSpan TimeLeft => End - Now;

    /// <summary>Coins that an owner of the pass would get for the keys now in the bonus bank.</summary>
    public static int BankCoins => BankKeys / KeysPerHundredCoins * 100;

    public static int ReadyPrizeCount => World.Current.Shared<Season>().ReadyPrizeCount ??= FindReadyPrizes().Count();

    /// <summary>
    /// The prize of a stage, either for everybody or for owners of the pass. In the first stage, the prize for owners is empty, because it
    /// is the pass itself.
    /// </summary>
    public static AnimationElement PrizeOf(int stage, bool isPaid)
    {
        var items = isPaid ? Road[stage].battleItemListPass : Road[stage].battleItemListFree;
        return Rewards.Sum(items.Select(item => Rewards.FromPassItem(item.id, (int)item.count)));
    }

    /// <summary>
    /// Whether a prize can be taken, was taken or is locked. Without the pass, the prizes for owners are locked even if their stage is
    /// complete.
    /// </summary>
    public static RewardState StateOf(int stage, bool isPaid) => StoredStateOf(stage, isPaid) switch
    {
        Taken => RewardState.Taken,
        Open when !isPaid || IsPremium => RewardState.Ready,
        _ => RewardState.Locked
    };

    public static bool IsComplete(int stage) => IsRoadDone || stage < CurrentStage;

    /// <summary>Whether the player is still in the first stage. Buying the pass completes that stage immediately.</summary>
    public static bool IsAtFirstStage => HasStages && CurrentStage == 0 && !IsRoadDone;

    /// <summary>
    /// If the season of the battle pass is over, gives the player everything that is left from it, and immediately begins the next season.
    /// </summary>
    public static void Settle()
    {
        if (!HasStages)
            return;
        if (Stored.TryMarkFirstTime("FirstBattlePass"))
            Begin();
        else if (IsOver)
        {
            PendingResult = Finish();
            Begin();
        }
        NoteStart();
        // If the clock was ahead for a while, the season may have ended too early. Once the clock is right again, a pass that was paid for
        // counts again.
        if (!IsPremium && PaidUntil == End)
            IsPremium = true;
        // In the first stage, the prize for owners is the pass itself. So it counts as taken, even if the pass was a gift from the
        // publisher.
        if (IsPremium)
            StoreState(0, true, Taken);
    }

    public static void OnLevelWon(LevelDifficulty difficulty)
    {
        if (!IsOn)
            return;
        var keys = difficulty.Pick(normal: 1, hard: 3, veryHard: 5, staged: 3);
        AddWaitingKeys(keys);
        MissionManager.AddMissionCount(MissionID.BpKeyCollect, keys);
    }

    /// <summary>
    /// Adds keys that the player has won. They count towards the stages when the menu has shown them, or when the season ends.
    /// </summary>
    public static void AddWaitingKeys(int count) => WaitingKeys = WaitingKeys.AddSaturating(count);

    /// <summary>Adds one key to the current stage or, if all stages are complete, to the bonus bank.</summary>
    public static void AddBattleKey()
    {
        if (IsRoadDone)
        {
            BankKeys++;
            return;
        }
        Keys++;
        if (Keys < KeysNeeded)
            return;
        var stage = CurrentStage;
        UnlockPrize(stage, isPaid: false);
        UnlockPrize(stage, isPaid: true);
        CurrentStage = stage + 1;
        Keys = 0;
        Events?.BattlePassTier(CurrentStage);
        IsRoadDone = CurrentStage >= Road.Count;
    }

    static void UnlockPrize(int stage, bool isPaid)
    {
        if (StoredStateOf(stage, isPaid) == Shut)
            StoreState(stage, isPaid, Open);
    }

    /// <summary>Gives a prize if it can be taken, and marks it as taken.</summary>
    public static AnimationElement Claim(int stage, bool isPaid)
    {
        if (StateOf(stage, isPaid) != RewardState.Ready)
            return new();
        StoreState(stage, isPaid, Taken);
        return Give(PrizeOf(stage, isPaid), stage, isPaid);
    }

    /// <summary>When the player opens the battle pass for the first time, adds one key and unlocks the first prize.</summary>
    public static void GiveFirstKey()
    {
        if (IsIntroduced)
            return;
        IsIntroduced = true;
        AddBattleKey();
        UnlockPrize(0, isPaid: false);
    }

    /// <summary>
    /// Gives the player the battle pass of the current season. This completes the first stage, and unlocks the prizes for owners in all
    /// complete stages.
    /// </summary>
    /// <param name="source">Where in the game the pass was bought.</param>
    public static void Unlock(string source)
    {
        // The old season may have ended since the last visit to the menu. The purchase then counts for the new one.
        Settle();
        IsPremium = true;
        PaidUntil = End;
        while (IsAtFirstStage)
            AddBattleKey();
        StoreState(0, true, Taken);
        var hearts = NoADSControl.instance!.heartControl;
        hearts.MaxHeartCountControl();
        hearts.AddHeart(HeartControl.MaxWithPass);
        Events?.BattlePassPurchase(source == PassOffer.ReportName ? "battle_pass" : source);
    }

    static AnimationElement Give(AnimationElement prize, int stage, bool isPaid)
    {
        Events?.BattlePassRewardClaim(stage, isPaid ? EventManager.BattlepassRewardType.paid : EventManager.BattlepassRewardType.free);
        Rewards.Grant(prize, isPaid ? "VoriDore_Paid" : "VoriDore_Free", CoinsName);
        return prize;
    }

    /// <summary>
    /// Gives the player the coins of the bonus bank and all unlocked prizes. Then sets the battle pass back to its first stage.
    /// </summary>
    static PassResult Finish()
    {
        // Keys that the menu hasn't shown yet count as well, because the player won them in this season.
        while (WaitingKeys > 0)
        {
            AddBattleKey();
            WaitingKeys--;
        }
        Events?.BattlePassFinish();
        var coins = IsPremium ? BankCoins : 0;
        if (coins > 0)
        {
            Events?.BattlePassBonusBankClaimed(coins);
            Events?.BattlePassRewardClaim(CurrentStage, EventManager.BattlepassRewardType.bank);
            Rewards.Grant(new() { money = coins }, "VoriDore_Ended");
        }
        var prizes = Rewards.Sum(FindReadyPrizes().Select(it => PrizeOf(it.Stage, it.IsPaid)));
        if (Rewards.Any(prizes))
            Events?.BattlePassRewardClaim(0, EventManager.BattlepassRewardType.free);
        Rewards.Grant(prizes, "VoriDore_Ended", CoinsName);
        var result = new PassResult(SkinOf(Start), BankKeys, coins, prizes);
        WasPremium = IsPremium;
        LockPrizes();
        IsPremium = IsRoadDone = false;
        CurrentStage = Keys = BankKeys = 0;
        SeenCoachPosition = 0;
        return result;
    }

    /// <summary>Returns the stage of each prize that the player can take now, and whether the prize is for owners of the pass.</summary>
    static IEnumerable<(int Stage, bool IsPaid)> FindReadyPrizes()
    {
        for (var stage = 0; stage < Road.Count; stage++)
        {
            if (StateOf(stage, isPaid: false) == RewardState.Ready)
                yield return (stage, false);
            if (StateOf(stage, isPaid: true) == RewardState.Ready)
                yield return (stage, true);
        }
    }

    static void Begin()
    {
        Start = Now;
        Events?.BattlePassActivated();
    }
}

/// <summary>
/// The prizes that the player got when a season of the battle pass ended. They have already been given, and only have to be shown.
/// </summary>
/// <param name="Skin">The index of the season's look in <see cref="PassLook.Ids"/>.</param>
/// <param name="Keys">Keys that were in the bonus bank.</param>
public sealed record PassResult(int Skin, int Keys, int Coins, AnimationElement Prizes);
