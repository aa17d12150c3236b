using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Events;

/// <summary>
/// The Champions League, which the player can enter after winning all ordinary levels. A season lasts two weeks and has its own levels,
/// missions and contest, the cruise. After the season, the player goes on outside the league until there are new ordinary levels.
/// </summary>
public static partial class ChampionsManager
{
    const int SeasonDays = 14;

    /// <summary>The end of the league's first season, in the time zone UTC-4.</summary>
    static readonly DateTime firstEnd = new(2024, 10, 7, 10, 0, 0);

    /// <summary>
    /// Levels that the player still has to win before the Champions League opens. Null if the player is in the league or waits for new
    /// ordinary levels, or if the league is switched off.
    /// </summary>
    public static int? WinsLeft =>
        !IsActive || IsStarted || LevelSchedule.IsWaiting || !HasNewLevels ? null : Math.Max(0, LevelSchedule.LevelsLeft);

    /// <summary>Whether there are more ordinary levels than when the player last entered the league.</summary>
    public static bool HasNewLevels => LevelSchedule.LevelCount > LevelDataCount;

    /// <summary>Whether the player is in the league, and the season has ended.</summary>
    public static bool timesUp => IsStarted && IsOver;

    /// <summary>The city that the cruise visits in this season, as a number of <see cref="CruiseEventSkinType"/>.</summary>
    public static int City => Assets.CruiseCities.cruiseEventSkinTypes is { Count: > 0 } cities ? (int)cities[Season % cities.Count] : 0;

    public static TimeSpan TimeLeft => initialEndDate - Now;

    /// <summary>
    /// Whether the player's last season has ended. If its stored end is further away than a season lasts, the clock was wrong, and the
    /// season counts as ended, too.
    /// </summary>
    static bool IsOver => TimeLeft <= TimeSpan.Zero || TimeLeft.TotalDays > SeasonDays;

    /// <summary>
    /// Takes the player out of the league if it was switched off. Players who wait outside the league for new ordinary levels stop waiting
    /// as soon as there are any.
    /// </summary>
    public static void Settle()
    {
        if (!IsActive && HasEntered)
        {
            StopMasterLeague();
            LevelDataCount = 0;
        }
        // A wrong clock can take the player out of the league too early. If the season is still running, the player returns to it.
        if (IsActive && LevelDataCount > 0 && !HasEntered && !IsOver)
        {
            HasEntered = true;
            LevelSchedule.IsWaiting = false;
        }
        if (!IsStarted)
        {
            if (LevelDataCount > 0 && HasNewLevels)
                LevelSchedule.IsWaiting = false;
            return;
        }
        currentLeague = Settings.endgame_number;
        // If the stored end of the season can't be read, the property calculates the next possible one. This line stores it, as the season
        // would otherwise never end.
        initialEndDate = initialEndDate;
    }

    /// <summary>Takes the player into the Champions League, if it's open.</summary>
    public static void StartMasterLeague()
    {
        if (WinsLeft != 0)
            return;
        HasEntered = true;
        LevelDataCount = LevelSchedule.LevelCount;
        CurrentLevel = 1;
        currentLeague = Settings.endgame_number;
        initialEndDate = NextEnd;
        LevelSchedule.StopAtEnd();
        LeagueMissions.Begin();
        Cruise.Clear();
    }

    /// <summary>Makes the league season end together with its contest, even if the clock of this computer is wrong.</summary>
    public static void UpdateEndDate(TimeSpan left)
    {
        if (IsStarted)
            initialEndDate = Now + left;
    }

    /// <summary>
    /// Takes the player out of the league, to wait for new ordinary levels. The season's progress is kept, so that the player can return if
    /// the season seemed over only because the clock was wrong.
    /// </summary>
    public static void StopMasterLeague()
    {
        HasEntered = false;
        Manager.ForgetColors();
        LevelSchedule.UpdateIsWaiting();
    }

    /// <summary>Moves on to the next level of the league after a win. Does nothing for players outside the league.</summary>
    public static void LevelFinished()
    {
        if (IsStarted)
            CurrentLevel++;
    }

    /// <summary>
    /// For testers: makes this ordinary level the next one. If players normally reach this level only after the league, the league counts
    /// as over.
    /// </summary>
    public static void SpecialSetLevel(int gameLevel)
    {
        LevelSchedule.GoTo(gameLevel);
        LevelDataCount = gameLevel > LevelSchedule.LevelCount + 1 ? LevelSchedule.LevelCount : 0;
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
        SpecialSetLevel(LevelSchedule.LevelCount + 1 - winsLeft);
    }

    /// <summary>
    /// The number of league seasons before the player's own. For players outside the league, the number of seasons before the current one.
    /// </summary>
    static int Season => Math.Max(0, (int)Math.Round(SeasonsUntil(IsStarted ? initialEndDate : NextEnd)));

    /// <summary>When the current league season ends.</summary>
    static DateTime NextEnd => firstEnd.AddDays((Math.Floor(SeasonsUntil(Now)) + 1) * SeasonDays);

    /// <summary>Returns how many seasons there are from the end of the first one until this time.</summary>
    static double SeasonsUntil(DateTime time) => (time - firstEnd).TotalDays / SeasonDays;
}
