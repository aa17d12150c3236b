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

    /// <summary>
    /// The time of the current event run, or of the last one as long as <see cref="Settle"/> hasn't ended it. Null if there is none.
    /// </summary>
    static EventWindow? Window
    {
        // Dates that can't be read count as long past, so that the event run ends.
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

    /// <summary>The round of the event run: 0 at first, and 1 once the round of the last day has begun.</summary>
    static int Round
    {
        get => Stored.GetInt("CanoeClashDay");
        set => Stored.SetInt("CanoeClashDay", value);
    }

    /// <summary>The current or next stage, from 0. It is <see cref="Stages"/> when all are won.</summary>
    public static int Stage
    {
        get => Math.Clamp(Stored.GetInt("CanoeClashStageLevel"), 0, Stages);
        private set => Stored.SetInt("CanoeClashStageLevel", value);
    }

    /// <summary>Whether the next race begins with unlimited lives.</summary>
    public static bool HasGift
    {
        get => Stored.GetFlag("CanoeClashStageReward");
        private set => Stored.SetFlag("CanoeClashStageReward", value);
    }

    /// <summary>Visits to the menu that count towards the next invitation.</summary>
    static int Visits
    {
        get => Stored.GetInt("CanoeEventJoinPanelShowed");
        set => Stored.SetInt("CanoeEventJoinPanelShowed", value);
    }

    /// <summary>The player's place in the last race that ended, from 0, or <see cref="NoPlace"/>.</summary>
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

    /// <summary>
    /// The race that the player has joined, until its result is taken. Null if there is none. Every access reads the race again, so use
    /// <see cref="Change"/> to change it.
    /// </summary>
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
