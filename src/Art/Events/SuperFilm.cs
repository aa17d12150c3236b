/*
 * Builds three looping demonstrations on a page: a bus that gets an extra column, sparks that fill
 * a rocket meter, and a clock that gains time. Each builder prepares its pictures once and hands
 * `Play` a callback, which redraws the whole frame from the time within the loop. No animation
 * state survives between frames, so each movement has to return to its start, or fade out, by
 * `LoopSeconds`. The static pictures and `Meter` supply artwork drawn around the origin, which the
 * callbacks move, scale and turn.
 */
using CoachHop.Engine;
using SkiaSharp;
using static CoachHop.Art.ShortScene;

namespace CoachHop.Art;

/// <summary>Short films with a bus, which show what the rewards for won levels do. Each film repeats every three seconds.</summary>
public static class SuperFilm
{
    const float LoopSeconds = 3, Height = 440, RoadHeight = 84, BusScale = 0.66f;

    /// <summary>
    /// `CutX`: Horizontal position at which the bus splits into two halves, measured from its middle. It's between the second and the third
    /// window from the rear.
    /// </summary>
    const float GroundY = Height / 2 - 46, CutX = -136;

    /// <summary>Shows how a vehicle splits in two and gets an extra column of cells in between.</summary>
    public static void BuildExpander(Page page)
    {
        // The two halves overlap a little. Otherwise a line would be visible where they meet.
        var back = Coaches.Part(Tone.Blue, -590, CutX + 2);
        var front = Coaches.Part(Tone.Blue, CutX, 610);
        // Width of the opening in scene units: 170 * 0.66 = 112.2, so each half moves aside by
        // 56.1.
        var gap = 170 * BusScale;
        Play(page, (painter, time) =>
        {
            // Rises to 1 with a slight overshoot, then falls back to 0 at 2.95 s, so the bus is
            // whole again just before the film restarts.
            var apart = Ease.OutBack(ProgressBetween(time, 0.4f, 0.8f)) - Ease.InOutSine(ProgressBetween(time, 2.65f, 2.95f));
            var down = Ease.OutBounce(ProgressBetween(time, 0.85f, 1.25f));
            // Once the column has landed, each half moves back 4 units to press against it. The
            // opening shrinks from 112.2 to 104.2, while the column's block is 168 * 0.66 = 110.9
            // wide and so covers both cut edges.
            var closed = ProgressBetween(time, 1.25f, 1.4f) * 4;
            // `closed` is multiplied by `apart` so that it vanishes along with the gap. Otherwise
            // the halves would end up 4 units too far inwards.
            var left = -gap / 2 * apart + closed * apart;
            var right = -left;
            var shadow = Coaches.Shadow.Bounds;
            // One shadow serves both halves: its left edge follows the rear and its right edge the
            // front, so it stretches as they separate.
            painter.Draw(Coaches.Shadow, new SKRect(shadow.Left * BusScale + left, GroundY + shadow.Top * BusScale,
                shadow.Right * BusScale + right, GroundY + shadow.Bottom * BusScale));
            painter.Draw(back, left, GroundY, BusScale);
            painter.Draw(front, right, GroundY, BusScale);
            // The last argument is the turn in degrees. Using the displacement for it makes a
            // wheel roll in the direction in which its half moves, and return to its first angle.
            painter.Draw(Coaches.Wheel, Coaches.Axles[0] * BusScale + left, GroundY - 60 * BusScale, BusScale, left);
            painter.Draw(Coaches.Wheel, Coaches.Axles[1] * BusScale + right, GroundY - 60 * BusScale, BusScale, right);
            // The column drops from 110 units above its place. Its alpha is the smaller of the
            // fade-in and `apart`, so it also fades out while the halves close, and the overshoot
            // can't push it above 1.
            if (time > 0.85f && apart > 0.02f)
                painter.Draw(column, CutX * BusScale, GroundY - (1 - down) * 110, BusScale,
                    alpha: Math.Min(ProgressBetween(time, 0.85f, 0.95f), apart));
            var pulse = MathF.Abs(MathF.Sin(time * 5)) * 8;
            var seen = ProgressBetween(time, 0.3f, 0.5f) - ProgressBetween(time, 2.5f, 2.7f);
            painter.Draw(arrow, 396 + pulse, GroundY - 130, alpha: seen);
            painter.Draw(arrow, -396 - pulse, GroundY - 130, 1, 180, seen);
        });
    }

    /// <summary>Shows how passengers who sit down fill the rocket's meter.</summary>
    public static void BuildRocket(Page page)
    {
        const float middle = -110, x = 330, y = GroundY - 170;
        var coach = Coaches.Plain(Tone.Red, "");
        var rocket = Icons.Of(Icon.Rocket, 112);
        Tone[] clothes = [Tone.Yellow, Tone.Pink, Tone.Yellow, Tone.Pink];
        var sparks = clothes.Select(Pieces.Spark).ToArray();
        // One more meter than there are passengers, because index 0 is the empty one. `full` is
        // used directly as the index.
        var meters = Enumerable.Range(0, clothes.Length + 1).Select(Meter).ToArray();
        Play(page, (painter, time) =>
        {
            DrawBus(painter, coach, middle, time);
            var full = 0;
            for (var i = 0; i < sparks.Length; i++)
            {
                // Sparks start 0.42 s apart. The last one starts at 1.51 s and is counted after
                // 2.06 s, just as the rocket begins its jump at 2.05 s.
                var begin = 0.25f + i * 0.42f;
                if (time > begin + 0.55f)
                    full++;
                // Windows are 142 bus units apart, and the first is 349 to the left of the bus's
                // middle. For `i` = 0 this gives -110 - 230.3 = -340.3.
                var windowX = middle + (-349 + i * 142) * BusScale;
                for (var tail = 0; tail < 6; tail++)
                {
                    // The tail consists of copies of the spark on the same path, each 0.035 s
                    // later and drawn smaller.
                    var way = ProgressBetween(time, begin + tail * 0.035f, begin + 0.5f + tail * 0.035f);
                    if (way is <= 0 or >= 1)
                        continue;
                    var sparkX = windowX + (x - windowX) * way;
                    // The path starts at `GroundY - 210` and ends at `GroundY - 170`, which is the
                    // meter's `y`. The sine lifts it by up to 120 halfway and is zero at both
                    // ends.
                    var sparkY = GroundY - 210 + 40 * way - MathF.Sin(way * MathF.PI) * 120;
                    painter.Draw(sparks[i], sparkX, sparkY, 1 - tail * 0.12f);
                }
            }
            var done = ProgressBetween(time, 2.05f, 2.5f);
            // The sine of half a turn is 0 at both ends, so meter and rocket swell and return to
            // their normal size.
            painter.Draw(meters[full], x, y, 1 + 0.1f * MathF.Sin(done * MathF.PI));
            painter.Draw(rocket, x, y - MathF.Sin(done * MathF.PI) * 26, 1 + 0.16f * MathF.Sin(done * MathF.PI));
        });
    }

    /// <summary>Shows how the clock of a level gets more time.</summary>
    public static void BuildTime(Page page)
    {
        const float middle = -120, x = 320;
        var coach = Coaches.Plain(Tone.Purple, "");
        var halo = WidgetPictures.Halo(170, Tone.Yellow.Light);
        var glint = Pieces.Sparkle(Tone.Yellow);
        var more = Numbers.Of("+15", TextStyles.Prize(112));
        Play(page, (painter, time) =>
        {
            DrawBus(painter, coach, middle, time);
            var down = Ease.OutBounce(ProgressBetween(time, 0.2f, 0.7f));
            // A full turn brings the hand back to where it started.
            var turned = Ease.InOutSine(ProgressBetween(time, 0.8f, 1.4f));
            var up = ProgressBetween(time, 1.3f, 1.6f);
            var y = GroundY - 215 - (1 - down) * 260;
            var gone = 1 - ProgressBetween(time, 2.75f, LoopSeconds);
            var alpha = gone * ProgressBetween(time, 0.2f, 0.35f);
            painter.Draw(halo, x, y, 0.7f + 0.4f * up, alpha: alpha * up);
            painter.Draw(face, x, y, alpha: alpha);
            painter.Draw(hand, x, y, 1, 360 * turned, alpha);
            painter.Draw(more, x, GroundY - 76, Ease.OutBack(up), alpha: gone);
            for (var i = 0; i < 3; i++)
            {
                var shines = MathF.Sin(ProgressBetween(time, 1.4f + i * 0.2f, 2 + i * 0.2f) * MathF.PI);
                // The remainder scatters the heights: the offsets are 0, 97 and 44 for the three
                // glints.
                painter.Draw(glint, x - 120 + i * 118, GroundY - 260 + i * 97 % 150, 0.7f * shines);
            }
        });
    }

    static void Play(Page page, Action<Painter, float> draw)
    {
        var scene = PageScene.Build(page, PageScene.Street(Height, RoadHeight));
        var film = Ui.Element(scene, "Film", 0, 0).At(0, 0).Add<Film>(it =>
        {
            it.Clip = new(LoopSeconds, (painter, time) => draw(painter, (float)time));
            it.IsLooping = true;
        });
        film.Play();
    }

    static void DrawBus(Painter painter, Coach coach, float x, float time)
    {
        // Only the body trembles; the wheels stay on the ground. In 3 s the sine passes through 63
        // radians, just over ten full turns, so the jump at the restart is only about 0.2 units.
        painter.Draw(coach.Body, x, GroundY + MathF.Sin(time * 21) * 1.2f, BusScale);
        coach.DrawWheels(painter, x, GroundY, BusScale);
    }

    static readonly Picture arrow = new("wider-arrow", new(-60, -60, 60, 60), canvas =>
    {
        var shape = Shape.Of("M-30 -16H0V-36L34 0L0 36V16H-30Z").Expanded(5);
        canvas.Fill(shape, Tone.Green.Light, Tone.Green.Main);
        canvas.Inside(shape, () => canvas.Line(shape, SKColors.White.Fade(0.7f), Tone.Green.Side, 7));
    });

    /// <summary>The extra column that appears between the two halves of the bus, with a passenger inside.</summary>
    static readonly Picture column = new("coach-column", new(-130, -500, 130, 20), canvas =>
    {
        new Block(new(-84, -456, 84, -48), 26, 16, Tone.Green) { Border = 8 }.Draw(canvas);
        var pane = Shape.Box(-58, -384, 116, 150, 24);
        canvas.Fill(pane.Expanded(6), Tone.Green.Side);
        canvas.Fill(pane, new SKColor(0xFF7FC8F5), new SKColor(0xFFC9EEFF));
        canvas.Inside(pane, () => canvas.At(0, -186, () => People.Of(Look.Of(2), Tone.Pink, 2, mood: Mood.Joy).Draw(canvas), scale: 1.25f));
        canvas.At(0, -140, () => Icons.Of(Icon.Plus, 104).Draw(canvas));
    });

    /// <summary>The rocket's meter after the given number of passengers have sat down. Four passengers fill it.</summary>
    static Picture Meter(int full) => new($"rocket-meter/{full}", new(-110, -110, 110, 116), canvas =>
    {
        canvas.Shadow(Shape.Disc(0, 0, 92), 14, 6, 0.35f);
        canvas.Fill(Shape.Disc(0, 0, 94), SKColors.White);
        canvas.Fill(Shape.Disc(0, 0, 86), Tone.Navy.Side, Tone.Navy.Deep);
        // The arc starts at the top and grows clockwise by 90 degrees per passenger. Four would
        // give 360, which is capped at 359.9.
        if (full > 0)
            canvas.Line(Shape.Path(arc => arc.AddArc(new(-72, -72, 72, 72), -90, Math.Min(359.9f, full * 90))),
                Tone.Orange.Light, Tone.Orange.Main, 24);
        canvas.Fill(Shape.Disc(0, 0, 58), Tone.Blue.Main, Tone.Blue.Side);
    });

    static readonly Picture face = new("large-clock", new(-110, -130, 110, 116), canvas =>
    {
        canvas.Fill(Shape.Box(-18, -116, 36, 34, 10), Tone.Yellow.Main, Tone.Yellow.Side);
        canvas.Shadow(Shape.Disc(0, 0, 92), 12, 8, 0.35f);
        canvas.Fill(Shape.Disc(0, 6, 92), Tone.Yellow.Deep);
        canvas.Fill(Shape.Disc(0, 0, 92), Tone.Yellow.Light, Tone.Yellow.Main);
        canvas.Fill(Shape.Disc(0, 0, 68), SKColors.White, new SKColor(0xFFE4ECFA));
        for (var i = 0; i < 12; i += 3)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / 12);
            canvas.Fill(Shape.Disc(sin * 55, cos * 55, 5), Tone.Navy.Main);
        }
    });

    static readonly Picture hand = new("large-clock-hand", new(-50, -60, 50, 60), canvas =>
    {
        // The pivot is at the origin, so turning the picture turns the hand around the middle of
        // the clock.
        canvas.Line(Shape.Of("M0 8V-44"), Tone.Red.Main, 13);
        canvas.Fill(Shape.Disc(0, 0, 12), Tone.Red.Light, Tone.Red.Side);
    });
}
