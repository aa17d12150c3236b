using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// The parameters that are sent to the services with an event: up to eight texts, eight whole numbers and eight real numbers. Calls of
/// `Set` can be chained.
/// </summary>
public sealed class Params
{
    public const int MaxParameterCount = 8;

    public readonly OrderedDictionary<string, string> stringVals = [];
    public readonly OrderedDictionary<string, int> intVals = [];
    public readonly OrderedDictionary<string, double> doubleVals = [];

    /// <summary>Free text that is sent with the event, usually JSON.</summary>
    public string? customData;

    /// <summary>All parameters with their names: texts, whole numbers, reals.</summary>
    public IEnumerable<(string Name, object Value)> All =>
    [
        .. stringVals.Select(p => (p.Key, (object)p.Value)),
        .. intVals.Select(p => (p.Key, (object)p.Value)),
        .. doubleVals.Select(p => (p.Key, (object)p.Value))
    ];

    public static Params New() => new();

    public Params Set(string key, string value) => Set(stringVals, key, value, "string");
    public Params Set(string key, int value) => Set(intVals, key, value, "int");
    public Params Set(string key, double value) => Set(doubleVals, key, value, "double");

    public Params CustomString(string data)
    {
        customData = data;
        return this;
    }

    public override string ToString()
    {
        var all = All.Select(p => $"{p.Name}: {p.Value}");
        if (!string.IsNullOrEmpty(customData))
            all = all.Append($"customData: {customData}");
        return string.Join(", ", all.DefaultIfEmpty("no parameters"));
    }

    Params Set<T>(OrderedDictionary<string, T> values, string key, T value, string kind)
    {
        if (values.Count < MaxParameterCount || values.ContainsKey(key))
            values[key] = value;
        else
            Log.Error($"You cannot set more than {MaxParameterCount} {kind} values for event parameters.");
        return this;
    }
}
