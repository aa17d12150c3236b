using CoachHop.Engine;

namespace CoachHop.Game.Foundation.Saved;

/// <summary>Reads and writes the stored values behind the properties of <see cref="PlayerSaveData"/>.</summary>
static class SavedValues
{
    static Preferences Stored => World.Current.Preferences;

    public static int Number(string key, int fallback = 0) => Stored.GetInt(key, fallback);
    public static float Real(string key, float fallback = 0) => Stored.GetFloat(key, fallback);
    public static string Text(string key, string fallback = "") => Stored.GetString(key, fallback);

    // Some features check whether a key exists, to find out whether something has ever happened. Saved progress also contains values that
    // were never set, with their defaults. Storing these must not create their keys.
    public static void Store(string key, int value, int fallback = 0)
    {
        if (value != fallback || Stored.HasKey(key))
            Stored.SetInt(key, value);
    }

    public static void Store(string key, float value, float fallback = 0)
    {
        if (value != fallback || Stored.HasKey(key))
            Stored.SetFloat(key, value);
    }

    public static void Store(string key, string? value, string fallback = "")
    {
        if ((value ?? "") != fallback || Stored.HasKey(key))
            Stored.SetString(key, value);
    }
}
