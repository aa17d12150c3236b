using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>Gives the player prizes, gifts and the contents of products.</summary>
public static partial class Rewards
{
    /// <summary>
    /// The most of one kind that the player can get in one go. Settings with a higher number are a mistake, and could fill a counter up to
    /// its limit.
    /// </summary>
    public const int Most = 1_000_000;

    /// <summary>Gives the player all contents immediately. In the menu they also fly in, after the last popup.</summary>
    /// <param name="source">Where the contents come from, for reports. If it is null, they aren't reported.</param>
    /// <param name="coins">Where the coins come from, if reports have another name for that than <paramref name="source"/>.</param>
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
            // For coins, `AddMoney` has already done this.
            if (row.Kind != RewardKind.Money)
                MainAnimation.instance?.AddElement(Some(row, count));
        }
    }

    /// <summary>Whether the contents include any reward.</summary>
    public static bool Any(AnimationElement contents) => RewardRow.All.Any(row => row.In(contents) > 0);

    /// <summary>Adds up the items of a prize.</summary>
    public static AnimationElement Sum(IEnumerable<EventReward> rewards) =>
        Sum(rewards.Select(reward => Find(row => row.Item == reward.itemID, reward.itemID, reward.itemCount)));

    /// <param name="most">
    /// The limit for each kind in the sum. For several prizes that the player already has, it can be higher than for a single one.
    /// </param>
    public static AnimationElement Sum(IEnumerable<AnimationElement> parts, int most = Most)
    {
        var sum = new AnimationElement();
        foreach (var part in parts)
            foreach (var row in RewardRow.All)
                row.In(sum) = Math.Min(row.In(sum).Plus(row.In(part)), most);
        return sum;
    }

    /// <summary>A reward by its <see cref="RewardRow.Name"/>.</summary>
    public static AnimationElement Named(string name, int count) => Find(row => row.Name == name, name, count);

    /// <summary>A reward by its number in the battle pass and the race.</summary>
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
