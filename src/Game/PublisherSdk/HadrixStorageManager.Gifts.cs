using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;

namespace CoachHop.Game.PublisherSdk;

public sealed partial class HadrixStorageManager
{
    /// <summary>The key under which the ids of claimed gifts are stored.</summary>
    const string ClaimedKey = "COLLECTIBLES_CLAIMED";

    readonly Queue<Collectible> collectiblesQueue = [];

    /// <summary>The gift that the player gets next; null if there is none.</summary>
    public Collectible? NextCollectible => collectiblesQueue.TryPeek(out var next) ? next : null;

    public int GetPendingCollectiblesCount() => collectiblesQueue.Count;
    public bool HasPendingCollectibles() => collectiblesQueue.Count > 0;

    /// <summary>
    /// Keeps a gift until the player claims it. If the player has claimed it already, the services don't know that yet, so it's reported to
    /// them again.
    /// </summary>
    public void AddCollectible(Collectible collectible)
    {
        if (IsClaimed(collectible.id))
            NotifyClaimed(collectible.id);
        else if (collectible.id == 0 || !collectiblesQueue.Any(waiting => waiting.id == collectible.id))
            collectiblesQueue.Enqueue(collectible);
    }

    /// <summary>
    /// Removes gifts from the queue until the next one can be given. Some gifts may need a newer version of the game. Others were claimed
    /// earlier, which the game may know only since it restored the progress from its copy.
    /// </summary>
    public void SkipUselessCollectibles()
    {
        while (model != null && NextCollectible is { } next)
        {
            var isClaimed = IsClaimed(next.id);
            if (!isClaimed && Changes(next, model) != null)
                return;
            collectiblesQueue.Dequeue();
            if (isClaimed)
                NotifyClaimed(next.id);
        }
    }

    /// <summary>Applies the changes of the oldest waiting gift to the progress: all of them, or none.</summary>
    public void ClaimNextCollectible()
    {
        if (model == null || !collectiblesQueue.TryDequeue(out var collectible))
        {
            HadrixLog.LogError(Tag, "No collectibles available to claim.");
            return;
        }
        if (Changes(collectible, model) is not { } changes)
            return;
        Hadrix.RaiseClaiming();
        foreach (var ((target, member), value) in changes)
            member.SetValue(target, value);
        // The gift's id is stored in the same frame as its changes. If the game is killed, either both are stored or neither is.
        if (collectible.id != 0)
            Stored.SetString(ClaimedKey, $"{Stored.GetString(ClaimedKey)}{collectible.id};");
        SaveStorage();
        NotifyClaimed(collectible.id);
        Hadrix.Event("collectible_claimed", -1, Params.New().CustomString(JsonConvert.SerializeObject(collectible.payload)));
        Hadrix.RaiseClaimed();
    }

    static bool IsClaimed(int id) => Stored.GetString(ClaimedKey).Split(';').Contains($"{id}");

    /// <summary>
    /// Reports to the services that the player has claimed a gift. The report is queued, so that it's sent again if it fails.
    /// </summary>
    static void NotifyClaimed(int id) => HadrixCore.Instance?.AddToQueue(new HadrixRequest(
        $"{Addresses.LiveOpsAddress}/api/v2/collectibles/{id}/claim", JsonConvert.SerializeObject(Filled(new BaseData()))));

    /// <summary>Returns the properties that a gift changes, with their new values, or null if one of the changes is invalid.</summary>
    static Dictionary<(object Target, PropertyInfo Member), object?>? Changes(Collectible collectible, IHadrixStorage model)
    {
        var changes = new Dictionary<(object Target, PropertyInfo Member), object?>();
        foreach (var change in collectible.payload)
        {
            try
            {
                var place = Find(change.key, model);
                var current = changes.TryGetValue(place, out var changed) ? changed : place.Member.GetValue(place.Target);
                changes[place] = Result(change, place.Member.PropertyType, current);
            }
            catch (Exception e) when (e is FormatException or JsonException or ArgumentException or OverflowException
                or InvalidCastException)
            {
                HadrixLog.LogError(Tag, $"{change.key} can't be changed: {e.Message}");
                return null;
            }
        }
        return changes;
    }

    static (object Target, PropertyInfo Member) Find(string path, object target)
    {
        var names = path.Split('/');
        for (var i = 0; ; i++)
        {
            var member = target.GetType().GetProperty(names[i]) ?? throw new FormatException($"Member '{names[i]}' not found.");
            if (i == names.Length - 1)
                return (target, member);
            target = member.GetValue(target)!;
        }
    }

    static object? Result(KV change, Type type, object? current)
    {
        var operation = change.operation.ToLowerInvariant();
        var isNumber = current is int or float or double or decimal;
        if (operation is not ("" or "add" or "set"))
            throw new FormatException($"Unknown operation: {operation}");
        if (operation == "add" && !isNumber)
            throw new FormatException("Cannot perform 'add' operation on non-numeric type");
        if (operation == "set" || !isNumber)
            return change.value.ToObject(type);
        var sum = Convert.ToDecimal(current, CultureInfo.InvariantCulture) + change.value.ToObject<decimal>();
        return Convert.ChangeType(sum, type, CultureInfo.InvariantCulture);
    }
}
