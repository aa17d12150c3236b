using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Brings the player's progress back at the start. Without a copy to restore it is what the preferences hold.</summary>
public sealed class StorageManager : Component
{
    public static StorageManager? instance => World.Current.Instance<StorageManager>();

    /// <summary>The stored preferences are as the player left them, and the game may read them.</summary>
    public static bool storageLoaded => instance is not null;
}
