using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>For some time every level begins with more seconds on its clock, also after a restart. Another gift makes that time longer.</summary>
public static class ExtraSeconds
{
    const string Active = "ExtraSeconds_Active", Start = "ExtraSeconds_StartDate", Minutes = "ExtraSeconds_Duration";

    static Preferences Stored => World.Current.Preferences;
    static DateTime Now => World.Current.Clock.UtcNow;

    /// <summary>How much longer it lasts. A clock that was turned back makes it no longer than it was given for.</summary>
    public static TimeSpan Left
    {
        get
        {
            if (!Stored.GetFlag(Active))
                return TimeSpan.Zero;
            var length = TimeSpan.FromMinutes(Stored.GetInt(Minutes, 30));
            var left = Stored.GetMoment(Start, Now) + length - Now;
            return left > length ? length : left > TimeSpan.Zero ? left : TimeSpan.Zero;
        }
    }

    public static bool IsOn => Left > TimeSpan.Zero;

    /// <summary>The player has seen that it is on.</summary>
    public static bool IsSeen { get => Stored.GetFlag("TimerShown"); set => Stored.SetFlag("TimerShown", value); }

    /// <summary>What a level gets on its clock. It's less where won levels can earn more time as well.</summary>
    public static int PerLevel => WinReward.Time.IsOffered ? 10 : Stored.GetInt("ExtraSeconds_Seconds", 15);

    public static void Add(int minutes)
    {
        var end = Now + Left + TimeSpan.FromMinutes(minutes);
        if (!IsOn)
            IsSeen = false;
        // Its length is stored in whole minutes, so the rest lies in its start.
        var length = (int)Math.Ceiling((end - Now).TotalMinutes);
        Stored.SetFlag(Active, true);
        Stored.SetInt(Minutes, length);
        Stored.SetInt("ExtraSeconds_Seconds", 15);
        Stored.SetMoment(Start, end - TimeSpan.FromMinutes(length));
    }

    /// <summary>Reports read whether it runs.</summary>
    public static void Settle()
    {
        if (Stored.GetFlag(Active) && !IsOn)
            Stored.SetFlag(Active, false);
    }
}
