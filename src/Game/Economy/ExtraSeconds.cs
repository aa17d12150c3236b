using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>
/// A reward: for some time, every level begins with extra seconds on its clock. Another such reward makes that time longer. The time also
/// runs while the game is closed.
/// </summary>
public static class ExtraSeconds
{
    const string ActiveKey = "ExtraSeconds_Active", StartKey = "ExtraSeconds_StartDate", MinutesKey = "ExtraSeconds_Duration";

    static Preferences Stored => World.Current.Preferences;
    static DateTime Now => World.Current.Clock.UtcNow;

    /// <summary>
    /// How much longer levels get extra seconds. Even if the computer's clock was turned back, this is at most the whole time that the
    /// player was given.
    /// </summary>
    public static TimeSpan TimeLeft
    {
        get
        {
            if (!Stored.GetFlag(ActiveKey))
                return TimeSpan.Zero;
            var length = TimeSpan.FromMinutes(Stored.GetInt(MinutesKey, 30));
            var left = Stored.GetMoment(StartKey, Now) + length - Now;
            if (left > length)
                return length;
            return left > TimeSpan.Zero ? left : TimeSpan.Zero;
        }
    }

    public static bool IsOn => TimeLeft > TimeSpan.Zero;

    /// <summary>Whether the player has seen the bar that shows how long levels still get extra seconds.</summary>
    public static bool IsBarSeen { get => Stored.GetFlag("TimerShown"); set => Stored.SetFlag("TimerShown", value); }

    /// <summary>
    /// Extra seconds for each level. There are fewer if players can also earn more time by winning, with <see cref="WinReward.ExtraTime"/>.
    /// </summary>
    public static int PerLevel => WinReward.ExtraTime.IsEnabled ? 10 : Stored.GetInt("ExtraSeconds_Seconds", 15);

    public static void Add(int minutes)
    {
        var end = Now + TimeLeft + TimeSpan.FromMinutes(minutes);
        if (!IsOn)
            IsBarSeen = false;
        // The time is stored as a start and a length in whole minutes, rounded up. The start is moved back accordingly, so that the end is
        // exact.
        var length = (int)Math.Ceiling((end - Now).TotalMinutes);
        Stored.SetFlag(ActiveKey, true);
        Stored.SetInt(MinutesKey, length);
        Stored.SetInt("ExtraSeconds_Seconds", 15);
        Stored.SetMoment(StartKey, end - TimeSpan.FromMinutes(length));
    }

    /// <summary>
    /// Switches the extra seconds off when their time is over. Otherwise they would come back if the clock was turned back.
    /// </summary>
    public static void EndIfExpired()
    {
        if (Stored.GetFlag(ActiveKey) && !IsOn)
            Stored.SetFlag(ActiveKey, false);
    }
}
