namespace CoachHop.Game.PublisherSdk;

public static partial class Hadrix
{
    /// <param name="level">The player's level, or -1 when the event has nothing to do with one.</param>
    /// <param name="originalLevelId">The design in play.</param>
    public static void Event(string type, int level, Params? parameters, string originalLevelId = "") =>
        Send(type, level, originalLevelId, parameters);

    public static void LevelStarted(int level, string originalLevelId, Params parameters) =>
        Send("level_started", level, originalLevelId, parameters);

    public static void LevelCompleted(int level, string originalLevelId, Params parameters) =>
        Send("level_completed", level, originalLevelId, parameters);

    public static void LevelFailed(int level, string originalLevelId, Params parameters) =>
        Send("level_failed", level, originalLevelId, parameters);

    /// <summary>The player got or spent something of value.</summary>
    /// <param name="finalAmount">What the player has afterwards.</param>
    public static void Transaction(string type, int level, long amount, long finalAmount, string source) =>
        EventSink.Current.Add(new(EventReceiver.Publisher, "transaction", level, null,
            [("type", type), ("amount", amount), ("final_amount", finalAmount), ("source", source)]));

    static void Send(string type, int level, string levelId, Params? parameters) =>
        EventSink.Current.Add(new(EventReceiver.Publisher, type, level, levelId, [.. parameters?.All ?? []]));
}
