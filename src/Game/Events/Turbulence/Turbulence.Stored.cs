using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Events;

partial class Turbulence
{
    const int Morning = 8;

    static Preferences Stored => World.Current.Preferences;
    static DateTime Now => World.Current.Clock.Now;
    static DateTime Tomorrow => Now.Date.AddDays(1).AddHours(Morning);
    static DateTime LatestWaitingEnd => World.Current.Clock.UtcNow.AddMinutes(Settings.failWaitingTime);

    static TurbulenceData Settings => RemoteConfig.GetInstance().GetRecord<TurbulenceData>("TurbulanceData", it => it.MakesSense);

    /// <summary>For each step, how many of a hundred fall out at least, and at most one less than the second number.</summary>
    static IReadOnlyList<(int Min, int Max)> Percents => Settings.Percents!;

    static bool IsActive => RemoteManager.instance!.TurbulenceChallange();

    static bool IsRunning
    {
        get => Stored.GetFlag("TrbStarting");
        set => Stored.SetFlag("TrbStarting", value);
    }

    /// <summary>Levels won so far.</summary>
    public static int Step
    {
        get => Math.Clamp(Stored.GetInt("turbulenceLevel"), 0, Road);
        private set => Stored.SetInt("turbulenceLevel", value);
    }

    /// <summary>Won levels for which it's decided who has fallen out.</summary>
    static int Seen
    {
        get => Math.Clamp(Stored.GetInt("turbulanceLevelOld"), 0, Road);
        set => Stored.SetInt("turbulanceLevelOld", value);
    }

    /// <summary>The player has lost a level of this race. Once it's over, the fall is still to be seen.</summary>
    static bool HasFailed
    {
        get => Stored.GetFlag("turbulenceFail");
        set => Stored.SetFlag("turbulenceFail", value);
    }

    /// <summary>The loss is booked until the next visit to the menu; until then nothing more can be lost.</summary>
    static bool HasGivenUp
    {
        get => Stored.GetFlag("TrbResetInGame");
        set => Stored.SetFlag("TrbResetInGame", value);
    }

    static bool IsWaiting
    {
        get => Stored.GetFlag("turbulanceWaiting");
        set => Stored.SetFlag("turbulanceWaiting", value);
    }

    /// <summary>A while after a fall.</summary>
    static DateTime WaitingEnd
    {
        get => Stored.GetMoment("TurbulenceWaitingTime", DateTime.MinValue);
        set => Stored.SetMoment("TurbulenceWaitingTime", value);
    }

    /// <summary>The player has had a share, and the next race comes on another day.</summary>
    static bool HasArrived
    {
        get => Stored.GetFlag("TurbulanceWiner");
        set => Stored.SetFlag("TurbulanceWiner", value);
    }

    static DateTime NextDay
    {
        get => Stored.GetDate("TurbulenceNextDay", DateTime.MinValue);
        set => Stored.SetDate("TurbulenceNextDay", value);
    }

    /// <summary>One that is missing, as after a move to another computer, is gathered anew.</summary>
    static TurbulenceField Field
    {
        get
        {
            var all = Stored.GetRecord<TurbulenceField>("TurbulenceAvatarList");
            return all.seatList.Count == Racers ? all : Field = Gather();
        }
        set
        {
            if (value.seatList.Count == 0)
                Stored.SetString("TurbulenceAvatarList", "");
            else
                Stored.SetRecord("TurbulenceAvatarList", value);
        }
    }
}
