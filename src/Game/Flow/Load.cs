using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>Opens the menu as soon as the player's progress has been loaded and the next row of the level table is set.</summary>
public sealed class Load : Component
{
    protected override void OnCreate() => StartRoutine(LoadScene());

    IEnumerator<Wait> LoadScene()
    {
        yield return Wait.Until(() => StorageManager.storageLoaded && RemoteManager.remoteReady);
        World.Scenes.Load("Main");
    }
}
