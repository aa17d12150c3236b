using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>How somebody stands or sits at this moment, apart from his place.</summary>
/// <param name="Facing">Of the body.</param>
/// <param name="Gaze">Of the head.</param>
/// <param name="Hop">How high he hops on the spot, in picture units.</param>
public readonly record struct Bearing(int Facing, int Gaze, Pose Pose, Mood Mood, float Hop);

/// <summary>What a passenger feels, and what he does with himself while he waits. Everybody does it at his own times.</summary>
partial class Customer
{
    /// <summary>Somebody at the head of a line grows cross when he has had no way for so long.</summary>
    const double Patience = 8;

    /// <summary>How long somebody keeps his head turned, and how long his eyes are shut.</summary>
    const float Turned = 2.2f, Blink = 0.12f;

    double headSince, rejoicesAt = double.PositiveInfinity;
    (Mood Mood, double Until) felt;

    public Bearing Bearing { get; private set; }

    /// <summary>A different, lasting part of 1 for everybody.</summary>
    float Own => Number * 0.618f % 1;

    /// <summary>Shows a feeling for a while.</summary>
    internal void Feel(Mood mood, double seconds) => felt = (mood, World.Clock.Time + seconds);

    /// <summary>His patience begins anew, for nobody can go anywhere while the level is held.</summary>
    internal void CalmDown() => headSince = World.Clock.Time;

    /// <summary>Everybody has a seat: from this moment on he waves.</summary>
    internal void Rejoice(double at) => rejoicesAt = at;

    /// <summary>Chooses how he looks in this frame.</summary>
    internal void Behave(LevelMood level, double now)
    {
        if (locked || !HasLanded)
            Bearing = new(Facing, Facing, Pose, jumped && !HasLanded ? Mood.Surprise : Mood.Calm, 0);
        else
            Bearing = Seat != null ? Sit(level, now) : Stand(level, now);
    }

    Bearing Sit(LevelMood level, double now)
    {
        if (now >= rejoicesAt)
            return new(Facing, 2, Pose.SitCheer, Mood.Joy, 10 * MathF.Abs(MathF.Sin((float)(now - rejoicesAt) * 7)));
        if (now < felt.Until)
            return new(Facing, Facing == 0 ? Aside(0) : Facing, Pose, felt.Mood, 0);
        if (level == LevelMood.Asleep)
            return new(Facing, Facing, Pose, Mood.Asleep, 0);
        if (level == LevelMood.Lost)
            return new(Facing, Facing == 0 ? Aside(0) : 2, Pose, Mood.Worry, 0);
        // Every 4 to 9 seconds.
        var (turn, since) = Beat(now, 4 + 5 * Own);
        var gaze = since > Turned ? Facing : Facing is 0 or 2 ? Aside(turn) : 2;
        return new(Facing, gaze, Pose, Eyes(now), 0);
    }

    Bearing Stand(LevelMood level, double now)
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
        if (IsNext && now - headSince > Patience)
            return new(Facing, Facing, Pose, Mood.Cross, 3 * MathF.Abs(MathF.Sin(time * 8)));
        var (turn, since) = Beat(now, 6 + 5 * Own);
        return (since, (turn + Number) % 4) switch
        {
            ( < 1.1f, 0) => new(Aside(turn), Aside(turn), Pose, Eyes(now), 0),
            ( < 0.9f, 2) => new(Facing, Facing, Pose.Cheer, Mood.Joy, 22 * MathF.Abs(MathF.Sin(since / 0.9f * MathF.Tau))),
            ( < 1.2f, 3) => new(Facing, Facing, Pose.Cheer, Mood.Asleep, 0),
            ( < 1.6f, _) => new(Facing, Aside(turn), Pose, Eyes(now), 0),
            _ => new(Facing, Facing, Pose, Eyes(now), 0),
        };
    }

    /// <summary>To the right or to the left, with a change now and then.</summary>
    int Aside(int turn) => (Number + turn) % 2 == 0 ? 1 : 3;

    Mood Eyes(double now) => Beat(now + 1, 3 + 3 * Own).Since < Blink ? Mood.Blink : Mood.Calm;

    /// <summary>What comes again after so many seconds: how often it has come, and for how long it has been there.</summary>
    (int Turn, float Since) Beat(double now, float every)
    {
        var all = now + Number * 17.9;
        var turn = (int)(all / every);
        return (turn, (float)(all - turn * every));
    }
}
