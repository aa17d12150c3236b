using System.Globalization;
using CoachHop.Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Holds the remote settings: values that the publisher can change without a new version of the game, each as a text under its key. Callers
/// read a value when they need it, and pass the default for a key that isn't set.
/// </summary>
public sealed class RemoteConfig
{
    /// <summary>The file with the remote settings from the services' last answer.</summary>
    public const string CacheFile = "HADRIX_REMOTE_CONFIG_DATA";

    readonly Dictionary<string, string?> variables = [], shipped = [];

    /// <summary>Records that were parsed from the current settings; null for a text that can't be parsed.</summary>
    readonly Dictionary<(string Key, Type Type), object?> records = [];

    /// <summary>The group into which the services have put the player.</summary>
    public string UserTag { get; set; } = "NOT_TAGGED";

    /// <summary>Whether the game has started without remote settings from an earlier run.</summary>
    public bool IsFirstOpen { get; set; }

    public static RemoteConfig GetInstance() => World.Current.Shared<RemoteConfig>();

    /// <summary>
    /// Applies remote settings as the services send them. Settings that are missing in the text keep their values. If the text is damaged,
    /// that is logged, and only a part of it may be applied.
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

    /// <summary>Replaces all values with those that ship with the game, in the JSON files of the folder "remote".</summary>
    public void InitShipped()
    {
        variables.Clear();
        foreach (var (path, json) in World.Current.Content.ReadFolder("remote"))
        {
            try
            {
                using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
                foreach (var (key, value) in JObject.Load(reader))
                {
                    var text = value!.Type == JTokenType.String ? (string?)value : value.ToString(Formatting.None);
                    shipped[key] = text;
                    Set(key, text);
                }
            }
            catch (JsonException e)
            {
                Log.Error($"Content \"{path}\" can't be read: {e.Message}");
            }
        }
    }

    /// <summary>Changes one value. The change isn't stored.</summary>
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

    /// <summary>
    /// Returns a number. If the current value isn't between 0 and <paramref name="most"/>, the value that ships with the game replaces it.
    /// </summary>
    public float GetFloat(string key, float defaultValue, float most)
    {
        var value = GetFloat(key, defaultValue);
        var isValid = value >= 0 && value <= most;
        if (!isValid && TryRestoreShipped(key))
            return GetFloat(key, defaultValue);
        return value;
    }

    public double GetDouble(string key, double defaultValue) =>
        double.TryParse(variables.GetValueOrDefault(key), NumberStyles.Any, CultureInfo.InvariantCulture, out var value)
        && double.IsFinite(value) ? value : defaultValue;

    /// <summary>
    /// Returns a setting that consists of several fields, parsed from JSON. Missing fields have their defaults, and so do all fields if the
    /// text can't be parsed. All callers get the same object, so it can be read in every frame, but must not be changed.
    /// </summary>
    public T GetRecord<T>(string key) where T : new() => Find<T>(key) is T known ? known : new();

    /// <summary>
    /// Returns a record, for example the settings of an event. If its values make no sense, this is logged, and the record that ships with
    /// the game replaces it.
    /// </summary>
    public T GetRecord<T>(string key, Predicate<T> isValid) where T : new()
    {
        var record = GetRecord<T>(key);
        if (!isValid(record) && TryRestoreShipped(key))
            return GetRecord<T>(key);
        return record;
    }

    public T GetRecord<T>(string key, T defaultValue) => Find<T>(key) is T known ? known : defaultValue;

    /// <summary>Replaces a setting that makes no sense with the one that ships with the game. Returns false if they are the same.</summary>
    bool TryRestoreShipped(string key)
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
        if (records.TryGetValue((key, typeof(T)), out var known))
            return known;
        var record = Read<T>(key, json);
        records.Add((key, typeof(T)), record);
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

/// <summary>Remote settings as the services send them.</summary>
public sealed class ConfigResponse
{
    public string tag = "NO_TAG";
    public RemoteParameters data = new();
}

/// <summary>Keys and their values. Each value has the same index as its key.</summary>
public sealed class RemoteParameters
{
    public string[] keys = [];

    /// <summary>The values, as texts. For a value that is null, the callers' default applies.</summary>
    public JValue[] values = [];
}
