using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Events;

partial class Race
{
    static Preferences Stored => World.Current.Preferences;
    static RemoteConfig Remote => RemoteConfig.GetInstance();
    static DateTime Now => World.Current.Clock.UtcNow;
    static DateTime Today => World.Current.Clock.Now.Date;

    static bool IsRunning
    {
        get => Stored.GetFlag("RaceActive");
        set => Stored.SetFlag("RaceActive", value);
    }

    /// <summary>Whether the player has joined a race and not yet taken its result.</summary>
    static bool IsJoined
    {
        get => Stored.GetFlag("RaceBasladi");
        set => Stored.SetFlag("RaceBasladi", value);
    }

    static DateTime Start
    {
        get => Stored.GetMoment("RaceStarttime", DateTime.MinValue);
        set => Stored.SetMoment("RaceStarttime", value);
    }

    /// <summary>When the race's time runs out. If the race is over, the moment at which it ended.</summary>
    static DateTime End
    {
        get => Stored.GetMoment("raceTime", DateTime.MinValue);
        set => Stored.SetMoment("raceTime", value);
    }

    static int Wins
    {
        get => Math.Clamp(Stored.GetInt("RacePlayerYou"), 0, Goal);
        set => Stored.SetInt("RacePlayerYou", value);
    }

    /// <summary>The local date on which the player joined the latest race.</summary>
    static DateTime JoinDate => Start == DateTime.MinValue ? Start : (Start + World.Current.Clock.Zone.GetUtcOffset(Start)).Date;

    /// <summary>
    /// When a rival reaches the goal of the race. Rivals win levels at regular intervals, but the first win takes two intervals.
    /// </summary>
    static DateTime ArrivalOf(int rival) => Start.AddMinutes(MinutesPerWin(rival) * (Goal + 1));

    static int MinutesPerWin(int rival)
    {
        var finish = Stored.GetMoment($"Rival_{rival - 1}", DateTime.MaxValue);
        return (int)Math.Clamp(Math.Ceiling((finish - Start).TotalMinutes / Goal), 1, 1_000_000);
    }

    static int WinsOf(int racer, DateTime moment) => racer == 0
        ? Wins
        : Math.Clamp((int)((moment - Start).TotalMinutes / MinutesPerWin(racer)) - 1, 0, Goal);

    static string SeenKey(int racer) => $"Value_{racer}";
}
