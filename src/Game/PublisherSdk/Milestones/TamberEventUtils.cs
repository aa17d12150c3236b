using CoachHop.Engine;
using CoachHop.Game.Economy;
using static CoachHop.Game.PublisherSdk.AttributionTokens;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Tells the attribution service when the player has come far: by milestones that always hold, and by conditions of the publisher, which
/// are checked whenever one of their numbers changes.
/// </summary>
public sealed class TamberEventUtils
{
    const string Tag = "[TamberEventUtils]", SentTokens = "TMB_Sent_Tokens", PlayTime = "TMB_PlayTime_Counter_v2";

    static readonly (int Minutes, string Token)[] playTimes =
        [(30, Timespend_30), (60, Timespend_60), (120, Timespend_120), (210, Timespend_210)];

    readonly HashSet<string> sent = [.. Stored.GetString(SentTokens).Split(',', StringSplitOptions.RemoveEmptyEntries)];
    DynamicEvent[] events = [];
    bool isNewSession = true;

    /// <summary>What conditions of the publisher can ask of the player.</summary>
    internal static Dictionary<string, object?> Numbers => new()
    {
        ["level"] = MetaDataUtils.CurrentLevel,
        ["totalInterstitialCount"] = MetaDataUtils.InterstitialCount,
        ["totalRewardedCount"] = MetaDataUtils.RewardedAdCount,
        ["timespend"] = (HadrixCore.Instance?.timeSpend ?? 0) / 60_000,
        ["ltv"] = LtvManager.GetInstance().LifeTimeRevenue
    };

    static Preferences Stored => World.Current.Preferences;

    public static TamberEventUtils GetInstance() => World.Current.Shared<TamberEventUtils>();

    /// <summary>Asks for the conditions of the publisher. Without an answer there are none in this run.</summary>
    public IEnumerator<Wait> FetchTokenLogicsFromEndpoint() => new GenericNetworkManager<EventLogicResponse>().PostWithResponse(
        HadrixThirdPartyIds.Current.ApiAddress + "/v3/event/retrieve", HadrixCore.Instance!.Filled(new BaseData()).Wrap(), response =>
        {
            events = response.data?.events ?? [];
            CheckDynamicEvents();
        }, error => HadrixLog.Log(Tag, $"Error parsing JSON: {error}"));

    /// <summary>Sends every event whose condition holds now; a unique one only once for each installation.</summary>
    public void CheckDynamicEvents()
    {
        if (events.Length == 0 || HadrixCore.Instance is not { openResponse.internal_config.dynamic_events_enabled: true })
            return;
        var context = Numbers;
        context["newSession"] = isNewSession;
        foreach (var it in events)
        {
            if (it.unique && sent.Contains(it.token) || !ExpressionParser.EvaluateExpression(context, it.condition))
                continue;
            SendToAttribution(it.token);
            if (it.unique && sent.Add(it.token))
                Stored.SetString(SentTokens, string.Join(',', sent));
        }
        isNewSession = false;
    }

    /// <summary>A level has been started.</summary>
    public void SendLevelEvents(int currentLevel) => Send(currentLevel switch
    {
        20 => Level_20, 50 => Level_50, 100 => Level_100, 200 => Level_200, 300 => Level_300, 500 => Level_500, 1000 => Level_1000, _ => null
    });

    /// <summary>An interstitial has been seen.</summary>
    public void SendInterstitialEvents()
    {
        MetaDataUtils.CountInterstitial();
        Send(MetaDataUtils.InterstitialCount switch
        {
            10 => FullScreenWatched_10, 25 => FullScreenWatched_25, 50 => FullScreenWatched_50, _ => null
        });
    }

    /// <summary>A rewarded video has been seen to its end.</summary>
    public void SendRewardedEvents()
    {
        MetaDataUtils.CountRewardedAd();
        Send(MetaDataUtils.RewardedAdCount switch
        {
            10 => RewardedWatched_10, 25 => RewardedWatched_25, 50 => RewardedWatched_50, _ => null
        });
    }

    /// <summary>Something has brought this much at once.</summary>
    public void SendRevenueEvents(float revenue) => Send(revenue switch
    {
        >= 10 => Revenue_10, >= 5 => Revenue_5, >= 2 => Revenue_2, >= 1 => Revenue_1, _ => null
    });

    /// <summary>Called whenever the player leaves the game. One milestone a time: who has played for long gets the others later.</summary>
    public void SendTimeSpendEvents(long timeSpendInMinutes)
    {
        var next = Stored.GetInt(PlayTime);
        if (next < 0 || next >= playTimes.Length)
            return;
        var (minutes, token) = playTimes[next];
        var isReached = timeSpendInMinutes >= minutes;
        if (isReached)
            Stored.SetInt(PlayTime, next + 1);
        Send(isReached ? token : null);
    }

    public static void SendToAttribution(string token)
    {
        if (token == "")
            HadrixLog.Log(Tag, "Token is not filled, no condition is matched");
        else
            Attribution.Current.TrackAttributionEvent(token);
    }

    void Send(string? token)
    {
        if (token != null)
            SendToAttribution(token);
        CheckDynamicEvents();
    }

    sealed class EventLogicResponse
    {
        public DynamicEvent[] events { get; set; } = [];
    }

    /// <summary>A milestone that the publisher has made up.</summary>
    sealed class DynamicEvent
    {
        public string token { get; set; } = "";
        public string condition { get; set; } = "";
        public bool unique { get; set; }
    }
}
