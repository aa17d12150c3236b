using System.Diagnostics;
using CoachHop.Engine;
using Newtonsoft.Json;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Prepares the game behind the loading screen. Asks the services for the player's id and the current settings, and shows the pages that
/// they require. Without the services, their last answer is used.
/// </summary>
public sealed partial class LaunchFlow : Component
{
    const string Tag = "HADRIX-FLOW";

    /// <summary>Seconds after which a request without an answer counts as failed.</summary>
    const float MaxWaitSeconds = 10;

    HadrixCore core = null!;
    OpenResponse? earlier;

    /// <summary>Called at the end of the launch, to begin the game.</summary>
    public Action StartGame { get; set; } = null!;

    static RemoteConfig Config => RemoteConfig.GetInstance();
    static HadrixThirdPartyIds Addresses => HadrixThirdPartyIds.Current;

    Compliance Compliance => core.openResponse.compliance;

    protected override void OnCreate()
    {
        core = HadrixCore.Instance!;
        core.userId = LaunchFiles.UserId;
        core.attributionId = Attribution.Id;
        core.installTime = LaunchFiles.FirstOpenTime();
        earlier = LaunchFiles.OpenResponse;
        StartRoutine(Launch());
    }

    IEnumerator<Wait> Launch()
    {
        yield return Wait.For(Open());
        if (core.openResponse.internal_config.reachability_check_enabled)
            yield return Wait.For(core.WaitForNetwork());

        HadrixLiveOpsManager.GetInstance().RetrieveOfferAssetUrls();
        var storage = HadrixStorageManager.GetInstance();
        storage.RequestStorage();
        if (core.openResponse.internal_config.storage_remote_enabled)
            yield return Wait.Until(() => storage is { IsStorageRequestDone: true, IsCollectiblesRequestDone: true });

        if (IsForceUpdateNeeded)
        {
            ShowForceUpdate();
            yield break;
        }
        while (Compliance.blocked.is_blocked)
            yield return Wait.For(LiftBlock());
        yield return Wait.For(AskForConsents());

        if (LaunchFiles.OfflineSession is { Length: > 0 } session)
        {
            Hadrix.Event("previous_offline_session", -1, Params.New().Set("sessionId", session));
            LaunchFiles.OfflineSession = "";
        }
        if (core.openResponse.internal_config.dynamic_events_enabled)
            core.StartRoutine(TamberEventUtils.GetInstance().FetchTokenLogicsFromEndpoint());
        core.sdkIsReady = true;
        var earliest = Math.Min(Config.GetDouble("hadrix_minimum_time_to_load_gamescene", 2.5), MaxWaitSeconds);
        yield return Wait.Until(() => World.Clock.RealTime >= earliest);
        HadrixLog.Log(Tag, "END. HADRIXUI - LoadGameScene");
        StartGame();
    }

    /// <summary>
    /// Asks the services for the player's id and the current settings. If they don't answer in time, their answer from an earlier start is
    /// used, and a late answer is ignored.
    /// </summary>
    IEnumerator<Wait> Open()
    {
        var begun = Stopwatch.GetTimestamp();
        var gameTimeBefore = World.Clock.Time;
        var realTimeBefore = World.Clock.RealTime;
        var session = core.StartRealSession();
        ReportVersions();
        var body = core.Filled(new OpenData { hash = earlier?.hash ?? "", tc_string = LaunchFiles.TCString });
        GenericResponse<OpenResponse>? answer = null;
        yield return Wait.For(new GenericNetworkManager<OpenResponse>().PostWithResponse(Addresses.ApiAddress + "/v3/open", body.Wrap(),
            response => answer = response, error => HadrixLog.Log(Tag, $"Opening failed: {error}"), MaxWaitSeconds));

        var isUnchanged = answer is { responseCode: 204 } && earlier != null;
        var isAnswered = isUnchanged || answer?.data != null;
        if (isUnchanged)
            Hadrix.Event("hashed_open_response", -1, null);
        else if (!isAnswered && earlier != null)
            Hadrix.Event("fallback_open_response", -1, null);
        Apply(answer?.data ?? earlier ?? WithEarlierConfig());
        Config.Init(core.openResponse.remote_config_json);
        HadrixLog.ApplySettings();
        session.user_tag = Config.UserTag;
        if (core.userId == "")
            core.StartRoutine(CreateOrGetNewUser(response => TakeUser(response.user_id)));
        Hadrix.Event("open_request", -1, Params.New()
            .Set("real_duration", Stopwatch.GetElapsedTime(begun).TotalMilliseconds)
            .Set("game_duration", (World.Clock.Time - gameTimeBefore) * 1000)
            .Set("real_time_since_startup", (World.Clock.RealTime - realTimeBefore) * 1000)
            .Set("is_using_remote_config", isAnswered ? 1 : -1)
            .CustomString(JsonConvert.SerializeObject(core.openResponse)));
    }

    static OpenResponse WithEarlierConfig() =>
        Utils.IsFileExists(RemoteConfig.CacheFile) && Utils.ReadFromFile(RemoteConfig.CacheFile) is { } config
            ? new() { remote_config_json = config } : new();

    /// <summary>Applies an answer of the services, and stores it for later starts at which they don't answer.</summary>
    void Apply(OpenResponse response)
    {
        core.openResponse = response;
        core.mirrorData = response.mirror_data;
        TakeUser(response.user_id);
        LaunchFiles.OpenResponse = response;
        Utils.SaveToFile(RemoteConfig.CacheFile, response.remote_config_json);
    }

    void TakeUser(string id)
    {
        if (id == "")
            return;
        core.userId = id;
        // If this run can't save its progress, the stored id may belong to progress from earlier runs. So the id isn't overwritten.
        if (World.Preferences.CanSave)
            LaunchFiles.UserId = id;
    }

    /// <summary>Requests the player's id from the services. If they don't know the player, they create a new account.</summary>
    static IEnumerator<Wait> CreateOrGetNewUser(Action<OpenResponse> answered)
    {
        var body = HadrixCore.Instance!.Filled(new NewUserRequest { tc_string = LaunchFiles.TCString });
        body.user_id = body.hadrix_id = "";
        return new GenericNetworkManager<OpenResponse>().PostWithResponse(Addresses.ApiAddress + "/v4/user", body.Wrap(), Receive,
            error => HadrixLog.Log(Tag, $"Error on new user creation: {error}"), MaxWaitSeconds);

        void Receive(GenericResponse<OpenResponse> response)
        {
            if (response.data is { } user)
                answered(user);
        }
    }

    static void ReportVersions()
    {
        var versions = new
        {
            appVersion = Flow.SupportMail.Version, sdkVersion = VersionCheckUtils.QuarvelVersion, osVersion = ComputerFacts.OSVersion,
            engineVersion = Environment.Version.ToString(), quarvelVersion = VersionCheckUtils.QuarvelVersion
        };
        Hadrix.Event("hadrix_sdk_versions_info", -1, Params.New().CustomString(JsonConvert.SerializeObject(versions)));
        HadrixLog.LogCustomKey("sdk_version", VersionCheckUtils.QuarvelVersion);
    }

    sealed class OpenData : BaseData
    {
        public bool is_old_user => false;
        public bool gdpr_supported => true;
        public string hash = "", tc_string = "";
    }

    sealed class NewUserRequest : BaseData
    {
        public string tc_string = "";
    }
}
