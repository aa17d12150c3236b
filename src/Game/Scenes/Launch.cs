using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Scenes;

/// <summary>The program starts here: it takes over the remote configuration before anything reads it.</summary>
static class Launch
{
    public static void Build()
    {
        var config = RemoteConfig.GetInstance();
        config.InitShipped();
        if (Utils.ReadFromFile(RemoteConfig.CacheFile) is { } newest)
            config.Init(newest);
        World.Current.Scenes.Load("Boot");
    }
}
