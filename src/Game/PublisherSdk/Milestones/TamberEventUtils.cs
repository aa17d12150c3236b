using CoachHop.Engine;
using CoachHop.Game.Economy;
using static CoachHop.Game.PublisherSdk.AttributionTokens;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Reports the player's milestones to the attribution service. Some are defined in the game. The publisher can define others by conditions.
/// </summary>
public sealed class TamberEventUtils
{
    const string Tag = "[TamberEventUtils]", SentTokensKey = "TMB_Sent_Tokens", NextPlayTimeKey = "TMB_PlayTime_Counter_v2";

    static readonly (int Minutes, string Token)[] playTimes =
        [(30, Timespend_30), (60, Timespend_60), (120, Timespend_120), (210, Timespend_210)];

    readonly HashSet<string> sent = [.. Stored.GetString(SentTokensKey).Split(',', StringSplitOptions.RemoveEmptyEntries)];
    DynamicEvent[] events = [];
    bool isNewSession = true;

    /// <summary>
    /// Numbers about the player, such as the current level. The publisher can use them to define when the player reaches a milestone.
    /// </summary>
    internal static Dictionary<string, object?> PlayerStats => new()
    {
        ["level"] = MetaDataUtils.CurrentLevel,
        ["totalInterstitialCount"] = MetaDataUtils.InterstitialCount,
        ["totalRewardedCount"] = MetaDataUtils.RewardedAdCount,
        ["timespend"] = (HadrixCore.Instance?.timeSpend ?? 0) / 60_000,
        ["ltv"] = LtvManager.GetInstance().LifeTimeRevenue
    };

    static Preferences Stored => World.Current.Preferences;

    public static TamberEventUtils GetInstance() => World.Current.Shared<TamberEventUtils>();

    /// <summary>Fetches the publisher's milestones with their conditions. If that fails, there are none in this run.</summary>
    public IEnumerator<Wait> FetchTokenLogicsFromEndpoint() => new GenericNetworkManager<EventLogicResponse>().PostWithResponse(
        HadrixThirdPartyIds.Current.ApiAddress + "/v3/event/retrieve", HadrixCore.Instance!.Filled(new BaseData()).Wrap(), response =>
        {
            events = response.data?.events ?? [];
            CheckDynamicEvents();
        }, error => HadrixLog.Log(Tag, $"Error parsing JSON: {error}"));

    /// <summary>
    /// Sends the publisher's milestones whose conditions are true now. Unique milestones that were sent before are left out.
    /// </summary>
    public void CheckDynamicEvents()
    {
        if (events.Length == 0 || HadrixCore.Instance is not { openResponse.internal_config.dynamic_events_enabled: true })
            return;
        var context = PlayerStats;
        context["newSession"] = isNewSession;
        foreach (var it in events)
        {
            var isSentAlready = it.unique && sent.Contains(it.token);
            if (isSentAlready || !ExpressionParser.EvaluateExpression(context, it.condition))
                continue;
            SendToAttribution(it.token);
            if (it.unique && sent.Add(it.token))
                Stored.SetString(SentTokensKey, string.Join(',', sent));
        }
        isNewSession = false;
    }

    /// <summary>Sends the milestone for starting this level, if there is one.</summary>
    public void SendLevelEvents(int currentLevel) => Send(currentLevel switch
    {
        20 => Level_20, 50 => Level_50, 100 => Level_100, 200 => Level_200, 300 => Level_300, 500 => Level_500, 1000 => Level_1000,
        _ => null
    });

    /// <summary>Counts an interstitial that the player has seen. At some totals, such as 10, this sends a milestone.</summary>
    public void SendInterstitialEvents()
    {
        MetaDataUtils.CountInterstitial();
        Send(MetaDataUtils.InterstitialCount switch
        {
            10 => FullScreenWatched_10, 25 => FullScreenWatched_25, 50 => FullScreenWatched_50, _ => null
        });
    }

    /// <summary>Counts a rewarded ad that the player has watched to its end. At some totals, such as 10, this sends a milestone.</summary>
    public void SendRewardedEvents()
    {
        MetaDataUtils.CountRewardedAd();
        Send(MetaDataUtils.RewardedAdCount switch
        {
            10 => RewardedWatched_10, 25 => RewardedWatched_25, 50 => RewardedWatched_50, _ => null
        });
    }

    /// <summary>Sends a milestone if a single ad or purchase has earned enough. The revenue is in US dollars.</summary>
    public void SendRevenueEvents(float revenue) => Send(revenue switch
    {
        >= 10 => Revenue_10, >= 5 => Revenue_5, >= 2 => Revenue_2, >= 1 => Revenue_1, _ => null
    });

    /// <summary>
    /// Sends the next milestone for play time, if the player has reached it. This is called when the player leaves the game. Only one
    /// milestone is sent at a time: the others follow when the player leaves again.
    /// </summary>
    public void SendTimeSpendEvents(long timeSpendInMinutes)
    {
        var next = Stored.GetInt(NextPlayTimeKey);
        if (next < 0 || next >= playTimes.Length)
            return;
        var (minutes, token) = playTimes[next];
        var isReached = timeSpendInMinutes >= minutes;
        if (isReached)
            Stored.SetInt(NextPlayTimeKey, next + 1);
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

    /// <summary>A milestone that the publisher defines by a condition.</summary>
    sealed class DynamicEvent
    {
        public string token { get; set; } = "";
        public string condition { get; set; } = "";
        public bool unique { get; set; }
    }
}
