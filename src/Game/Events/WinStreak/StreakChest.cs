using CoachHop.Game.Economy;
using CoachHop.Game.Pipes;

namespace CoachHop.Game.Events;

/// <summary>A chest on the road of the win streak.</summary>
/// <param name="Number">The chest's number, from 1 for the lowest on the road.</param>
/// <param name="Kind">How precious the chest looks, from 0 for wood.</param>
public sealed record StreakChest(int Number, int Kind, AnimationElement Prizes);

partial class WinStreak
{
    /// <summary>
    /// The chests on the road of the win streak, from the lowest up. While the pipe game runs, they can hold other prizes.
    /// </summary>
    public static IReadOnlyList<StreakChest> AllChests
    {
        get
        {
            var table = PipeEvent.GetSettings<WinStreakDataWrapper>(
                "WinStreak_RewardData", "WinStreak4BFlowControlOverride", it => it.IsValid);
            var chests = table.Chests.Take(StepCount / StepsPerChest);
            return [.. chests.Select((chest, i) => new StreakChest(i + 1, chest.chestID, PrizesOf(chest)))];
        }
    }

    static AnimationElement PrizesOf(CheckPointRewardList chest) =>
        Rewards.Sum(chest.winStreakRewardList.Select(prize => Rewards.FromName(prize.prizeName, (int)prize.prizeCount)));

    // The classes below have the same structure as the JSON text of the remote setting.
    public sealed class WinStreakDataWrapper
    {
        /// <summary>Only the first entry is used, even if the remote setting contains more.</summary>
        public List<WinStreakData> winStreakData = [];

        internal List<CheckPointRewardList> Chests => winStreakData.FirstOrDefault()?.checkpointList ?? [];
        internal bool IsValid => Chests.Count > 0;
    }

    public sealed class WinStreakData
    {
        public List<CheckPointRewardList> checkpointList = [];
    }

    public sealed class CheckPointRewardList
    {
        public int chestID;
        public List<WinStreakRewards> winStreakRewardList = [];
    }

    public sealed class WinStreakRewards
    {
        public string prizeName = "";
        public float prizeCount;
    }
}
