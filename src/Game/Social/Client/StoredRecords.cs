using CoachHop.Engine;
using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>
/// Stores records as text in the preferences. These are, for example, answers that the game still needs while it can't reach the services.
/// Each stored text is parsed only once, so that a record can be read in every frame.
/// </summary>
static class StoredRecords
{
    public static T? Read<T>(string key) where T : class
    {
        var text = World.Current.Preferences.GetString(key);
        var all = World.Current.Shared<Known>().All;
        if (all.GetValueOrDefault(key) is { } known && ReferenceEquals(known.Text, text))
            return (T?)known.Record;
        T? record = null;
        try
        {
            record = ObjectJson.Read<T>(text);
        }
        catch (JsonException e)
        {
            Log.Warning($"\"{key}\" can't be read: {e.Message}");
        }
        all[key] = (text, record);
        return record;
    }

    public static void Write(string key, object record)
    {
        var text = ObjectJson.Write(record);
        World.Current.Preferences.SetString(key, text);
        World.Current.Shared<Known>().All[key] = (World.Current.Preferences.GetString(key), record);
    }

    sealed class Known
    {
        public readonly Dictionary<string, (string Text, object? Record)> All = [];
    }
}
