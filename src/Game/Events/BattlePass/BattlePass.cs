using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// A road of stages that runs for a month. Won levels bring keys, and so many of them complete a stage, which gives one prize to everybody
/// and another to those who have bought the pass. Keys beyond the road go into a bank, which pays the pass's owners at the end.
/// </summary>
public static partial class BattlePass
{
    /// <summary>Stages that can be completed. A longer table ends here.</summary>
    public const int Most = 31;

    /// <summary>Keys in the bank that bring a hundred coins.</summary>
    const int Share = 10;

    /// <summary>What analytics call coins from any of its prizes.</summary>
    const string CoinsName = "Battle Pass Money";

    static EventManager? Events => EventManager.instance;

    public static bool IsOn => RemoteManager.instance is { } remote && remote.BattlePassOn()
        && LevelManager.CurrentLevel >= remote.BattleBassUnlockLevel();

    /// <summary>There is a road to see, too.</summary>
    public static bool IsThere => IsOn && Road.Count > 0;

    public static TimeSpan Left => End - Now;

    /// <summary>What the bank pays so far.</summary>
    public static int BankCoins => Bank / Share * 100;

    /// <summary>Prizes that the player can take.</summary>
    public static int Waiting => World.Current.Shared<Season>().Waiting ??= Enumerable.Range(0, Road.Count)
        .Sum(stage => (StateOf(stage, false) == RewardState.Ready ? 1 : 0) + (StateOf(stage, true) == RewardState.Ready ? 1 : 0));

    /// <summary>The prize of a stage, for everybody or for the pass's owners. The first of these is the pass itself.</summary>
    public static AnimationElement PrizeOf(int stage, bool isPaid) =>
        Rewards.Sum((isPaid ? Road[stage].battleItemListPass : Road[stage].battleItemListFree)
            .Select(item => Rewards.OfPass(item.id, (int)item.count)));

    /// <summary>Without the pass, its prizes are locked, whether their stage is complete or not.</summary>
    public static RewardState StateOf(int stage, bool isPaid) => CellOf(stage, isPaid) switch
    {
        Taken => RewardState.Taken,
        Open when !isPaid || IsPremium => RewardState.Ready,
        _ => RewardState.Locked
    };

    /// <summary>The stage is behind the player.</summary>
    public static bool IsComplete(int stage) => IsRoadDone || stage < Level;

    /// <summary>Whoever buys the pass now completes it at once.</summary>
    public static bool IsAtFirstStage => IsThere && Level == 0 && !IsRoadDone;

    /// <summary>Ends a season that is over and begins the next one. All that it still owes is paid in the same frame.</summary>
    public static void Settle()
    {
        if (!IsThere)
            return;
        if (Stored.IsFirst("FirstBattlePass"))
            Begin();
        else if (IsOver)
        {
            Ended = Finish();
            Begin();
        }
        NoteStart();
        // A clock that stood in a later month for a while takes nothing away that was paid for.
        if (!IsPremium && PaidUntil == End)
            IsPremium = true;
        // The first prize of the pass is the pass itself, also where the publisher has given it.
        if (IsPremium)
            SetCell(0, true, Taken);
    }

    public static void Won(LevelDifficulty difficulty)
    {
        if (!IsOn)
            return;
        var keys = difficulty.Pick(normal: 1, hard: 3, veryHard: 5, staged: 3);
        AddKeys(keys);
        MissionManager.AddMissionCount(MissionID.BpKeyCollect, keys);
    }

    /// <summary>They count when they have flown in at a visit to the menu.</summary>
    public static void AddKeys(int count) => WaitingKeys = WaitingKeys.Plus(count);

    /// <summary>A key has arrived: it moves the road, or the bank behind its end.</summary>
    public static void AddBattleKey()
    {
        if (IsRoadDone)
        {
            Bank++;
            return;
        }
        if (++Key < Needed)
            return;
        var stage = Level;
        foreach (var isPaid in (bool[])[false, true])
            if (CellOf(stage, isPaid) == Shut)
                SetCell(stage, isPaid, Open);
        (Level, Key) = (stage + 1, 0);
        Events?.BattlePassTier(Level);
        IsRoadDone = Level >= Road.Count;
    }

    /// <summary>Gives the prize of a cell that is ready, once.</summary>
    public static AnimationElement Claim(int stage, bool isPaid)
    {
        if (StateOf(stage, isPaid) != RewardState.Ready)
            return new();
        SetCell(stage, isPaid, Taken);
        return Give(PrizeOf(stage, isPaid), stage, isPaid);
    }

    /// <summary>The player has found the pass. That brings the first key, and the first prize can be taken at once.</summary>
    public static void Introduce()
    {
        if (IsIntroduced)
            return;
        IsIntroduced = true;
        AddBattleKey();
        if (CellOf(0, false) == Shut)
            SetCell(0, false, Open);
    }

    /// <summary>The player has bought the pass of this season. It completes the first stage, whose prize it is, and opens all others.</summary>
    /// <param name="source">Where it was bought.</param>
    public static void Unlock(string source)
    {
        // The old season may have ended while a level was played: whoever pays now pays for the new one.
        Settle();
        IsPremium = true;
        PaidUntil = End;
        while (IsAtFirstStage)
            AddBattleKey();
        SetCell(0, true, Taken);
        var hearts = NoADSControl.instance!.heartControl;
        hearts.MaxHeartCountControl();
        hearts.AddHeart(HeartControl.WithPass);
        Events?.BattlePassPurchase(source == PassOffer.Place ? "battle_pass" : source);
    }

    static AnimationElement Give(AnimationElement prize, int stage, bool isPaid)
    {
        Events?.BattlePassRewardClaim(stage, isPaid ? EventManager.BattlepassRewardType.paid : EventManager.BattlepassRewardType.free);
        Rewards.Grant(prize, isPaid ? "VoriDore_Paid" : "VoriDore_Free", CoinsName);
        return prize;
    }

    /// <summary>Pays the bank and whatever lies unclaimed, and clears the road.</summary>
    static PassEnd Finish()
    {
        // Whoever hasn't been in the menu since has won these keys all the same.
        for (; WaitingKeys > 0; WaitingKeys--)
            AddBattleKey();
        Events?.BattlePassFinish();
        var coins = IsPremium ? BankCoins : 0;
        if (coins > 0)
        {
            Events?.BattlePassBonusBankClaimed(coins);
            Events?.BattlePassRewardClaim(Level, EventManager.BattlepassRewardType.bank);
            Rewards.Grant(new() { money = coins }, "VoriDore_Ended");
        }
        var prizes = Rewards.Sum(Enumerable.Range(0, Road.Count).SelectMany(stage => (AnimationElement[])
        [
            StateOf(stage, false) == RewardState.Ready ? PrizeOf(stage, false) : new(),
            StateOf(stage, true) == RewardState.Ready ? PrizeOf(stage, true) : new()
        ]));
        if (Rewards.Any(prizes))
            Events?.BattlePassRewardClaim(0, EventManager.BattlepassRewardType.free);
        Rewards.Grant(prizes, "VoriDore_Ended", CoinsName);
        var end = new PassEnd(SkinOf(Start), Bank, coins, prizes);
        WasPremium = IsPremium;
        CloseCells();
        IsPremium = IsRoadDone = false;
        Level = Key = Bank = 0;
        SeenRoad = 0;
        return end;
    }

    static void Begin()
    {
        Start = Now;
        Events?.BattlePassActivated();
    }
}

/// <summary>What the end of a season has brought. It's the player's already.</summary>
/// <param name="Skin">How the season looked.</param>
/// <param name="Keys">Those in the bank.</param>
public sealed record PassEnd(int Skin, int Keys, int Coins, AnimationElement Prizes);
