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

    /// <summary>The window that runs, or has ended without the player having been here since.</summary>
    static EventWindow? Window
    {
        // What can't be read lies in the past, so that nothing waits for it.
        get => Stored.GetFlag("CanoeClashActive")
            ? new(Stored.GetMoment("CanoeClashStartDate", DateTime.UnixEpoch), Stored.GetMoment("CanoeClashEndDate", DateTime.UnixEpoch)) : null;
        set
        {
            Stored.SetFlag("CanoeClashActive", value != null);
            if (value is not { } window)
                return;
            Stored.SetMoment("CanoeClashStartDate", window.Start);
            Stored.SetMoment("CanoeClashEndDate", window.End);
        }
    }

    /// <summary>Each window has two: 0 until its last day, and 1 on that day.</summary>
    static int Round
    {
        get => Stored.GetInt("CanoeClashDay");
        set => Stored.SetInt("CanoeClashDay", value);
    }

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

    /// <summary>Visits to the menu since the last invitation.</summary>
    static int Visits
    {
        get => Stored.GetInt("CanoeEventJoinPanelShowed");
        set => Stored.SetInt("CanoeEventJoinPanelShowed", value);
    }

    /// <summary>The place of the latest race that has ended.</summary>
    static int LastPlace
    {
        get => Stored.GetInt("CanoeClashLastPlace", NoPlace);
        set => Stored.SetInt("CanoeClashLastPlace", value);
    }

    static bool IsJoined
    {
        get => Stored.GetFlag("CanoeClashJoined");
        set => Stored.SetFlag("CanoeClashJoined", value);
    }

    /// <summary>The race whose result the player hasn't taken yet. It is read anew each time: <see cref="Change"/> keeps what is changed.</summary>
    static JoinedRace? Joined
    {
        get => IsJoined && JSON.FromJson<List<CanoeRacer>>(Stored.GetString("CanoeClashRacers")) is { Count: > 0 } crews
            ? new(Stored.GetMoment("CanoeClashJoinDate", DateTime.UnixEpoch), RoundEnd, Goal, crews) : null;
        set
        {
            IsJoined = value != null;
            Stored.SetFlag("CanoeClashPlayerFinished", value is { You.HasArrived: true });
            if (value == null)
            {
                Stored.Delete("CanoeClashRacers");
                CanoeFiles.Delete();
                return;
            }
            Stored.SetMoment("CanoeClashJoinDate", value.Start);
            var text = RecordJson.WriteChanged(value.Crews);
            if (text == Stored.GetString("CanoeClashRacers"))
                return;
            Stored.SetString("CanoeClashRacers", text);
            CanoeFiles.Save(value, Stage, Round, isOver: Now >= RoundEnd);
        }
    }

    static JoinedRace? Change(Action<JoinedRace> change)
    {
        if (Joined is not { } race)
            return null;
        change(race);
        return Joined = race;
    }
}
