using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>How a passenger looks at this moment, except for the position.</summary>
/// <param name="Facing">The direction of the body: 0 is the front, 1 the right, 2 the back and 3 the left.</param>
/// <param name="Gaze">The direction of the head, with the same numbers as for the body.</param>
/// <param name="Hop">How high the passenger hops on the spot, in picture units.</param>
public readonly record struct Appearance(int Facing, int Gaze, Pose Pose, Mood Mood, float Hop);

// What a passenger feels, and how they pass the time while they wait. The passengers do this at different moments.
partial class Customer
{
    /// <summary>Seconds after which the first passenger of a line gets cross because there is no way to a seat.</summary>
    const double PatienceSeconds = 8;

    /// <summary>Seconds for which a sitting passenger keeps their head turned.</summary>
    const float TurnedSeconds = 2.2f;

    const float BlinkSeconds = 0.12f;

    double impatienceStart, rejoicesAt = double.PositiveInfinity;
    (Mood Mood, double Until) felt;

    public Appearance Appearance { get; private set; }

    /// <summary>A fixed number from 0 to 1, which differs between passengers.</summary>
    float Variation => Number * 0.618f % 1;

    /// <summary>Makes the passenger show a feeling for some seconds.</summary>
    internal void Feel(Mood mood, double seconds) => felt = (mood, World.Clock.Time + seconds);

    /// <summary>
    /// Restarts the time after which the first passenger in line gets cross. Called while the level is paused, since nobody can go to a
    /// seat then.
    /// </summary>
    internal void CalmDown() => impatienceStart = World.Clock.Time;

    /// <summary>Makes a sitting passenger cheer from this time on, because the vehicle is full.</summary>
    internal void Rejoice(double at) => rejoicesAt = at;

    internal void UpdateAppearance(LevelMood level, double now)
    {
        if (locked || !HasLanded)
            Appearance = new(Facing, Facing, Pose, jumped && !HasLanded ? Mood.Surprise : Mood.Calm, 0);
        else
            Appearance = Seat != null ? SittingAppearance(level, now) : StandingAppearance(level, now);
    }

    Appearance SittingAppearance(LevelMood level, double now)
    {
        if (now >= rejoicesAt)
            return new(Facing, 2, Pose.SitCheer, Mood.Joy, 10 * MathF.Abs(MathF.Sin((float)(now - rejoicesAt) * 7)));
        if (now < felt.Until)
            return new(Facing, Facing == 0 ? SidewaysFacing(0) : Facing, Pose, felt.Mood, 0);
        if (level == LevelMood.Asleep)
            return new(Facing, Facing, Pose, Mood.Asleep, 0);
        if (level == LevelMood.Lost)
            return new(Facing, Facing == 0 ? SidewaysFacing(0) : 2, Pose, Mood.Worry, 0);
        // A sitting passenger looks around every 4 to 9 seconds.
        var (turn, since) = Beat(now, 4 + 5 * Variation);
        var gaze = since > TurnedSeconds ? Facing
            : Facing is 0 or 2 ? SidewaysFacing(turn)
            : 2;
        return new(Facing, gaze, Pose, RestingMood(now), 0);
    }

    Appearance StandingAppearance(LevelMood level, double now)
    {
        var time = (float)now;
        if (now < felt.Until)
            return new(Facing, Facing, Pose, felt.Mood, 0);
        switch (level)
        {
            case LevelMood.Asleep:
                return new(Facing, Facing, Pose, Mood.Asleep, 0);
            case LevelMood.Lost:
                return new(Facing, 2, Pose, Mood.Worry, 0);
            case LevelMood.Hurry:
                return new(Facing, Facing, Pose, Mood.Worry, 14 * MathF.Abs(MathF.Sin(time * 9 + Number)));
        }
        if (IsNext && now - impatienceStart > PatienceSeconds)
            return new(Facing, Facing, Pose, Mood.Cross, 3 * MathF.Abs(MathF.Sin(time * 8)));
        var (turn, since) = Beat(now, 6 + 5 * Variation);
        return (since, (turn + Number) % 4) switch
        {
            ( < 1.1f, 0) => new(SidewaysFacing(turn), SidewaysFacing(turn), Pose, RestingMood(now), 0),
            ( < 0.9f, 2) => new(Facing, Facing, Pose.Cheer, Mood.Joy, 22 * MathF.Abs(MathF.Sin(since / 0.9f * MathF.Tau))),
            ( < 1.2f, 3) => new(Facing, Facing, Pose.Cheer, Mood.Asleep, 0),
            ( < 1.6f, _) => new(Facing, SidewaysFacing(turn), Pose, RestingMood(now), 0),
            _ => new(Facing, Facing, Pose, RestingMood(now), 0),
        };
    }

    /// <summary>Alternates between the directions 1, which is right, and 3, which is left.</summary>
    int SidewaysFacing(int turn) => (Number + turn) % 2 == 0 ? 1 : 3;

    Mood RestingMood(double now) => Beat(now + 1, 3 + 3 * Variation).Since < BlinkSeconds ? Mood.Blink : Mood.Calm;

    /// <summary>
    /// Divides the time into periods of the given seconds, which begin at different moments for each passenger. Returns the number of the
    /// current period, and the seconds since it began.
    /// </summary>
    (int Turn, float Since) Beat(double now, float every)
    {
        var all = now + Number * 17.9;
        var turn = (int)(all / every);
        return (turn, (float)(all - turn * every));
    }
}
