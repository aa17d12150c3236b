using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Events;

/// <summary>
/// The champions league, which the player enters when all ordinary levels are won. Its seasons take two weeks and have levels, missions
/// and a cruise of their own; after one he goes on outside, until there are new ordinary levels.
/// </summary>
public static partial class ChampionsManager
{
    const int SeasonDays = 14;

    /// <summary>The end of the first season, on the league's clock.</summary>
    static readonly DateTime firstEnd = new(2024, 10, 7, 10, 0, 0);

    /// <summary>Wins until the league opens. None while it runs, is switched off, or has no new levels to follow.</summary>
    public static int? WinsLeft =>
        !IsActive || IsStarted || LevelSchedule.IsWaiting || !HasNewLevels ? null : Math.Max(0, LevelSchedule.Left);

    /// <summary>There are ordinary levels that weren't there when the player entered the league.</summary>
    public static bool HasNewLevels => LevelSchedule.Total > LevelDataCount;

    /// <summary>The player is in the league, and its season has ended.</summary>
    public static bool timesUp => IsStarted && IsOver;

    /// <summary>Each season belongs to another city.</summary>
    public static int City => Assets.CruiseCities.cruiseEventSkinTypes is { Count: > 0 } cities ? (int)cities[Season % cities.Count] : 0;

    public static TimeSpan Left => initialEndDate - Now;

    /// <summary>The player's last season has ended. One that lies ahead of now has seen a wrong clock, and has ended too.</summary>
    static bool IsOver => Left <= TimeSpan.Zero || Left.TotalDays > SeasonDays;

    /// <summary>Ends a league that was switched off. Outside of it, new levels end the time of waiting.</summary>
    public static void Settle()
    {
        if (!IsActive && HasEntered)
        {
            StopMasterLeague();
            LevelDataCount = 0;
        }
        // Whoever has left it when the clock was wrong is still in his season.
        if (IsActive && LevelDataCount > 0 && !HasEntered && !IsOver)
            (HasEntered, LevelSchedule.IsWaiting) = (true, false);
        if (!IsStarted)
        {
            if (LevelDataCount > 0 && HasNewLevels)
                LevelSchedule.IsWaiting = false;
            return;
        }
        currentLeague = Settings.endgame_number;
        // Where it couldn't be read, it is calculated anew, and holds from now on.
        initialEndDate = initialEndDate;
    }

    /// <summary>The player enters the league.</summary>
    public static void StartMasterLeague()
    {
        if (WinsLeft != 0)
            return;
        (HasEntered, LevelDataCount, CurrentLevel) = (true, LevelSchedule.Total, 1);
        (currentLeague, initialEndDate) = (Settings.endgame_number, NextEnd);
        LevelSchedule.StopAtEnd();
        LeagueMissions.Begin();
        Cruise.Clear();
    }

    /// <summary>The season ends together with its contest, however wrong the clock of this computer is.</summary>
    public static void UpdateEndDate(TimeSpan left)
    {
        if (IsStarted)
            initialEndDate = Now + left;
    }

    /// <summary>The player leaves the league, and waits for new levels. All else stays, should his season turn out to go on.</summary>
    public static void StopMasterLeague()
    {
        HasEntered = false;
        Manager.ForgetColors();
        LevelSchedule.WaitForLevels();
    }

    /// <summary>A level was won; in the league it counts there.</summary>
    public static void LevelFinished()
    {
        if (IsStarted)
            CurrentLevel++;
    }

    /// <summary>
    /// Makes an ordinary level the next one, for testers. Beyond the last one the league is over already, so that those levels can be seen.
    /// </summary>
    public static void SpecialSetLevel(int gameLevel)
    {
        LevelSchedule.GoTo(gameLevel);
        LevelDataCount = gameLevel > LevelSchedule.Total + 1 ? LevelSchedule.Total : 0;
        if (LevelDataCount > 0)
            initialEndDate = Now;
    }

    /// <summary>Leads testers to so many wins before the league.</summary>
    public static void ResetEndGame(int winsLeft = 1)
    {
        if (IsStarted)
        {
            StopMasterLeague();
            initialEndDate = Now;
        }
        SpecialSetLevel(LevelSchedule.Total + 1 - winsLeft);
    }

    /// <summary>How many seasons there were before the player's, or before the one that would be his now.</summary>
    static int Season => Math.Max(0, (int)Math.Round(((IsStarted ? initialEndDate : NextEnd) - firstEnd).TotalDays / SeasonDays));

    /// <summary>The end of the season that runs now.</summary>
    static DateTime NextEnd => firstEnd.AddDays((Math.Floor((Now - firstEnd).TotalDays / SeasonDays) + 1) * SeasonDays);
}
