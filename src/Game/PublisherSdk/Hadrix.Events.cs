namespace CoachHop.Game.PublisherSdk;

public static partial class Hadrix
{
    public static event Action? OnLevelCompleted
    {
        add => Events.LevelCompleted += value;
        remove => Events.LevelCompleted -= value;
    }

    /// <param name="level">The player's level, or -1 if the event has nothing to do with a level.</param>
    /// <param name="originalLevelId">
    /// The id of the level's design. If it's empty, the id of the level that was started last is sent.
    /// </param>
    public static void Event(string type, int level, Params? parameters, string originalLevelId = "") =>
        Send(type, level, originalLevelId, parameters, levelTime: 0);

    public static void LevelStarted(int level, string originalLevelId, Params parameters)
    {
        NoteLevel(level, originalLevelId);
        HadrixCore.Instance?.Monitoring.SetCurrentLevel(level, originalLevelId);
        MetaDataUtils.LevelStarted(level, originalLevelId);
        TamberEventUtils.GetInstance().SendLevelEvents(level);
        Send("level_started", level, originalLevelId, parameters, levelTime: 0);
    }

    public static void LevelCompleted(int level, string originalLevelId, Params parameters)
    {
        NoteLevel(level, originalLevelId);
        MetaDataUtils.LevelCompleted(level, originalLevelId);
        Send("level_completed", level, originalLevelId, parameters, LevelTime);
        Events.LevelCompleted?.Invoke();
    }

    public static void LevelFailed(int level, string originalLevelId, Params parameters)
    {
        NoteLevel(level, originalLevelId);
        MetaDataUtils.LevelFailed(level, originalLevelId);
        Send("level_failed", level, originalLevelId, parameters, LevelTime);
    }

    /// <summary>Reports that the player got or spent coins, boosters or money.</summary>
    /// <param name="finalAmount">The amount that the player has afterwards.</param>
    public static void Transaction(string type, int level, long amount, long finalAmount, string source)
    {
        if (Sender is { } core)
        {
            var record = new TransactionData { type = type, level = level, amount = amount, final_amount = finalAmount, source = source };
            record.FillBaseData(core.GetCurrentSession().start_time);
            core.AddToQueue("/v3/transaction", record);
        }
        EventSink.Current.Add(new(EventReceiver.Publisher, "transaction", level, null,
            [("type", type), ("amount", amount), ("final_amount", finalAmount), ("source", source)]));
    }

    /// <summary>Reports a step of a rewarded ad, for example that the player has tapped its button.</summary>
    /// <param name="result">The result of the ad so far, as the number of a `TMBRewardedAdResult`.</param>
    public static void RewardedEvent(string eventType, HadrixLevel level, string type, string source, string item, string adUuid,
        int result, string mediationInfo) =>
        Event(eventType, level.level, DescribeAd(source, adUuid, result, mediationInfo).Set("ad_placement_category", type)
            .Set("ad_placement_item", item), level.original_level);

    /// <summary>Reports a step of an interstitial, for example that it was closed.</summary>
    public static void InterstitialEvent(string eventType, HadrixLevel level, string source, string adUuid, int result,
        string mediationInfo) =>
        Event(eventType, level.level, DescribeAd(source, adUuid, result, mediationInfo), level.original_level);

    /// <summary>Reports an event of the ad service, for example that an ad was requested.</summary>
    /// <param name="json">The details of the event.</param>
    public static void AdEventV2(string type, string json)
    {
        HadrixLog.Log("AD", $"Event: {type} JSON: {json}");
        if (Sender is not { } core)
            return;
        var record = new EventData { type = "AdEvent_" + type, level = -1 };
        record.FillBaseData(core.GetCurrentSession().start_time);
        record.Fill(Params.New().CustomString(json));
        core.AddToQueue("/v3/ad_event", record);
    }

    static long LevelTime => HadrixCore.Instance?.Monitoring.LevelTime ?? 0;

    static HadrixCore? Sender
    {
        get
        {
            if (HadrixCore.Instance == null)
                HadrixLog.Log("EVENT", "Nothing is sent: the game was not started with its launch scene.");
            return HadrixCore.Instance;
        }
    }

    static Params DescribeAd(string source, string adUuid, int result, string mediationInfo) =>
        Params.New().Set("ad_placement_source", source).Set("mediation_info", $"{mediationInfo}|{adUuid}").Set("result", result);

    static void NoteLevel(int level, string id)
    {
        HadrixLog.LogCustomKey("last_completed_level", $"{level}");
        HadrixLog.LogCustomKey("last_completed_level_id", id);
        HadrixLog.LogCustomKey("total_level_completes", $"{MetaDataUtils.WinCount}");
    }

    static void Send(string type, int level, string levelId, Params? parameters, long levelTime)
    {
        if (Sender is { } core)
        {
            var record = new EventData
            {
                type = type,
                level = level,
                level_id = levelId == "" ? core.Monitoring.CurrentLevel.original_level : levelId,
                level_time = levelTime
            };
            record.FillBaseData(core.GetCurrentSession().start_time);
            record.Fill(parameters);
            core.AddToQueue("/v3/event", record);
        }
        EventSink.Current.Add(new(EventReceiver.Publisher, type, level, levelId, [.. parameters?.All ?? []]));
    }
}
