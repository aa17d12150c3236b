using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Foundation;

/// <summary>
/// Gives the game its remote settings. At the start, it uses them to change the shared settings in <see cref="Assets"/>. Most of its own
/// values are read from the remote configuration at each call. It also says when the menu may open.
/// </summary>
public sealed partial class RemoteManager : Component
{
    public static RemoteManager? instance => World.Current.Instance<RemoteManager>();

    /// <summary>
    /// Whether the game may read the player's progress and knows the player's place in the level table. The menu opens only then.
    /// </summary>
    public static bool remoteReady => instance is { isReady: true };

    /// <summary>Whether boosters can be had for watching rewarded ads. This is read once, at the start of the run.</summary>
    public static bool canGetBoosterWithRewarded => instance is { hasRewardedBoosters: true };

    public ObstacleSettings obstacleSettings = new();
    public LevelSegmentationSettings levelSegmentationSettings = new();

    bool isReady, hasRewardedBoosters;

    static RemoteConfig Remote => RemoteConfig.GetInstance();

    static int Level => LevelManager.CurrentLevel;

    protected override void OnCreate()
    {
        if (!TryBecomeSingleton())
            return;
        hasRewardedBoosters = Remote.GetBool("non_buyer_booster_rewarded_active", false);
        CheckRemoteSO();
        GetBattlePassSkinCalendar();
        GetLoadingSkinCalendar();
        obstacleSettings = Remote.GetRecord<ObstacleSettings>("ObstacleSettings");
        levelSegmentationSettings = Remote.GetRecord<LevelSegmentationSettings>("LevelSegmentationSettings");
        StartRoutine(Prepare());
    }

    IEnumerator<Wait> Prepare()
    {
        yield return Wait.Until(() => StorageManager.storageLoaded);
        NewLevelCalculator.Calculate();
        isReady = true;
    }
}
