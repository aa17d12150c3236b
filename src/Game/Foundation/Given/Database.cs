using System.Globalization;
using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Stored preferences by the type of the value, and records too long for one preference.</summary>
public static class Database
{
    const int ChunkLength = 8192;

    static Preferences Preferences => World.Current.Preferences;

    /// <summary>
    /// Stores a whole number, a real or a text; <paramref name="add"/> adds it to what is stored, or joins it to a stored text.
    /// </summary>
    public static void Pref(string key, object value, bool add = false)
    {
        switch (value)
        {
            case int number:
                Preferences.SetInt(key, number + (add ? Preferences.GetInt(key) : 0));
                break;
            case float real:
                Preferences.SetFloat(key, real + (add ? Preferences.GetFloat(key) : 0));
                break;
            case string text:
                Preferences.SetString(key, (add ? Preferences.GetString(key) : "") + text);
                break;
        }
    }

    public static T? Pref<T>(string key) => Pref<T>(key, default(T)!);

    // The default is an object, so that Pref("k", 5) stores and Pref<int>("k", 5) reads.
    public static T? Pref<T>(string key, object? defaultValue) => (T?)(typeof(T) switch
    {
        var type when type == typeof(int) => Preferences.GetInt(key, Convert.ToInt32(defaultValue, CultureInfo.InvariantCulture)),
        var type when type == typeof(float) => Preferences.GetFloat(key, Convert.ToSingle(defaultValue, CultureInfo.InvariantCulture)),
        var type when type == typeof(string) => Preferences.GetString(key, defaultValue as string ?? ""),
        _ => defaultValue
    });

    public static bool Pref<T>(string key, out T? value)
    {
        var known = Preferences.HasKey(key);
        value = known ? Pref<T>(key) : default;
        return known;
    }

    /// <summary>Stores a record of any length, cut into pieces.</summary>
    public static void SaveJsonToPref<T>(string key, T data)
    {
        try
        {
            var chunks = ObjectJson.Write(data, indented: true).Chunk(ChunkLength).ToArray();
            for (var i = 0; i < chunks.Length; i++)
                Preferences.SetString(ChunkKey(key, i), new(chunks[i]));
            Preferences.SetInt(key + "_totalChunks", chunks.Length);
            Preferences.Save();
        }
        catch (Exception e)
        {
            Log.Error($"Couldn't save data with the {key}\n{e}");
        }
    }

    /// <summary>The record stored under a key, or none.</summary>
    public static T? LoadJsonFromPref<T>(string key)
    {
        try
        {
            var chunks = Enumerable.Range(0, Preferences.GetInt(key + "_totalChunks")).Select(i => Preferences.GetString(ChunkKey(key, i)));
            return ObjectJson.Read<T>(string.Concat(chunks));
        }
        catch (Exception e)
        {
            Log.Error($"Couldn't load data with the {key}\n{e}");
            return default;
        }
    }

    static string ChunkKey(string key, int index) => $"{key}_chunk_{index}";
}
