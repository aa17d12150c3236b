using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>Opens the menu as soon as the player's progress is back and the levels fit it.</summary>
public sealed class Load : Component
{
    protected override void OnCreate() => Start(LoadScene());

    IEnumerator<Wait> LoadScene()
    {
        yield return Wait.Until(() => StorageManager.storageLoaded && RemoteManager.remoteReady);
        World.Scenes.Load("Main");
    }
}
