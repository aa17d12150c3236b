using System.Globalization;
using CoachHop.Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Every value that the publisher can tune from afar, as text under a key. Readers ask at the moment of use and bring the default that
/// counts while nobody has set the key.
/// </summary>
public sealed class RemoteConfig
{
    /// <summary>The file that holds the last configuration the server sent.</summary>
    public const string CacheFile = "HADRIX_REMOTE_CONFIG_DATA";

    readonly Dictionary<string, string?> variables = [], shipped = [];

    /// <summary>The settings records that were read from the present texts; none for a text that can't be read.</summary>
    readonly Dictionary<(string Key, Type Type), object?> records = [];

    /// <summary>The group that the server has put the player into.</summary>
    public string UserTag { get; set; } = "NOT_TAGGED";

    /// <summary>Whether this start found no configuration from an earlier one.</summary>
    public bool FirstOpen { get; set; }

    public static RemoteConfig GetInstance() => World.Current.Shared<RemoteConfig>();

    /// <summary>
    /// Takes over a configuration in the server's form. Keys that it doesn't name keep their values. A broken one is logged and changes
    /// what could be read of it.
    /// </summary>
    public void Init(string json)
    {
        try
        {
            if (RecordJson.Read<ConfigResponse>(json) is not { } response)
                return;
            UserTag = response.tag;
            for (var i = 0; i < response.data.keys.Length; i++)
                Set(response.data.keys[i], (string?)response.data.values[i]);
        }
        catch (Exception e)
        {
            Log.Warning($"The remote configuration can't be read to its end: {e.Message}");
        }
    }

    /// <summary>
    /// Begins with the configuration that ships with the game and turns its features on. It is written for people: the files of the
    /// folder "remote" hold switches, numbers, texts and whole settings records under their keys.
    /// </summary>
    public void InitShipped()
    {
        variables.Clear();
        foreach (var (path, json) in World.Current.Content.Texts("remote"))
        {
            try
            {
                using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
                foreach (var (key, value) in JObject.Load(reader))
                    Set(key, shipped[key] = value!.Type == JTokenType.String ? (string?)value : value.ToString(Formatting.None));
            }
            catch (JsonException e)
            {
                Log.Error($"Content \"{path}\" can't be read: {e.Message}");
            }
        }
    }

    /// <summary>Changes one value for the rest of the run.</summary>
    public void Set(string key, string? value)
    {
        variables[key] = value;
        records.Clear();
    }

    public string Get(string key, string defaultValue) => variables.GetValueOrDefault(key) ?? defaultValue;

    public bool GetBool(string key, bool defaultValue) =>
        bool.TryParse(variables.GetValueOrDefault(key), out var value) ? value : defaultValue;

    public int GetInt(string key, int defaultValue) =>
        int.TryParse(variables.GetValueOrDefault(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value)
            ? value : defaultValue;

    public long GetLong(string key, long defaultValue) =>
        long.TryParse(variables.GetValueOrDefault(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value)
            ? value : defaultValue;

    public float GetFloat(string key, float defaultValue) =>
        float.TryParse(variables.GetValueOrDefault(key), NumberStyles.Any, CultureInfo.InvariantCulture, out var value)
        && float.IsFinite(value) ? value : defaultValue;

    /// <summary>A number from 0 up to a sensible bound. Beyond that the shipped one holds.</summary>
    public float GetFloat(string key, float defaultValue, float most)
    {
        var value = GetFloat(key, defaultValue);
        return value >= 0 && value <= most || !Ship(key) ? value : GetFloat(key, defaultValue);
    }

    public double GetDouble(string key, double defaultValue) =>
        double.TryParse(variables.GetValueOrDefault(key), NumberStyles.Any, CultureInfo.InvariantCulture, out var value)
        && double.IsFinite(value) ? value : defaultValue;

    /// <summary>
    /// A settings record, whose fields have the names of the text. What the text leaves out keeps the record's own defaults, and one that
    /// can't be read counts as not set. All readers share one record, which stays as it was read: it's cheap to ask in every frame.
    /// </summary>
    public T GetRecord<T>(string key) where T : new() => Find<T>(key) is T known ? known : new();

    /// <summary>Settings that an event can't do without. Where they make no sense, that is logged once and the shipped ones hold.</summary>
    public T GetRecord<T>(string key, Predicate<T> makesSense) where T : new()
    {
        var record = GetRecord<T>(key);
        return makesSense(record) || !Ship(key) ? record : GetRecord<T>(key);
    }

    public T GetRecord<T>(string key, T defaultValue) => Find<T>(key) is T known ? known : defaultValue;

    /// <summary>Goes back from a text that makes no sense to the shipped one, if that is another.</summary>
    bool Ship(string key)
    {
        if (variables.GetValueOrDefault(key) == shipped.GetValueOrDefault(key))
            return false;
        Log.Warning($"Remote text \"{key}\" makes no sense, so the shipped one holds: {variables[key]}");
        Set(key, shipped.GetValueOrDefault(key));
        return true;
    }

    object? Find<T>(string key)
    {
        if (variables.GetValueOrDefault(key) is not { Length: > 0 } json)
            return null;
        if (!records.TryGetValue((key, typeof(T)), out var record))
            records.Add((key, typeof(T)), record = Read<T>(key, json));
        return record;
    }

    static object? Read<T>(string key, string json)
    {
        try
        {
            return RecordJson.Read<T>(json);
        }
        catch (Exception e)
        {
            Log.Warning($"Remote text \"{key}\" can't be read: {e.Message}");
            return null;
        }
    }
}

/// <summary>A configuration as the server sends it.</summary>
public sealed class ConfigResponse
{
    public string tag = "NO_TAG";
    public RemoteParameters data = new();
}

/// <summary>The value of each key stands at the same position in the other list.</summary>
public sealed class RemoteParameters
{
    public string[] keys = [];

    /// <summary>Texts. An empty one leaves its key to the readers' defaults.</summary>
    public JValue[] values = [];
}
