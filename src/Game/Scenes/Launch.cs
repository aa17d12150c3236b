using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Scenes;

/// <summary>The program starts here: behind the loading screen, the publisher's services say what is new before anything reads it.</summary>
static class Launch
{
    public static void Build()
    {
        Consent.Restore();
        var config = RemoteConfig.GetInstance();
        config.InitShipped();
        // Until the services answer, what they said last holds. The file of settings has what testers tried out, too.
        if (LaunchFiles.OpenResponse is { } earlier)
            config.Init(earlier.remote_config_json);
        config.FirstOpen = !Utils.IsFileExists(RemoteConfig.CacheFile);
        HadrixLog.FollowSettings();
        LoadingControl.IsFirstLoad = true;
        RemoteManager.ChooseLoadingSkin();
        LoadingControl.Build().Owner.Persist();
        ServiceTools.BeginStart(new SceneObject("HadrixCore").Add<HadrixCore>());
        new SceneObject("Launch").Add<LaunchFlow>(flow => flow.Begin = () => World.Current.Scenes.Load("Boot"));
    }
}
