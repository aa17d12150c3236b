using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>The one way in which prizes, gifts and products reach the player.</summary>
public static partial class Rewards
{
    /// <summary>Nobody gets more of anything at once. Settings that promise more are a slip, and counters would come to their end.</summary>
    public const int Most = 1_000_000;

    /// <summary>Gives all contents at once. In the menu they fly in when the popups are through.</summary>
    /// <param name="source">Where it comes from, as analytics know it; without it they don't hear of it.</param>
    /// <param name="coins">The same for coins, where these have a name of their own.</param>
    public static void Grant(AnimationElement contents, string? source, string? coins = null)
    {
        foreach (var row in RewardRow.All)
        {
            var count = Math.Min(row.In(contents), Most);
            if (count <= 0)
                continue;
            if (row.Take == null)
            {
                Log.Warning($"Nobody can take {row.Kind} yet: {count} from {source} are lost.");
                continue;
            }
            row.Take(count, row.Kind == RewardKind.Money ? coins ?? source : source);
            // Coins see to it themselves, wherever they come from.
            if (row.Kind != RewardKind.Money)
                MainAnimation.instance?.AddElement(Some(row, count));
        }
    }

    /// <summary>Whether there is anything in it.</summary>
    public static bool Any(AnimationElement contents) => RewardRow.All.Any(row => row.In(contents) > 0);

    /// <summary>An event's prize, by the numbers of its items.</summary>
    public static AnimationElement Sum(IEnumerable<EventReward> rewards) =>
        Sum(rewards.Select(reward => Find(row => row.Item == reward.itemID, reward.itemID, reward.itemCount)));

    /// <param name="most">Of anything. What several prizes have given may be more than one can give.</param>
    public static AnimationElement Sum(IEnumerable<AnimationElement> parts, int most = Most)
    {
        var sum = new AnimationElement();
        foreach (var part in parts)
            foreach (var row in RewardRow.All)
                row.In(sum) = Math.Min(row.In(sum).Plus(row.In(part)), most);
        return sum;
    }

    /// <summary>A prize of the win streak.</summary>
    public static AnimationElement Named(string name, int count) => Find(row => row.Name == name, name, count);

    /// <summary>A prize of the battle pass or of the race.</summary>
    public static AnimationElement OfPass(int id, int count) => Find(row => row.PassItem == id, id, count);

    static AnimationElement Find(Func<RewardRow, bool> isMeant, object name, int count)
    {
        if (RewardRow.All.FirstOrDefault(isMeant) is { } row)
            return Some(row, row.IsThere?.Invoke() == false ? 0 : Math.Min(count, Most));
        Log.Warning($"There is no reward {name}, so {count} of it are left out.");
        return new();
    }

    static AnimationElement Some(RewardRow row, int count)
    {
        var some = new AnimationElement();
        row.In(some) = count;
        return some;
    }
}
