using System.Globalization;
using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Reads and writes stored preferences of several types. Long records are split into several preferences.</summary>
public static class Database
{
    const int ChunkLength = 8192;

    static Preferences Preferences => World.Current.Preferences;

    /// <summary>
    /// Stores an <c>int</c>, a <c>float</c> or a <c>string</c>. With <paramref name="add"/>, a number is added to the stored one, and a
    /// text is appended.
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

    // The default is an object, not a T. Otherwise Pref("k", 5) would call this method and read a value, instead of storing 5.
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

    /// <summary>Stores a record of any length, divided into pieces.</summary>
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

    /// <summary>Returns the record that <see cref="SaveJsonToPref"/> has stored, or null if there is none or it can't be read.</summary>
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
