using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Scenes;

/// <summary>
/// The scene in which the program starts. Behind the loading screen, the game asks the services for the current settings before the rest of
/// it begins.
/// </summary>
static class Launch
{
    public static void Build()
    {
        Consent.Restore();
        var config = RemoteConfig.GetInstance();
        config.InitShipped();
        // Until the services answer, the settings of their last answer apply. RemoteConfig.CacheFile isn't read here, because it may hold
        // an answer that testers have only tried out.
        if (LaunchFiles.OpenResponse is { } earlier)
            config.Init(earlier.remote_config_json);
        config.IsFirstOpen = !Utils.IsFileExists(RemoteConfig.CacheFile);
        HadrixLog.ApplySettings();
        LoadingControl.IsFirstLoad = true;
        RemoteManager.ChooseLoadingSkin();
        LoadingControl.Build().Owner.Persist();
        ServiceTools.BeginStart(new SceneObject("HadrixCore").Add<HadrixCore>());
        new SceneObject("Launch").Add<LaunchFlow>(flow => flow.StartGame = () => World.Current.Scenes.Load("Boot"));
    }
}
