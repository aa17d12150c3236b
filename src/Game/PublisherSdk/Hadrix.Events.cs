namespace CoachHop.Game.PublisherSdk;

public static partial class Hadrix
{
    /// <summary>A level was won.</summary>
    public static event Action? OnLevelCompleted
    {
        add => Events.LevelCompleted += value;
        remove => Events.LevelCompleted -= value;
    }

    /// <param name="level">The player's level, or -1 when the event has nothing to do with one.</param>
    /// <param name="originalLevelId">The design in play.</param>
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

    /// <summary>The player got or spent something of value.</summary>
    /// <param name="finalAmount">What the player has afterwards.</param>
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

    /// <summary>A rewarded ad at one of its stations.</summary>
    /// <param name="result">Whether it was watched to its end, as a number of the ads wrapper.</param>
    public static void RewardedEvent(string eventType, HadrixLevel level, string type, string source, string item, string adUuid, int result,
        string mediationInfo) =>
        Event(eventType, level.level, Placement(source, adUuid, result, mediationInfo).Set("ad_placement_category", type)
            .Set("ad_placement_item", item), level.original_level);

    /// <inheritdoc cref="RewardedEvent"/>
    public static void InterstitialEvent(string eventType, HadrixLevel level, string source, string adUuid, int result, string mediationInfo) =>
        Event(eventType, level.level, Placement(source, adUuid, result, mediationInfo), level.original_level);

    /// <summary>Something has happened to an ad.</summary>
    /// <param name="json">What is known of it.</param>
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

    static Params Placement(string source, string adUuid, int result, string mediationInfo) =>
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
