using System.Globalization;
using System.Reflection;

namespace CoachHop.Game.PublisherSdk;

public sealed partial class HadrixStorageManager
{
    readonly Queue<Collectible> collectiblesQueue = [];

    public int GetPendingCollectiblesCount() => collectiblesQueue.Count;
    public bool HasPendingCollectibles() => collectiblesQueue.Count > 0;

    /// <summary>Keeps a gift until the player takes it.</summary>
    public void AddCollectible(Collectible collectible) => collectiblesQueue.Enqueue(collectible);

    /// <summary>Changes the progress by the oldest gift. A change that makes no sense is logged, and the others are made.</summary>
    public void ClaimNextCollectible()
    {
        if (model == null || !collectiblesQueue.TryDequeue(out var collectible))
        {
            HadrixLog.LogError(Tag, "No collectibles available to claim.");
            return;
        }
        Hadrix.TellClaiming();
        foreach (var change in collectible.payload)
        {
            try
            {
                Apply(change, model);
            }
            catch (Exception e)
            {
                HadrixLog.LogError(Tag, $"{change.key} can't be changed: {e.Message}");
            }
        }
        SaveStorage();
        Hadrix.TellClaimed();
    }

    static void Apply(KV change, object target)
    {
        var names = change.key.Split('/');
        for (var i = 0; ; i++)
        {
            if (target.GetType().GetProperty(names[i]) is not { } member)
            {
                HadrixLog.LogError(Tag, $"Member '{names[i]}' not found.");
                return;
            }
            var current = member.GetValue(target);
            if (i == names.Length - 1)
            {
                Apply(change, target, member, current);
                return;
            }
            target = current!;
        }
    }

    static void Apply(KV change, object target, PropertyInfo member, object? current)
    {
        var operation = change.operation.ToLowerInvariant();
        var isNumber = current is int or float or double or decimal;
        if (operation is not ("" or "add" or "set"))
            HadrixLog.LogError(Tag, $"Unknown operation: {operation} for key: {change.key}");
        else if (operation == "add" && !isNumber)
            HadrixLog.LogError(Tag, $"Cannot perform 'add' operation on non-numeric type for key: {change.key}");
        else if (operation == "set" || !isNumber)
            member.SetValue(target, change.value.ToObject(member.PropertyType));
        else
        {
            var sum = Convert.ToDecimal(current, CultureInfo.InvariantCulture) + change.value.ToObject<decimal>();
            member.SetValue(target, Convert.ChangeType(sum, member.PropertyType, CultureInfo.InvariantCulture));
        }
    }
}
