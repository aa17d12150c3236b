/*
 * Draws the looping demonstration inside the panel that introduces a new kind of seat or floor.
 * Add builds the card and a scaled stage, then asks SceneOf for the scene that fits the panel
 * type. Each scene method makes its pictures once and returns a function that keeps them, and Draw
 * calls that function with the seconds since the loop began. The function holds no progress of its
 * own: Between turns the time into shares from 0 to 1, and positions, sizes and opacity follow
 * from these. Scenes draw around the point (0, 0), mostly with a floor from DrawFloor and seats
 * from Actor.
 */
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Board;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>Plays in a few seconds, again and again, what is special about a new kind of seat or floor.</summary>
public sealed class IntroductionScene : Drawn
{
    /// <summary>
    /// A loop must outlast the last movement of the longest scene. That is the passenger in Frozen,
    /// who sits at 3.7, so the final state stays for at least 0.7 seconds before the restart.
    /// </summary>
    const float Width = 780, Height = 430, Loop = 4.4f, Cell = Seats.Cell;

    static readonly Picture plate = Floors.Plate(false), darkPlate = Floors.Plate(true);

    Action<Painter, float> play = null!;
    float begun;

    public static void Add(SceneObject parent, PanelType type)
    {
        var card = Ui.Element(parent, "Scene", Width, Height);
        card.Add<Plate>(p => p.Make = (w, h) => Widgets.Card(w, h));
        var scene = Ui.Element(card, "Stage", 0, 0).At(0, 0);
        // The split scene has four columns, and the first class and hatch scenes have two rows, so
        // they are drawn smaller than the scenes with a single row of three cells.
        scene.LocalScale = new(type is PanelType.Tutorial_Split or PanelType.Tutorial_VIP_Seat or PanelType.Tutorial_Hole ? 1.25f : 1.6f);
        scene.Add<IntroductionScene>(it => it.play = SceneOf(type));
    }

    public override void Draw(Painter painter) => play(painter, ((float)World.Clock.RealTime - begun) % Loop);

    /// <summary>
    /// Real time runs on from before the panel existed. Without this start, the scene would begin
    /// somewhere in the middle of its loop.
    /// </summary>
    protected override void OnCreate() => begun = (float)World.Clock.RealTime;

    /// <summary>
    /// Types that have no case of their own get the colour tile scene, so a new type needs a case
    /// here to show anything else.
    /// </summary>
    static Action<Painter, float> SceneOf(PanelType type) => type switch
    {
        PanelType.Tutorial_StaticSeat => Grey(),
        PanelType.Tutorial_LockedSeat => Locked(),
        PanelType.Tutorial_Rocket => Rocket(),
        PanelType.Tutorial_Split => Zipper(),
        PanelType.Tutorial_VIP_Seat => FirstClass(),
        PanelType.Tutorial_Hole => Hatch(),
        PanelType.Tutorial_Ice_Seat => Frozen(),
        PanelType.Tutorial_Triple_Seat => Triple(),
        _ => Tile()
    };

    /// <summary>It won't budge, however hard somebody pulls.</summary>
    static Action<Painter, float> Grey()
    {
        var seat = new Actor(SeatShape.Single, Tone.Grey, SeatKind.Bolted);
        return (painter, time) =>
        {
            DrawFloor(painter, 3);
            // The second sine is 0 at both ends of the pull and 1 in its middle, so the shaking
            // swells to at most 5 units and dies away without a jump. The hand moves along the
            // same curve.
            var pull = Between(time, 1, 2.4f);
            seat.Draw(painter, MathF.Sin(pull * 40) * 5 * MathF.Sin(pull * MathF.PI), 0);
            var hand = MathF.Sin(pull * MathF.PI);
            // One ramp minus a later one gives a fade in and a fade out: 0 before 0.6, 1 from 0.9
            // to 2.6, and 0 again from 2.9.
            painter.Draw(Hints.Hand, 10 + hand * 26, 10, 0.62f, alpha: Between(time, 0.6f, 0.9f) - Between(time, 2.6f, 2.9f));
        };
    }

    static Action<Painter, float> Locked()
    {
        var seat = new Actor(SeatShape.Single, Tone.Red);
        return (painter, time) =>
        {
            DrawFloor(painter, 3);
            // The lock has faded out at 2.1, before the seat slides at 2.5. That is why it can be
            // drawn without following the seat.
            var (drop, slide) = (Between(time, 1.5f, 2.1f), Ease.InOutSine(Between(time, 2.5f, 3.1f)));
            seat.Draw(painter, slide * Cell, 0, Between(time, 0.9f, 1.3f));
            painter.Draw(Seats.Lock, drop * 26, drop * drop * 110, 1 + drop * 0.1f, drop * 70, 1 - drop);
        };
    }

    static Action<Painter, float> Rocket()
    {
        var seat = new Actor(SeatShape.Single, Tone.Blue);
        var rockets = Seats.Rockets(SeatShape.Single, 2);
        return (painter, time) =>
        {
            DrawFloor(painter, 3);
            var (start, fly) = (Between(time, 1.5f, 2.2f), Ease.InQuad(Between(time, 2.2f, 3)));
            // The seat trembles only while the engines start. Its opacity reaches 0 at the top of
            // the flight, so it stays invisible from second 3 until the loop restarts.
            var (x, y, alpha) = (start is > 0 and < 1 ? MathF.Sin(time * 90) * 3 : 0, -fly * 300, 1 - fly * fly);
            if (start > 0 && fly < 1)
                foreach (var side in (ReadOnlySpan<int>)[-50, 50])
                    painter.Draw(Pieces.Flame, x + side, y + 52, 0.8f + 0.3f * MathF.Sin(time * 50 + side), alpha: start * alpha);
            seat.Draw(painter, x, y, Between(time, 0.9f, 1.3f), alpha: alpha);
            painter.Draw(rockets, x, y, alpha: alpha);
        };
    }

    static Action<Painter, float> Zipper()
    {
        var whole = new Actor(SeatShape.Double, Tone.Pink);
        // The right half begins with look 1, which is the look of the second passenger on the
        // double seat. Otherwise a different person would appear at the moment of the split.
        var (left, right) = (new Actor(SeatShape.Single, Tone.Pink), new Actor(SeatShape.Single, Tone.Pink, look: 1));
        // Eleven pictures, because the index below runs from 0 to 10: a share of exactly 1 picks
        // the last one.
        var zipper = Enumerable.Range(0, 11).Select(step => Seats.Zipper(2, step / 10f)).ToArray();
        return (painter, time) =>
        {
            DrawFloor(painter, 4);
            // The halves start half a cell from the middle, where the cells of the double seat
            // were, and come to rest 1.5 cells from it, on the outer plates of the four. The
            // easing carries them a little too far first.
            var apart = Ease.OutBack(Between(time, 2.7f, 3.2f)) * Cell;
            if (apart > 0)
            {
                left.Draw(painter, -Cell / 2 - apart, 0, 1);
                right.Draw(painter, Cell / 2 + apart, 0, 1);
                return;
            }
            whole.Draw(painter, 0, 0, Between(time, 0.6f, 1), Between(time, 1.1f, 1.5f));
            painter.Draw(zipper[(int)(Between(time, 1.8f, 2.6f) * 10)], Cell / 2);
        };
    }

    static Action<Painter, float> FirstClass()
    {
        var seat = new Actor(SeatShape.FirstClass, Tone.Purple);
        return (painter, time) =>
        {
            DrawFloor(painter, 3, 2);
            seat.Draw(painter, 0, 0, Between(time, 1, 1.4f));
        };
    }

    static Action<Painter, float> Hatch()
    {
        const int columns = 3, rows = 2;
        var (pit, left, right) = (Floors.Pit(columns, rows), Floors.Wing(columns, rows, true), Floors.Wing(columns, rows, false));
        var (seat, counter) = (new Actor(SeatShape.Single, Tone.Green), Floors.Counter(Tone.Green));
        var numbers = Enumerable.Range(0, 3).Select(number => Numbers.Of(number, 60, Tone.Green.Deep)).ToArray();
        return (painter, time) =>
        {
            // The pictures of the pit and its wings are placed by the middle of their first cell.
            // With 3 columns and 2 rows that is one cell to the left and half a cell up.
            var (x, y, open) = (-(columns - 1) * Cell / 2, -(rows - 1) * Cell / 2, Ease.InOutQuad(Between(time, 2.4f, 3)));
            painter.Draw(pit, x, y);
            if (open > 0)
                seat.Draw(painter, 0, 20, alpha: open);
            var canvas = painter.Canvas;
            canvas.Save();
            // Each wing slides 1.5 cells outwards. The clip, 17 units inside the edge of the pit,
            // makes it vanish there instead of lying over the card.
            canvas.ClipRect(SKRect.Inflate(new(-columns * Cell / 2, -rows * Cell / 2, columns * Cell / 2, rows * Cell / 2), -17, -17));
            painter.Draw(left, x - open * columns * Cell / 2, y);
            painter.Draw(right, x + open * columns * Cell / 2, y);
            canvas.Restore();
            var size = 1 - Between(time, 2.1f, 2.4f);
            painter.Draw(counter, 0, 0, size);
            // The offset shrinks with the counter, so the number keeps its place on it. Both are
            // gone at 2.4, when the wings begin to part.
            painter.Draw(numbers[time < 0.9f ? 2 : time < 1.7f ? 1 : 0], 22 * size, -4 * size, size);
        };
    }

    static Action<Painter, float> Frozen()
    {
        var seat = new Actor(SeatShape.Single, Tone.Yellow);
        var ice = Enumerable.Range(0, 4).Select(cracks => Seats.Ice(SeatShape.Single, 2, cracks)).ToArray();
        var numbers = Enumerable.Range(0, 4).Select(number => Numbers.Of(number, 88, new SKColor(0xFF1D6DB5))).ToArray();
        return (painter, time) =>
        {
            DrawFloor(painter, 3);
            seat.Draw(painter, 0, 0, Between(time, 3.3f, 3.7f));
            // Counts 3, 2, 1, 0 in steps of 0.9 seconds. Near the end of the loop, 4.3 / 0.9 gives
            // 4, and without the limit the number would be -1.
            var left = Math.Max(0, 3 - (int)(time / 0.9f));
            var gone = Between(time, 2.7f, 3);
            // Each new number starts at 1.2 times its size and is back to normal after 0.2
            // seconds. The first one doesn't pulse, as nothing has been counted down yet.
            var beat = 1 + 0.2f * Math.Max(0, 1 - time % 0.9f * 5) * (time > 0.9f ? 1 : 0);
            painter.Draw(ice[Math.Min(3, 3 - left)], 0, 0, 1 + gone * 0.25f, alpha: 1 - gone);
            if (left > 0)
                painter.Draw(numbers[left], 0, 0, beat);
        };
    }

    static Action<Painter, float> Triple()
    {
        var seat = new Actor(SeatShape.Triple, Tone.Orange);
        return (painter, time) =>
        {
            DrawFloor(painter, 3);
            seat.Draw(painter, 0, 0, Between(time, 0.7f, 1.1f), Between(time, 1.2f, 1.6f), Between(time, 1.7f, 2.1f));
        };
    }

    static Action<Painter, float> Tile()
    {
        var (glass, colored) = (new Actor(SeatShape.Single, Tone.Glass, SeatKind.Glass), new Actor(SeatShape.Single, Tone.Purple));
        var tile = Floors.Tile(Tone.Purple);
        return (painter, time) =>
        {
            DrawFloor(painter, 3);
            painter.Draw(tile, Cell, 0);
            // The slide goes from one cell left of the middle to one cell right of it, onto the
            // tile. The dye starts after the seat has arrived, and the coloured seat fades in over
            // the glass one.
            var (slide, dye) = (Ease.InOutSine(Between(time, 0.9f, 1.8f)), Between(time, 1.9f, 2.3f));
            var x = (slide * 2 - 1) * Cell;
            glass.Draw(painter, x, 0);
            if (dye > 0)
                colored.Draw(painter, x, 0, Between(time, 2.6f, 3), alpha: dye);
        };
    }

    static void DrawFloor(Painter painter, int columns, int rows = 1)
    {
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                // Centres the floor on (0, 0): four columns lie at -1.5, -0.5, 0.5 and 1.5 cells.
                var (x, y) = (column - (columns - 1) / 2f, row - (rows - 1) / 2f);
                painter.Draw((row + column) % 2 == 0 ? plate : darkPlate, x * Cell, y * Cell);
            }
    }

    /// <summary>How much of a stretch of time has passed, from 0 to 1.</summary>
    static float Between(float time, float from, float to) => Math.Clamp((time - from) / (to - from), 0, 1);

    /// <summary>A seat that faces the player, drawn around the middle of all its cells, and those who sit down on it.</summary>
    sealed class Actor
    {
        const int Facing = 2;

        readonly SeatShape shape;
        readonly Picture shadow, body;
        readonly Picture[] people;
        readonly SKPoint corner;

        public Actor(SeatShape shape, Tone tone, SeatKind kind = SeatKind.Plain, int look = 0)
        {
            this.shape = shape;
            (shadow, body) = (Seats.Shadow(shape, Facing), Seats.Body(shape, Facing, tone, kind));
            people = [.. Enumerable.Range(look, shape.Capacity()).Select(number => People.Of(Look.Of(number), tone, Facing, Pose.Sit))];
            var cells = Seats.Cells(shape, Facing);
            // Moves the middle of all cells to the point that Draw is given, whatever the shape.
            corner = new(-cells.MidX, -cells.MidY);
        }

        /// <param name="first">How far the first passenger has come to sit, from 0 to 1; then those after him.</param>
        public void Draw(Painter painter, float x, float y, float first = 0, float second = 0, float third = 0, float alpha = 1)
        {
            painter.Draw(shadow, x + corner.X, y + corner.Y, alpha: alpha);
            painter.Draw(body, x + corner.X, y + corner.Y, alpha: alpha);
            ReadOnlySpan<float> arrived = [first, second, third];
            for (var place = 0; place < people.Length && place < arrived.Length; place++)
            {
                // A passenger starts 120 units above the place and slows down on landing: halfway,
                // he is 30 units above it and half opaque. One with a share of 0 isn't drawn, so a
                // seat stays empty by default.
                var (at, left) = (Seats.Middle(shape, Facing, place), 1 - arrived[place]);
                if (left < 1)
                    painter.Draw(people[place], x + corner.X + at.X, y + corner.Y + at.Y - left * left * 120, alpha: (1 - left) * alpha);
            }
        }
    }
}
