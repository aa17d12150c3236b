using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>What the player has already been told about the fourth booster. Setting a flag stores it immediately.</summary>
public struct FourBoosterSettings
{
    const string Key = "FourBoosterSettings";

    bool brush, alternative;

    public bool brushBooster
    {
        readonly get => brush;
        set
        {
            brush = value;
            Save();
        }
    }

    public bool alternativePresented
    {
        readonly get => alternative;
        set
        {
            alternative = value;
            Save();
        }
    }

    /// <param name="callback">Called with the stored flags. It isn't called if none have been stored yet.</param>
    public static FourBoosterSettings Get(Action<FourBoosterSettings>? callback = null)
    {
        if (World.Current.Preferences.GetString(Key) == "")
            return default;
        var stored = World.Current.Preferences.GetRecord<Flags>(Key);
        var settings = new FourBoosterSettings { brush = stored.brushBooster, alternative = stored.alternativePresented };
        callback?.Invoke(settings);
        return settings;
    }

    public readonly void Save(Action? callback = null)
    {
        World.Current.Preferences.SetRecord(Key, new Flags { brushBooster = brush, alternativePresented = alternative });
        callback?.Invoke();
    }

    sealed class Flags
    {
        public bool brushBooster, alternativePresented;
    }
}
