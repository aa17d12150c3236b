/*
 * Sends events that callers name themselves, along with coin transactions, crash facts and errors.
 * Most public methods build parameters and pass them to Report, which sends the event to the
 * publisher at once and a copy to the analytics service. Copies and crash facts are dropped, not
 * queued, until ApplyAnalyticsReady has run. OnCreate subscribes that method to the service's
 * start, and it also loads the settings for the rating question.
 */
using CoachHop.Engine;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using static CoachHop.Game.Foundation.EventState;

namespace CoachHop.Game.Foundation;

/// <summary>Reports events under any name, for features that have no method of their own in <see cref="EventManager"/>.</summary>
public sealed partial class VeskoEvent : Component
{
    bool analyticsServiceActive;

    public static VeskoEvent? Instance => World.Current.Instance<VeskoEvent>();

    /// <summary>
    /// Drops any fraction of a coin, and gives 0 while there is no GameManager.
    /// </summary>
    static long Coins => (long)(GameManager.instance?.money ?? 0);

    public void Event(string eventName) => Report(eventName, StoredLevel, Params.New());

    public void EventLevel(string eventName, int level) => Report(eventName, level, Params.New(), ("LEVEL", level));

    /// <summary>
    /// The type of the value picks the overload, and with it the publisher's level: 3f reports the
    /// given level, but 3 picks the int overload, which reports the stored one.
    /// </summary>
    public void EventParam(string eventName, string parameter, float value, int level) =>
        Report(eventName, level, Params.New().Set(parameter, (double)value), ("LEVEL", level), (parameter, (double)value));

    public void EventParam(string eventName, string parameter1, int value1, string parameter2, int value2, int level) =>
        Report(eventName, level, Params.New().Set(parameter1, value1).Set(parameter2, value2),
            ("LEVEL", level), (parameter1, value1), (parameter2, value2));

    /// <summary>
    /// Reports an event with two different levels: the publisher gets the player's stored level, and the analytics service gets the given
    /// one.
    /// </summary>
    public void EventParam(string eventName, string parameter, int value, int level) =>
        Report(eventName, StoredLevel, Params.New().Set(parameter, value), ("LEVEL", level), (parameter, value));

    public void EventParam(string eventName, string parameter, string value, int level) =>
        Report(eventName, level, Params.New().Set(parameter, value), ("LEVEL", level), (parameter, value));

    public void CupEventFinished(int rank, int cupCount, int levelPassed, int firstCupCount, float secondCupCount, float thirdCupCount) =>
        Report("DriversCup_Finished", StoredLevel,
            Params.New().Set("Rank", rank).Set("CupCount", cupCount).Set("LevelPassed", levelPassed).Set("FirstCupCount", firstCupCount)
                .Set("SecondCupCount", (double)secondCupCount).Set("ThirdCupCount", (double)thirdCupCount),
            ("Rank", rank), ("CupCount", cupCount), ("LevelPassed", levelPassed));

    /// <summary>Reports that the player has spent coins.</summary>
    public void TransactionEvent(int price, string source) => ReportCoins(-price, price, source);

    /// <summary>Reports that the player has got coins.</summary>
    public void TransactionEventPlus(int price, string source) => ReportCoins(price, price, source);

    /// <summary>Reports an event only to the analytics service.</summary>
    public static void AnalyticsServiceEvent(string eventName, params (string Name, object Value)[] parameters)
    {
        if (Instance is { analyticsServiceActive: true })
            Send(eventName, parameters);
    }

    /// <summary>Adds a fact about the run to crash reports, to help find the cause of a crash.</summary>
    public static void CrashReportSetKey(string key, string value)
    {
        if (Instance is { analyticsServiceActive: true })
            CrashReport.Current.SetKey(key, value);
    }

    /// <summary>
    /// Unlike CrashReportSetKey, this doesn't wait for the analytics service, so early errors are
    /// reported too.
    /// </summary>
    public void LogError(Exception exception) => CrashReport.Current.Report(exception.ToString());

    public void ApplyAnalyticsReady()
    {
        // Until this has run, rateActive is false and no rating is due.
        SetRating();
        // Must be set before the region is stored, because CrashReportSetKey ignores calls while
        // the flag is false.
        analyticsServiceActive = true;
        CrashReportSetKey("UserRegion", CountryCodeConverter.HomeCode);
    }

    protected override void OnCreate()
    {
        // A component that doesn't become the singleton stops here, so it never subscribes.
        if (!TryBecomeSingleton())
            return;
        EventSink.Current.OnAnalyticsServiceInitialized += ApplyAnalyticsReady;
    }

    void Report(string name, int level, Params parameters, params (string Name, object Value)[] copy)
    {
        // During the Champions League the stored level replaces the given one here, but not in the
        // copy: with level 12 given and 40 stored, the publisher gets 40 while a LEVEL value in
        // the copy stays 12.
        Hadrix.Event(name, ReportedLevel(level), parameters.AddLeague(), LevelId);
        AnalyticsServiceEvent(name, copy);
    }

    void ReportCoins(int amount, int price, string source)
    {
        // The amount is signed: spending 50 coins sends -50, getting 50 sends 50. The balance is
        // read now, so it includes the change only if the caller has already applied it.
        Hadrix.Transaction("Gold", StoredLevel, amount, Coins, source);
        AnalyticsServiceEvent("SpendGold", ("ItemName", source), ("ItemPrice", -price), ("MoneyLeft", Coins));
    }

    /// <summary>
    /// Doesn't check whether the service is ready; AnalyticsServiceEvent does that before calling
    /// it.
    /// </summary>
    static void Send(string name, params (string Name, object Value)[] parameters) =>
        EventSink.Current.Add(new(EventReceiver.AnalyticsService, name, null, null, parameters));
}
