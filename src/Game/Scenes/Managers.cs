using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Scenes;

/// <summary>
/// Creates the managers, which live as long as the program. The order matters: <see cref="RemoteManager"/> changes settings that others
/// read when they are created.
/// </summary>
static class Managers
{
    public static void Build()
    {
        Add<RemoteManager>();
        Add<LevelManager>();
        Add<StagedLevelControl>();
        Add<GameController>();
        Add<TMBAdvertisementManager>(ads => ads.Service = ads.Owner.Add<HouseAds>());
        Add<AdManager>();
        Add<SegmentationManager>();
        Add<PracticeStore>(store => new SceneObject(nameof(VeskoPurchasing)).Add<VeskoPurchasing>(it => it.Store = store));
        Add<DeepLinkManager>();
        Add<SoundManager>();
        Add<VeskoTimeUtil>();
        Add<EventManager>();
        Add<VeskoEvent>(events => events.androidRate = RatePage.Open);
        Add<StorageManager>();
        SceneWipe.Build();
        SpecialBuild.Build();
    }

    /// <summary>Loads the shipped settings and creates the managers, unless the launch has already done so.</summary>
    public static void BuildMissing()
    {
        if (LevelManager.instance != null)
            return;
        RemoteConfig.GetInstance().InitShipped();
        Build();
    }

    static void Add<T>(Action<T>? setUp = null) where T : Component, new() => new SceneObject(typeof(T).Name).Add(setUp);
}
