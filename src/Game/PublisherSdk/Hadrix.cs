using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>What the game asks of the publisher's services.</summary>
public static partial class Hadrix
{
    /// <summary>Has the player's progress kept at once. There is no copy beside the stored preferences yet.</summary>
    public static void SaveStorage() => World.Current.Preferences.Save();
}
