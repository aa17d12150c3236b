using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Events;

partial class CanoeClash
{
    static Preferences Stored => World.Current.Preferences;
    static RemoteConfig Remote => RemoteConfig.GetInstance();
    static DateTime Now => World.Current.Clock.UtcNow;

    static CanoeClashSettings Settings => Remote.GetRecord<CanoeClashSettings>("CanoeClashSettings", it => it.MakesSense);

    /// <summary>The stage that is raced or comes next, from 0. It is <see cref="Stages"/> when all are won.</summary>
    public static int Stage
    {
        get => Math.Clamp(Stored.GetInt("CanoeClashStageLevel"), 0, Stages);
        private set => Stored.SetInt("CanoeClashStageLevel", value);
    }

    /// <summary>The next race begins with unlimited lives.</summary>
    public static bool HasGift
    {
        get => Stored.GetFlag("CanoeClashStageReward");
        private set => Stored.SetFlag("CanoeClashStageReward", value);
    }

    /// <summary>A window was found open whose end hasn't been noticed yet.</summary>
    static bool IsOpen
    {
        get => Stored.GetFlag("CanoeClashActive");
        set => Stored.SetFlag("CanoeClashActive", value);
    }

    static EventWindow Window
    {
        // What can't be read lies in the past, so that nothing waits for it.
        get => new(Stored.GetMoment("CanoeClashStartDate", DateTime.UnixEpoch), Stored.GetMoment("CanoeClashEndDate", DateTime.UnixEpoch));
        set
        {
            Stored.SetMoment("CanoeClashStartDate", value.Start);
            Stored.SetMoment("CanoeClashEndDate", value.End);
        }
    }

    /// <summary>The last day of the window has begun, and with it a second round.</summary>
    static bool IsLastDay
    {
        get => Stored.GetFlag("CanoeClashDay");
        set => Stored.SetFlag("CanoeClashDay", value);
    }

    /// <summary>A race was joined whose result the player hasn't taken yet.</summary>
    static bool IsJoined
    {
        get => Stored.GetFlag("CanoeClashJoined");
        set => Stored.SetFlag("CanoeClashJoined", value);
    }

    static DateTime Joined
    {
        get => Stored.GetMoment("CanoeClashJoinDate", DateTime.UnixEpoch);
        set => Stored.SetMoment("CanoeClashJoinDate", value);
    }

    static bool HasFinished
    {
        get => Stored.GetFlag("CanoeClashPlayerFinished");
        set => Stored.SetFlag("CanoeClashPlayerFinished", value);
    }

    /// <summary>Visits to the menu since the last invitation.</summary>
    static int Visits
    {
        get => Stored.GetInt("CanoeEventJoinPanelShowed");
        set => Stored.SetInt("CanoeEventJoinPanelShowed", value);
    }

    /// <summary>The place of the latest race that has ended.</summary>
    static int LastPlace
    {
        get => Stored.GetInt("CanoeClashLastPlace", Lost);
        set => Stored.SetInt("CanoeClashLastPlace", value);
    }

    /// <summary>The player and the rivals, as they stood when somebody last looked.</summary>
    static IReadOnlyList<CanoeRacer> Racers
    {
        get => JSON.FromJson<List<CanoeRacer>>(Stored.GetString("CanoeClashRacers"));
        set
        {
            var text = RecordJson.WriteChanged(value);
            if (text == Stored.GetString("CanoeClashRacers"))
                return;
            Stored.SetString("CanoeClashRacers", text);
            CanoeFiles.Save(value, new()
            {
                stageLevel = Stage, playerFinished = HasFinished, joined = IsJoined, joinDate = DateTimeHelper.WriteMoment(Joined), day = IsLastDay ? 1 : 0,
                timesUp = Left <= TimeSpan.Zero, playerRank = PlaceOf(value, value[0]), botEndCount = value.Skip(1).Count(it => it.HasArrived),
            });
        }
    }
}
