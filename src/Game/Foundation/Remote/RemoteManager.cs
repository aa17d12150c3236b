using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Foundation;

/// <summary>
/// The game's way to its remote settings. At its creation it changes the shared settings by what the remote texts name; for the rest of
/// the run its members read their keys at every call. It also says when the game may begin.
/// </summary>
public sealed partial class RemoteManager : Component
{
    public static RemoteManager? instance => World.Current.Instance<RemoteManager>();

    /// <summary>The player's progress has been restored and the level counters fit the tables: the boot scene waits for it.</summary>
    public static bool remoteReady => instance is { isReady: true };

    /// <summary>Players who have never paid may watch ads for boosters. Decided at the start of the run.</summary>
    public static bool canGetBoosterWithRewarded => instance is { rewardedBoosters: true };

    public ObstacleSettings obstacleSettings = new();
    public LevelSegmentationSettings levelSegmentationSettings = new();

    bool isReady, rewardedBoosters;

    static RemoteConfig Remote => RemoteConfig.GetInstance();

    static int Level => LevelManager.CurrentLevel;

    protected override void OnCreate()
    {
        if (!StayAlone())
            return;
        rewardedBoosters = Remote.GetBool("non_buyer_booster_rewarded_active", false);
        CheckRemoteSO();
        GetBattlePassSkinCalendar();
        GetLoadingSkinCalendar();
        obstacleSettings = Remote.GetRecord<ObstacleSettings>("ObstacleSettings");
        levelSegmentationSettings = Remote.GetRecord<LevelSegmentationSettings>("LevelSegmentationSettings");
        Start(Prepare());
    }

    IEnumerator<Wait> Prepare()
    {
        yield return Wait.Until(() => StorageManager.storageLoaded);
        NewLevelCalculator.Calculate();
        isReady = true;
    }
}
