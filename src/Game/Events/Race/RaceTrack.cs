/*
 * Draws the race with one lane per racer and animates the wins gained since the player last
 * looked. Build takes a snapshot of Race.Racers, adds portraits, win counts and places, and calls
 * Drive, whose tweens write wins, speeds and exits. Draw turns these arrays into positions, smoke
 * and tilt. The arrays, coaches and tones are indexed by racer number, with the player at 0.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Social;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>The track of the race, with a lane for each racer. The coaches drive on from where the player last saw them.</summary>
sealed class RaceTrack : Drawable
{
    public const float Width = 830, LaneHeight = 132;

    /// <summary>Horizontal positions of a coach's front, from the middle of the track.</summary>
    const float StartX = -108, FinishX = 312;

    const float CoachScale = 0.205f, CornerRadius = 40;

    /// <summary>`ExitSeconds`: how long a coach takes from the finish line until it's out of view.</summary>
    const double StartDelay = 0.7, ExitSeconds = 0.8;

    /// <summary>
    /// Needs an entry for each racer, the player's first, because its length sets the number of
    /// lanes and the size of the arrays: one more than Rivals.Count.
    /// </summary>
    static readonly Tone[] tones = [Tone.Green, Tone.Red, Tone.Blue, Tone.Purple, Tone.Orange];

    readonly Coach[] coaches = [.. tones.Select((tone, i) => Coaches.Plain(tone, i == 0 ? "You" : ""))];
    readonly Picture ground = Ground(tones.Length);
    readonly float[] wins = new float[tones.Length];

    /// <summary>The current speed of each coach, in wins per second.</summary>
    readonly float[] speeds = new float[tones.Length];

    /// <summary>How far each coach has driven beyond the finish line, from 0 at the line to 1 when it's out of view.</summary>
    readonly float[] exits = new float[tones.Length];

    /// <summary>
    /// Reaches from -415 to 415 across and, with five lanes, from -330 to 330 down. It has to match
    /// the shape in DrawGround, because Draw clips the coaches to it.
    /// </summary>
    readonly SKRoundRect road = new(
        SKRect.Create(-Width / 2, -LaneHeight * tones.Length / 2, Width, LaneHeight * tones.Length), CornerRadius);

    public static RaceTrack Build(SceneObject parent)
    {
        var racers = Race.Racers;
        var it = Ui.Element(parent, "Track", Width, LaneHeight * racers.Count);
        var track = it.Add<RaceTrack>();
        // While everybody has 0 wins, the places only follow the racers' numbers, so none is
        // shown. After the first win, fourth and fifth place appear even for racers without one.
        var hasAnyWins = racers.Any(racer => racer.Wins > 0);
        foreach (var racer in racers)
        {
            var isYou = racer.Number == 0;
            // Counts from the upper edge, -66 for the player and -198 for the first rival, whereas
            // Draw counts from the middle of the track.
            var y = -(racer.Number + 0.5f) * LaneHeight;
            var portrait = isYou ? OwnFace.Put(it, 96, tones[0]) : Ui.Portrait(it, Look.Of(racer.Number * 3), tones[racer.Number], 96);
            portrait.At(64, y, 0, 1);
            if (isYou)
                Ui.Label(it, "You", style: TextStyles.On(Tone.Green, 36)).In(100, 40).At(64, y - 46, 0, 1);
            // MarkSeen also stores the current wins, so it may run only once per racer here. With
            // 7 wins of which 4 were seen, the coach starts at 4 and drives 3. A second call would
            // return 7 and leave nothing to drive.
            var way = racer.Wins - Race.MarkSeen(racer);
            // Nobody gets a medal without a win.
            if (racer.Wins > 0 || (racer.Place > 3 && hasAnyWins))
                track.ShowPlace(it, racer, y, way);
            Ui.Label(it, $"{racer.Wins}", style: TextStyles.On(Tone.Navy, 50)).In(66, 60).At(-37, y, 1, 1);
            track.Drive(racer, way);
        }
        return track;
    }

    public override void Draw(Painter painter)
    {
        painter.Draw(ground);
        painter.Canvas.Save();
        painter.Canvas.ClipRoundRect(road, SKClipOperation.Intersect, true);
        var time = (float)World.Clock.RealTime;
        for (var lane = 0; lane < coaches.Length; lane++)
        {
            if (exits[lane] == 1)
                continue;
            // The front moves 28 units per win, so 5 wins put it at 32 and 15 at the finish, 312.
            // Half the coach's width is taken off because the position is that of its middle. An
            // exit adds up to 330, past the road's edge at 415.
            var x = StartX + wins[lane] / Race.Goal * (FinishX - StartX) - Coaches.Width / 2 * CoachScale + exits[lane] * 330;
            var y = LaneHeight * (lane + 0.5f - coaches.Length / 2f) + 40;
            var speed = Math.Min(1, speeds[lane] / 3);
            if (speed > 0.05f)
                DrawPuffs(painter, x, y, speed, time);
            // The lane shifts the phase, so the coaches don't shake in step. Only the body gets
            // this offset, and the wheels stay on the road.
            var trembles = MathF.Sin(time * 21 + lane) * 0.7f * (1 + speed * 2);
            painter.Draw(coaches[lane].Body, x, y + trembles, CoachScale, -1.5f * speed);
            coaches[lane].DrawWheels(painter, x, y, CoachScale);
        }
        painter.Canvas.Restore();
    }

    static void DrawPuffs(Painter painter, float x, float y, float speed, float time)
    {
        for (var i = 0; i < 4; i++)
        {
            // Each puff repeats every 0.4 seconds, a quarter of a cycle apart from the next. It
            // has faded to nothing when its age jumps back to 0, so the jump isn't visible.
            var age = (time * 2.5f + i / 4f) % 1;
            painter.Draw(Coaches.Puff, x - 100 - age * 90 * speed, y - 14 - age * 16, 0.25f + age * 0.45f, alpha: (1 - age) * speed);
        }
    }

    protected override void OnDestroy() => road.Dispose();

    /// <summary>
    /// Shows the place of a racer: a medal for the first three, a number for the others. If the racer has reached the goal, the medal is at
    /// the finish.
    /// </summary>
    void ShowPlace(SceneObject parent, Racer racer, float y, int way)
    {
        // Waits until this racer's coach has stopped, then a little longer for lower places. For 3
        // new wins and second place, that's 0.7 + 0.93 + 0.24 = 1.87 seconds.
        var after = StartDelay + DriveSeconds(way) + racer.Place * 0.12;
        if (racer.Place > 3)
        {
            var plate = Ui.Badge(parent, Rivals.OrdinalOf(racer.Place), Tone.Navy).In(64, 38).Owner.Parent!.At(34, y + 41, 0, 1);
            plate.Box!.Size = new(72, 46);
            plate.PopUp(after);
            return;
        }
        // Relies on the medals for second and third place directly following GoldMedal in Icon.
        var medal = (Icon)((int)Icon.GoldMedal + racer.Place - 1);
        if (racer.Wins == Race.Goal)
            Ui.Icon(parent, medal, 124).At(FinishX - 74, y, 0.5f, 1).Owner.PopUp(after + ExitSeconds);
        else
            Ui.Icon(parent, medal, 66).At(24, y + 34, 0, 1).Owner.PopUp(after);
    }

    /// <param name="way">The racer's wins since the player last saw the track.</param>
    void Drive(Racer racer, int way)
    {
        var from = racer.Wins - way;
        var lane = racer.Number;
        wins[lane] = from;
        // Without new wins the coach stands still. One that was already seen at the goal counts as
        // gone, and Draw skips it.
        if (way == 0)
        {
            exits[lane] = from == Race.Goal ? 1 : 0;
            return;
        }
        var before = (float)from;
        var drive = Tween.Value(0, 1, DriveSeconds(way), part =>
        {
            wins[lane] = from + way * part;
            // Taken from the eased progress, so smoke and tilt grow and fade with the drive. A
            // frame without elapsed time would divide by zero and counts as standing.
            speeds[lane] = World.Clock.RealDelta > 0 ? (wins[lane] - before) / World.Clock.RealDelta : 0;
            before = wins[lane];
        }, this);
        drive.Ease(Ease.InOutSine).Delay(StartDelay).OnEnd(() =>
        {
            // Without this, the speed of the last step would remain and a standing coach could go
            // on smoking.
            speeds[lane] = 0;
            if (racer.Wins == Race.Goal)
                Tween.Value(0, 1, ExitSeconds, part => exits[lane] = part, this).Ease(Ease.InQuad).RealTime();
        }).RealTime();
    }

    /// <summary>
    /// Long ways are driven faster: 1 win takes 0.81 seconds, 15 take 1.65. ShowPlace uses the same
    /// time, so a change here keeps both in step.
    /// </summary>
    static double DriveSeconds(int wins) => 0.75 + wins * 0.06;

    static Picture Ground(int lanes)
    {
        var box = SKRect.Create(-Width / 2, -lanes * LaneHeight / 2, Width, lanes * LaneHeight);
        return new($"race/ground/{lanes}", SKRect.Inflate(box, 30, 30), canvas => DrawGround(canvas, lanes)) { SolidArea = box };
    }

    static void DrawGround(SKCanvas canvas, int lanes)
    {
        var left = -Width / 2;
        var top = -lanes * LaneHeight / 2;
        var height = lanes * LaneHeight;
        var road = Shape.Box(left, top, Width, height, CornerRadius);
        canvas.Shadow(road, 16, 8, 0.35f);
        canvas.Fill(road, new SKColor(0xFF7784B4), new SKColor(0xFF5C699C));
        canvas.Inside(road, () =>
        {
            // Marks the player's own lane in green.
            canvas.Fill(Shape.Box(left, top, Width, LaneHeight, 0), Tone.Green.Light.Fade(0.5f), Tone.Green.Main.Fade(0.55f));
            for (var lane = 1; lane < lanes; lane++)
                for (var x = left + 20; x < left + Width; x += 64)
                    canvas.Fill(Shape.Box(x, top + lane * LaneHeight - 4, 36, 8, 4), SKColors.White.Fade(0.55f));
            canvas.Fill(Shape.Box(left, top, 112, height, 0), Tone.Navy.Side.Fade(0.45f));
            DrawFinish(canvas, FinishX, top, height);
            // Begins where the finish ends, 36 being its two squares of 18. It's wider than the
            // rest of the road and is cut off at the edge.
            canvas.Fill(Shape.Box(FinishX + 36, top, 200, height, 0), Tone.Navy.Side.Fade(0.45f));
            canvas.Line(road, SKColors.White.Fade(0.5f), SKColors.White.Fade(0.1f), 8);
        });
    }

    static void DrawFinish(SKCanvas canvas, float x, float top, float height)
    {
        const float square = 18;
        canvas.Fill(Shape.Box(x, top, 2 * square, height, 0), SKColors.White);
        // Draws one dark square per row, in the left column for even rows and the right one for
        // odd. With five lanes, the last of 37 rows sticks out by 6 below the road and is cut off.
        for (var row = 0; row * square < height; row++)
            canvas.Fill(Shape.Box(x + row % 2 * square, top + row * square, square, square, 0), Tone.Navy.Deep);
    }
}
