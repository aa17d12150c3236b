using CoachHop.Engine;
using Newtonsoft.Json;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Connects the game with the publisher's services for the whole run. Keeps the player's id at the services, the current session, and
/// reports that aren't delivered yet.
/// </summary>
public sealed partial class HadrixCore : Component
{
    public string gameID = "", gameSecret = "";

    /// <summary>The id by which the services know the player; empty if there is none yet.</summary>
    public string userId = "";

    public string idfa = "", idfv = "", attributionId = "", buildNumber = "", locale = "";
    public string networkName = "", campaignName = "", adgroupName = "", creativeName = "";
    public double uaCost;
    public string consentStatus = "NotDetermined";
    public MirrorData[] mirrorData = [];

    /// <summary>
    /// `installTime`: When the game was first opened. `firstInstallTime`: When it was installed on this computer. Both are in milliseconds
    /// since 1970.
    /// </summary>
    public long installTime, firstInstallTime;

    /// <summary>Whether the game has finished starting, so that reports may be sent.</summary>
    public bool sdkIsReady;

    /// <summary>
    /// The services' answer at the start of this run. If they didn't answer, it's their answer from an earlier run, or else the defaults.
    /// </summary>
    public OpenResponse openResponse = new();

    public static HadrixCore? Instance => World.Current.Instance<HadrixCore>();

    protected override void OnCreate()
    {
        if (!TryBecomeSingleton())
            return;
        gameID = HadrixThirdPartyIds.Current.GameId;
        gameSecret = HadrixThirdPartyIds.Current.GameSecret;
        HadrixAndroid.Init();
        idfa = HadrixAndroid.FetchAdId();
        idfv = gameID;
        locale = HadrixAndroid.GetLocale();
        buildNumber = HadrixAndroid.getBuildNumber();
        firstInstallTime = HadrixAndroid.GetFirstInstallTime();
        Monitoring = new();
        MetaDataUtils.BeginRun();
        timeSpend = Utils.IsFileExists(PlayTimeFile) ? Utils.ReadLongFromFile(PlayTimeFile, 0) : 0;
        RebuildQueue();
        // Converting the records of a session to JSON is slow the first time. This is done in advance, on another thread, so that it
        // doesn't delay the frame in which the player leaves the game.
        Task.Run(() => JsonConvert.SerializeObject((new SessionData(), new MonitoringData())));
        StartRoutine(SaveQueuesPeriodically());
        StartRoutine(CheckHealth());
    }

    protected override void OnFrame() => Monitor();

    protected override void OnLateFrame() => ProcessQueues();
}
