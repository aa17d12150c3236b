using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Events;

partial class CanoeClash
{
    static Preferences Stored => World.Current.Preferences;
    static RemoteConfig Remote => RemoteConfig.GetInstance();
    static DateTime Now => World.Current.Clock.UtcNow;

    static CanoeClashSettings Settings => Remote.GetRecord<CanoeClashSettings>("CanoeClashSettings", it => it.IsValid);

    /// <summary>
    /// When the current run of the canoe clash event began and when it ends. Null if the event isn't running. After the end, the dates
    /// remain until <see cref="Settle"/> deletes them.
    /// </summary>
    static EventWindow? Window
    {
        get
        {
            if (!Stored.GetFlag("CanoeClashActive"))
                return null;
            // Dates that can't be read count as long past, so that the event run ends.
            var start = Stored.GetMoment("CanoeClashStartDate", DateTime.UnixEpoch);
            var end = Stored.GetMoment("CanoeClashEndDate", DateTime.UnixEpoch);
            return new(start, end);
        }
        set
        {
            Stored.SetFlag("CanoeClashActive", value != null);
            if (value is not { } window)
                return;
            Stored.SetMoment("CanoeClashStartDate", window.Start);
            Stored.SetMoment("CanoeClashEndDate", window.End);
        }
    }

    /// <summary>The current round of the canoe clash event. 0 is the first round, and 1 the round that begins on the last day.</summary>
    static int Round
    {
        get => Stored.GetInt("CanoeClashDay");
        set => Stored.SetInt("CanoeClashDay", value);
    }

    /// <summary>
    /// The stage of the canoe clash event that the player is in or can join next. 0 is the first stage. <see cref="StageCount"/> means that
    /// all are won.
    /// </summary>
    public static int Stage
    {
        get => Math.Clamp(Stored.GetInt("CanoeClashStageLevel"), 0, StageCount);
        private set => Stored.SetInt("CanoeClashStageLevel", value);
    }

    /// <summary>Whether the player gets unlimited lives for some time on joining the next canoe race.</summary>
    public static bool HasGift
    {
        get => Stored.GetFlag("CanoeClashStageReward");
        private set => Stored.SetFlag("CanoeClashStageReward", value);
    }

    /// <summary>Visits to the menu, counted to decide when to invite the player to a canoe race again.</summary>
    static int Visits
    {
        get => Stored.GetInt("CanoeEventJoinPanelShowed");
        set => Stored.SetInt("CanoeEventJoinPanelShowed", value);
    }

    /// <summary>
    /// The player's place in the last canoe race that ended. 0 is the first place. <see cref="NoPlace"/> means that the player won no
    /// chest.
    /// </summary>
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
    /// The canoe race that the player has joined, or null. It remains until the player has claimed the chest or left the lost race. Every
    /// access reads the race again, so use <see cref="Change"/> to change it.
    /// </summary>
    static JoinedRace? CurrentRace
    {
        get
        {
            if (!IsJoined || JSON.FromJson<List<CanoeRacer>>(Stored.GetString("CanoeClashRacers")) is not { Count: > 0 } crews)
                return null;
            return new(Stored.GetMoment("CanoeClashJoinDate", DateTime.UnixEpoch), RoundEnd, Goal, crews);
        }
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
        if (CurrentRace is not { } race)
            return null;
        change(race);
        CurrentRace = race;
        return race;
    }
}
