using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

/// <summary>The cruise of the champions league: won levels bring compasses, more of them for every win in a row.</summary>
public static class Cruise
{
    static Preferences Stored => World.Current.Preferences;

    static ChampionsManager? Running => ChampionsManager.Instance is { cruiseEventStarted: true } league ? league : null;

    public static bool IsAtStake => Running != null;

    public static int Multiplier => Running?.multiplier ?? 1;

    public static Contest MakeContest() => new()
    {
        Name = "cruise", Title = "Cruise", Source = "RaduzOreruz",
        Ids = () => [RemoteConfig.GetInstance().GetRecord<CruiseEventSettings>("cruise_event_settings").tournamentID],
        IsOn = () => ChampionsManager.Instance is { IsStarted: true },
        PrizeOf = place => RemoteConfig.GetInstance().GetRecord<EventRewardSO>("cruise_event_rewards").OfPlace(place)
    };

    public static void Won(LevelDifficulty difficulty)
    {
        if (Running != null)
            Stored.SetInt("cruise_event_compassCount", Multiplier * difficulty.Pick(normal: 1, hard: 3, veryHard: 5, staged: 1));
    }

    public static void Lost() => Note(hasFailed: true);

    public static void Continued() => Note(hasFailed: false);

    public static void GaveUp()
    {
        Note(hasFailed: true);
        if (Running != null)
            Stored.SetInt("cruise_event_multiplierLevel", 0);
    }

    static void Note(bool hasFailed)
    {
        if (Running != null)
            Stored.SetFlag("cruise_event_failed", hasFailed);
    }
}
