using CoachHop.Engine;
using Newtonsoft.Json;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// The game's side of the publisher's services, for the whole run: who the player is to them, the session, and the reports on their way.
/// </summary>
public sealed partial class HadrixCore : Component
{
    public string gameID = "", gameSecret = "";

    /// <summary>The player's id at the services; empty until they have answered once.</summary>
    public string userId = "";

    public string idfa = "", idfv = "", attributionId = "", buildNumber = "", locale = "";
    public string networkName = "", campaignName = "", adgroupName = "", creativeName = "";
    public double uaCost;
    public string consentStatus = "NotDetermined";
    public MirrorData[] mirrorData = [];

    /// <summary>When the game was first opened, and when it was put onto this computer.</summary>
    public long installTime, firstInstallTime;

    /// <summary>The launch is over: reports may leave.</summary>
    public bool sdkIsReady;

    /// <summary>What the services said at this start, or earlier, or their defaults.</summary>
    public OpenResponse openResponse = new();

    public static HadrixCore? Instance => World.Current.Instance<HadrixCore>();

    protected override void OnCreate()
    {
        if (!StayAlone())
            return;
        (gameID, gameSecret) = (HadrixThirdPartyIds.Current.GameId, HadrixThirdPartyIds.Current.GameSecret);
        HadrixAndroid.Init();
        (idfa, idfv, locale) = (HadrixAndroid.FetchAdId(), gameID, HadrixAndroid.GetLocale());
        (buildNumber, firstInstallTime) = (HadrixAndroid.getBuildNumber(), HadrixAndroid.GetFirstInstallTime());
        Monitoring = new();
        MetaDataUtils.BeginRun();
        timeSpend = Utils.IsFileExists(PlayTimeFile) ? Utils.ReadLongFromFile(PlayTimeFile, 0) : 0;
        RebuildQueue();
        // Made once beside the game, these two don't hold up the frame in which the player turns to something else.
        Task.Run(() => JsonConvert.SerializeObject((new SessionData(), new MonitoringData())));
        Start(SaveQueuesNowAndThen());
        Start(CheckHealth());
    }

    protected override void OnFrame() => Monitor();

    protected override void OnLateFrame() => ProcessQueues();
}
