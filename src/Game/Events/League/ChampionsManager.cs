using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Events;

/// <summary>
/// The champions league, which the player can enter after winning all ordinary levels. A season lasts two weeks and has levels, missions
/// and a cruise of its own. After it, the player goes on outside the league until there are new ordinary levels.
/// </summary>
public static partial class ChampionsManager
{
    const int SeasonDays = 14;

    /// <summary>The end of the first season, in the league's time.</summary>
    static readonly DateTime firstEnd = new(2024, 10, 7, 10, 0, 0);

    /// <summary>
    /// Wins until the league opens. Null if the player is in the league or waits for new ordinary levels, or if the league is switched off.
    /// </summary>
    public static int? WinsLeft =>
        !IsActive || IsStarted || LevelSchedule.IsWaiting || !HasNewLevels ? null : Math.Max(0, LevelSchedule.Left);

    /// <summary>Whether there are more ordinary levels than when the player last entered the league.</summary>
    public static bool HasNewLevels => LevelSchedule.Total > LevelDataCount;

    /// <summary>Whether the player is in the league, and the season has ended.</summary>
    public static bool timesUp => IsStarted && IsOver;

    /// <summary>The season's city, as a number of <see cref="CruiseEventSkinType"/>.</summary>
    public static int City => Assets.CruiseCities.cruiseEventSkinTypes is { Count: > 0 } cities ? (int)cities[Season % cities.Count] : 0;

    public static TimeSpan Left => initialEndDate - Now;

    /// <summary>
    /// Whether the player's last season has ended. If its end is further away than a season lasts, the clock was wrong, and the season
    /// counts as ended too.
    /// </summary>
    static bool IsOver => Left <= TimeSpan.Zero || Left.TotalDays > SeasonDays;

    /// <summary>
    /// Lets the player leave a league that was switched off. Outside the league, the player stops waiting as soon as there are new levels.
    /// </summary>
    public static void Settle()
    {
        if (!IsActive && HasEntered)
        {
            StopMasterLeague();
            LevelDataCount = 0;
        }
        // If the player left the league because the clock was wrong, the season is still running, and the player returns to it.
        if (IsActive && LevelDataCount > 0 && !HasEntered && !IsOver)
            (HasEntered, LevelSchedule.IsWaiting) = (true, false);
        if (!IsStarted)
        {
            if (LevelDataCount > 0 && HasNewLevels)
                LevelSchedule.IsWaiting = false;
            return;
        }
        currentLeague = Settings.endgame_number;
        // If the stored date can't be read, the property returns a calculated one. Storing that date keeps it from moving on.
        initialEndDate = initialEndDate;
    }

    /// <summary>Lets the player enter the league, if it's open.</summary>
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

    /// <summary>Lets the season end together with its contest, even if the clock of this computer is wrong.</summary>
    public static void UpdateEndDate(TimeSpan left)
    {
        if (IsStarted)
            initialEndDate = Now + left;
    }

    /// <summary>
    /// Lets the player leave the league and wait for new levels. The season's progress is kept: if the clock was wrong, the season goes on.
    /// </summary>
    public static void StopMasterLeague()
    {
        HasEntered = false;
        Manager.ForgetColors();
        LevelSchedule.WaitForLevels();
    }

    /// <summary>Moves on to the next level of the league after a win, if the player is in it.</summary>
    public static void LevelFinished()
    {
        if (IsStarted)
            CurrentLevel++;
    }

    /// <summary>
    /// Makes an ordinary level the next one, for testers. If its number is higher than the one at which the league opens, the league counts
    /// as over, so that testers see the levels that come after the league.
    /// </summary>
    public static void SpecialSetLevel(int gameLevel)
    {
        LevelSchedule.GoTo(gameLevel);
        LevelDataCount = gameLevel > LevelSchedule.Total + 1 ? LevelSchedule.Total : 0;
        if (LevelDataCount > 0)
            initialEndDate = Now;
    }

    /// <summary>Takes testers to a point at which they need this many wins to enter the league.</summary>
    public static void ResetEndGame(int winsLeft = 1)
    {
        if (IsStarted)
        {
            StopMasterLeague();
            initialEndDate = Now;
        }
        SpecialSetLevel(LevelSchedule.Total + 1 - winsLeft);
    }

    /// <summary>How many seasons came before the player's. Outside the league, how many came before the current one.</summary>
    static int Season => Math.Max(0, (int)Math.Round(((IsStarted ? initialEndDate : NextEnd) - firstEnd).TotalDays / SeasonDays));

    /// <summary>The end of the season that runs now.</summary>
    static DateTime NextEnd => firstEnd.AddDays((Math.Floor((Now - firstEnd).TotalDays / SeasonDays) + 1) * SeasonDays);
}
