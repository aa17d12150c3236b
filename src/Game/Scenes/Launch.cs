using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Scenes;

/// <summary>The program starts here: it takes over the remote configuration before anything reads it.</summary>
static class Launch
{
    public static void Build()
    {
        var config = RemoteConfig.GetInstance();
        config.InitShipped();
        var newest = Utils.ReadFromFile(RemoteConfig.CacheFile);
        config.FirstOpen = newest == null;
        if (newest != null)
            config.Init(newest);
        var isLogged = RemoteValues.IsDebugActive || config.GetBool("hadrix_logs_enabled", false);
        HadrixLog.UpdateLogLevel(isLogged ? HadrixLogLevel.Debug : HadrixLogLevel.Prod);
        new SceneObject("HadrixCore").Add<HadrixCore>().sdkIsReady = true;
        World.Current.Scenes.Load("Boot");
    }
}
