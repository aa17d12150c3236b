using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>Gives the player prizes, gifts and the contents of products.</summary>
public static partial class Rewards
{
    /// <summary>
    /// The highest amount of one kind of reward that the player can get at one time. A higher number in the settings is a mistake, and
    /// could fill a counter up to its limit.
    /// </summary>
    public const int MaxAmount = 1_000_000;

    /// <summary>
    /// Gives the player all rewards immediately. If the menu is open, they are also shown flying in after the last popup.
    /// </summary>
    /// <param name="source">Where the contents come from, for reports. If it is null, they aren't reported.</param>
    /// <param name="coins">Where the coins come from, if reports have another name for that than <paramref name="source"/>.</param>
    public static void Grant(AnimationElement contents, string? source, string? coins = null)
    {
        foreach (var reward in RewardInfo.All)
        {
            var count = Math.Min(reward.AmountIn(contents), MaxAmount);
            if (count <= 0)
                continue;
            if (reward.Give == null)
            {
                Log.Warning($"Nobody can take {reward.Kind} yet: {count} from {source} are lost.");
                continue;
            }
            var isMoney = reward.Kind == RewardKind.Money;
            reward.Give(count, isMoney && coins != null ? coins : source);
            // `AddMoney` has already made the coins fly in.
            if (!isMoney)
                MainAnimation.instance?.AddElement(Some(reward, count));
        }
    }

    /// <summary>Whether the contents include any reward.</summary>
    public static bool Any(AnimationElement contents) => RewardInfo.All.Any(reward => reward.AmountIn(contents) > 0);

    /// <summary>Number of different kinds of rewards in the contents.</summary>
    internal static int CountKinds(AnimationElement contents) => RewardInfo.All.Count(reward => reward.AmountIn(contents) > 0);

    /// <summary>Adds up the items of a prize, so that there is one amount for each kind of reward.</summary>
    public static AnimationElement Sum(IEnumerable<EventReward> rewards) =>
        Sum(rewards.Select(reward => Find(kind => kind.ItemId == reward.itemID, reward.itemID, reward.itemCount)));

    /// <param name="most">
    /// The highest sum for each kind of reward. It can be higher than usual if the player already has the prizes and the sum is only shown.
    /// </param>
    public static AnimationElement Sum(IEnumerable<AnimationElement> parts, int most = MaxAmount)
    {
        var sum = new AnimationElement();
        foreach (var part in parts)
            foreach (var reward in RewardInfo.All)
                reward.AmountIn(sum) = Math.Min(reward.AmountIn(sum).AddSaturating(reward.AmountIn(part)), most);
        return sum;
    }

    /// <summary>Returns the given amount of the reward with this <see cref="RewardInfo.Name"/>.</summary>
    public static AnimationElement FromName(string name, int count) => Find(reward => reward.Name == name, name, count);

    /// <summary>Returns the given amount of the reward with this number in the prizes of the battle pass and the daily race.</summary>
    public static AnimationElement FromPassItem(int id, int count) => Find(reward => reward.PassItemId == id, id, count);

    static AnimationElement Find(Func<RewardInfo, bool> isMeant, object name, int count)
    {
        if (RewardInfo.All.FirstOrDefault(isMeant) is { } reward)
            return Some(reward, reward.IsAvailable?.Invoke() == false ? 0 : Math.Min(count, MaxAmount));
        Log.Warning($"There is no reward {name}, so {count} of it are left out.");
        return new();
    }

    static AnimationElement Some(RewardInfo reward, int count)
    {
        var some = new AnimationElement();
        reward.AmountIn(some) = count;
        return some;
    }
}
