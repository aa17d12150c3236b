using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>The cruise of the champions league: won levels bring compasses, more of them for every win in a row.</summary>
public static class Cruise
{
    static Preferences Stored => World.Current.Preferences;

    static ChampionsManager? Running => ChampionsManager.Instance is { cruiseEventStarted: true } league ? league : null;

    public static bool IsAtStake => Running != null;

    public static int Multiplier => Running?.multiplier ?? 1;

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
