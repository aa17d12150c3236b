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

    static TurbulenceData Settings => RemoteConfig.GetInstance().GetRecord<TurbulenceData>("TurbulanceData", it => it.IsValid);

    /// <summary>
    /// Limits for the percentage of people who drop out of the race after each win of the player. The percentage is at least `Min` and less
    /// than `Max`, unless both are equal.
    /// </summary>
    static IReadOnlyList<(int Min, int Max)> Percents => Settings.Percents!;

    static bool IsActive => RemoteManager.instance!.TurbulenceChallange();

    static bool IsRunning
    {
        get => Stored.GetFlag("TrbStarting");
        set => Stored.SetFlag("TrbStarting", value);
    }

    /// <summary>Levels won in the current race.</summary>
    public static int Wins
    {
        get => Math.Clamp(Stored.GetInt("turbulenceLevel"), 0, Goal);
        private set => Stored.SetInt("turbulenceLevel", value);
    }

    /// <summary>Wins of the player for which the game has already chosen who drops out of the race.</summary>
    static int SeenWins
    {
        get => Math.Clamp(Stored.GetInt("turbulanceLevelOld"), 0, Goal);
        set => Stored.SetInt("turbulanceLevelOld", value);
    }

    /// <summary>
    /// Whether the player has lost a level during this race and hasn't gone on with it. This stays true after the race has ended, until the
    /// player is shown dropping out.
    /// </summary>
    static bool HasFailed
    {
        get => Stored.GetFlag("turbulenceFail");
        set => Stored.SetFlag("turbulenceFail", value);
    }

    /// <summary>
    /// Whether the player has given up a level during this race since the last visit to the menu. The race is then lost, even if the player
    /// goes on with a later level after losing it.
    /// </summary>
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

    /// <summary>When the player can join another race after a lost one, in UTC.</summary>
    static DateTime WaitingEnd
    {
        get => Stored.GetMoment("TurbulenceWaitingTime", DateTime.MinValue);
        set => Stored.SetMoment("TurbulenceWaitingTime", value);
    }

    /// <summary>Whether the player has claimed a prize and has to wait until the next day for another race.</summary>
    static bool HasClaimed
    {
        get => Stored.GetFlag("TurbulanceWiner");
        set => Stored.SetFlag("TurbulanceWiner", value);
    }

    static DateTime NextDay
    {
        get => Stored.GetDate("TurbulenceNextDay", DateTime.MinValue);
        set => Stored.SetDate("TurbulenceNextDay", value);
    }

    /// <summary>Everybody in the current race. If the stored list is missing or can't be read, other people are chosen at random.</summary>
    static TurbulenceField Field
    {
        get
        {
            var stored = Stored.GetRecord<TurbulenceField>("TurbulenceAvatarList");
            if (stored.seatList.Count == RacerCount)
                return stored;
            var others = Gather();
            Field = others;
            return others;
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
