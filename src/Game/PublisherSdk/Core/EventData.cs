using CoachHop.Game.Economy;
using Newtonsoft.Json;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// An event in the form in which it's sent to the services. Its parameters are numbered by type: "key_string1" names the first text, and
/// "value_string1" contains it. Unused parameters are sent as well, with null as the key, and null or 0 as the value.
/// </summary>
sealed class EventData : BaseData
{
    static readonly string[] TextNames = Names("string"), IntNames = Names("int"), DoubleNames = Names("double");

    public string type = "";
    public int level;
    public string? level_id;
    public long level_time;
    public float ltv = LtvManager.GetInstance().LifeTimeRevenue;
    public string? custom_data;

    [JsonExtensionData]
    public readonly Dictionary<string, object?> Parameters = new(6 * Params.MaxParameterCount);

    public void Fill(Params? parameters)
    {
        custom_data = parameters?.customData;
        Fill(TextNames, parameters?.stringVals, null);
        Fill(IntNames, parameters?.intVals, 0);
        Fill(DoubleNames, parameters?.doubleVals, 0.0);
    }

    void Fill<T>(string[] names, OrderedDictionary<string, T>? values, object? none)
    {
        for (var i = 0; i < Params.MaxParameterCount; i++)
        {
            var isFilled = i < values?.Count;
            Parameters["key_" + names[i]] = isFilled ? values!.GetAt(i).Key : null;
            Parameters["value_" + names[i]] = isFilled ? values!.GetAt(i).Value : none;
        }
    }

    static string[] Names(string kind) => [.. Enumerable.Range(1, Params.MaxParameterCount).Select(place => kind + place)];
}

/// <summary>Coins, boosters or money that the player got or spent.</summary>
sealed class TransactionData : BaseData
{
    public string type = "", source = "";
    public long amount, final_amount;
    public int level;
}
