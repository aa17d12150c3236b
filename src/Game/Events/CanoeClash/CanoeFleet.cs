using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Social;

namespace CoachHop.Game.Events;

/// <summary>Draws the five canoes of a race. Each paddles from where the player last saw it to where it is now.</summary>
sealed class CanoeFleet : Drawable
{
    /// <summary>Seconds until the canoes start to move. Meanwhile the player can see where they were.</summary>
    const double StartDelay = 0.8;

    static readonly Tone[] tones = [Tone.Green, Tone.Red, Tone.Blue, Tone.Purple, Tone.Orange];

    /// <summary>The lane of each crew, counted from the left. The first crew in the list is the player's, in the middle lane.</summary>
    static readonly int[] lanes = [2, 0, 1, 3, 4];

    readonly CanoeCrew[] crews = new CanoeCrew[CanoeCourse.LaneCount];
    readonly float[] wins = new float[CanoeCourse.LaneCount];
    double lastTime;

    public int Goal { get; set; }

    /// <summary>All crews in the race, beginning with the player's.</summary>
    public IReadOnlyList<CanoeRacer> Racers { get; set; } = [];

    /// <summary>How far the player's canoe appears on the river now, in won levels.</summary>
    public float OwnWins => wins[0];

    /// <summary>
    /// The place of a crew, judged by where its canoe appears now. 0 is the first place. Crews without a win are all last.
    /// </summary>
    public int PlaceOf(int racer)
    {
        if (wins[racer] == 0)
            return wins.Length - 1;
        var place = 0;
        for (var i = 0; i < wins.Length; i++)
            if (i != racer && IsAhead(i, racer))
                place++;
        return place;
    }

    /// <summary>
    /// How near any canoe has come to the finish while the player watched: 0 at the start, 1 or more at the finish. The higher this is, the
    /// longer the spectators cheer.
    /// </summary>
    public float Thrill { get; private set; }

    /// <summary>Seconds from <see cref="Go"/> until all canoes are at rest.</summary>
    public double Duration { get; private set; }

    /// <summary>Whether it rains on the player's canoe, because the race is lost.</summary>
    public bool IsSad { get; set; }

    public static Tone ToneOf(int racer) => tones[racer];
    public static int LaneOf(int racer) => lanes[racer];
    public static Portrait PortraitOf(CanoeRacer racer) => racer.isPlayer ? UserProfileManager.Portrait : Portrait.Of(racer.playerAvatarId);

    public override void Draw(Painter painter)
    {
        var course = CanoeCourse.Of(World, Goal);
        var time = (float)World.Clock.Time;
        for (var i = 0; i < crews.Length; i++)
            crews[i].DrawWake(painter, course.LaneX(lanes[i]), MiddleOf(i, course), course.CanoeScale, time);
        for (var i = 0; i < crews.Length; i++)
            crews[i].Draw(painter, course.LaneX(lanes[i]), MiddleOf(i, course), course.CanoeScale, time);
        if (IsSad)
            DrawRain(painter, course.LaneX(lanes[0]), MiddleOf(0, course), course.CanoeScale, time);
        if (wins[0] > Goal)
            return;
        // Leaves out the tag "You" if the player has lost without a single win. The text about the lost race would cover half of the tag,
        // and the rain already shows whose canoe it is.
        if (IsSad && wins[0] == 0)
            return;
        var bob = MathF.Sin(time * 3) * 8;
        painter.Draw(Canoes.YouLabel, course.LaneX(lanes[0]),
            MiddleOf(0, course) + (Canoes.HalfLength - 12) * course.CanoeScale + bob, course.CanoeScale);
    }

    /// <summary>Makes the canoes paddle on to the positions that match the current wins of their crews.</summary>
    public void Go()
    {
        var most = Racers.Index().Max(it => TargetWins(it.Item) - wins[it.Index]);
        Duration = 0;
        if (most <= 0)
            return;
        Duration = StartDelay + 1.2 + Math.Min(3.6, most * 0.5);
        foreach (var (i, racer) in Racers.Index())
        {
            var target = TargetWins(racer);
            if (target > wins[i])
                Paddle(i, target, share: racer.HasArrived ? 0.72 + 0.09 * racer.rank : 1);
        }
    }

    protected override void OnCreate()
    {
        foreach (var (i, racer) in Racers.Index())
        {
            crews[i] = new(tones[i], PortraitOf(racer).Look, Look.Of(racer.playerAvatarId + 5 + i), i);
            wins[i] = racer.lastLevel >= Goal ? Goal + 1 : racer.lastLevel;
            crews[i].Cheers = racer.lastLevel >= Goal;
        }
    }

    protected override void OnFrame()
    {
        var now = World.Clock.Time;
        if (crews[0].HasDipped((float)lastTime, (float)now))
            SoundManager.instance?.Paddle();
        lastTime = now;
    }

    /// <summary>
    /// Whether one crew is ahead of another. With the same number of wins, the one with the lower index is ahead, so the player is ahead of
    /// every rival. Crews that have arrived keep their places.
    /// </summary>
    bool IsAhead(int one, int other)
    {
        if (wins[one] > Goal && wins[other] > Goal)
            return Racers[one].rank < Racers[other].rank;
        return wins[one] == wins[other] ? one < other : wins[one] > wins[other];
    }

    float TargetWins(CanoeRacer racer) => racer.playerLevel >= Goal ? Goal + 1 : racer.playerLevel;

    float MiddleOf(int racer, in CanoeCourse course) => course.BowAt(wins[racer]) + Canoes.HalfLength * course.CanoeScale;

    static void DrawRain(Painter painter, float x, float y, float size, float time)
    {
        for (var i = 0; i < 9; i++)
        {
            var fall = (time * 1.5f + i * 0.37f) % 1;
            painter.Draw(Canoes.Raindrop, x + (i * 37 % 130 - 60) * size, y + (-130 + fall * 210) * size, size, alpha: 1 - fall * fall);
        }
        painter.Draw(Canoes.Cloud, x + MathF.Sin(time) * 8, y - 160 * size, size);
    }

    /// <param name="share">
    /// The part of the whole animation for which this canoe moves, from 0 to 1. Canoes that finished earlier need less.
    /// </param>
    void Paddle(int i, float to, double share)
    {
        var from = wins[i];
        var crew = crews[i];
        var seconds = (Duration - StartDelay) * share;
        crew.Cheers = false;
        Tween.Value(0, 1, seconds, Advance, this).Ease(Ease.Linear).Delay(StartDelay).OnEnd(Rest);

        void Advance(float part)
        {
            wins[i] = from + (to - from) * Ease.InOutSine(part);
            crew.Power = Math.Min(1, Math.Min(part, 1 - part) * 6);
            Thrill = Math.Max(Thrill, wins[i] / Goal);
        }

        void Rest()
        {
            crew.Power = 0;
            if (to <= Goal)
                return;
            crew.Cheers = true;
            Arrived?.Invoke(i);
        }
    }

    /// <summary>Called with the index of a crew when its canoe has come to rest beyond the finish.</summary>
    public Action<int>? Arrived { get; set; }
}
