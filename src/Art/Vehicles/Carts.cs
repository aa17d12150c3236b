using System.Numerics;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// A cart and its horse on a road that winds uphill. There is a picture for each heading, instead of a single one that is turned, so that
/// the light always comes from the top. The origin of most pictures is on the ground below the middle of the cart or the horse.
/// </summary>
public static class Carts
{
    /// <summary>Number of headings for which there are pictures, from right (the first) through straight up to left (the last).</summary>
    public const int HeadingCount = 17;

    public const float DegreesPerHeading = 180f / (HeadingCount - 1);

    /// <summary>Size of the box in which people sit, and the heights of its floor and its upper edge above the ground.</summary>
    public const float Length = 330, Width = 190, FloorHeight = 46, EdgeHeight = 96;

    /// <summary>Factor for heights, which look shorter because the viewer looks down from above.</summary>
    const float HeightFactor = 0.8f;

    static readonly SKColor dark = new(0xFF6B3A1E);

    /// <summary>The parts of a cart that are drawn behind its passengers, for each heading.</summary>
    public static IReadOnlyList<Picture> Back { get; } = All("cart/back", 260, DrawBack);

    /// <summary>The parts of the player's cart that are drawn over its passengers' feet, for each heading.</summary>
    public static IReadOnlyList<Picture> Front { get; } = All("cart/front", 260, (canvas, view) => DrawFront(canvas, view, Tone.Red));

    /// <summary>The same parts as <see cref="Front"/>, for the carts of other players.</summary>
    public static IReadOnlyList<Picture> RivalFront { get; } =
        All("cart/other-front", 260, (canvas, view) => DrawFront(canvas, view, Tone.Blue));

    /// <summary>The horse without its legs.</summary>
    public static IReadOnlyList<Picture> Horse { get; } = All("cart/horse", 240, DrawHorse);

    /// <summary>A leg of the horse, drawn around its upper end.</summary>
    public static Picture Leg { get; } = new("cart/leg", new(-24, -24, 24, 84), canvas =>
    {
        canvas.Line(Shape.Of("M0 0V44"), new SKColor(0xFFB9773F), new SKColor(0xFF8C4F22), 24);
        canvas.Fill(Shape.Box(-13, 42, 26, 18, 7), Tone.Navy.Main, Tone.Navy.Deep);
    });

    /// <summary>
    /// Four pictures of a wheel for each heading. From one to the next, it turns by a quarter of the angle between two spokes.
    /// </summary>
    public static IReadOnlyList<Picture> Wheels { get; } =
    [
        .. from heading in Enumerable.Range(0, HeadingCount)
           from turn in Enumerable.Range(0, 4)
           select new Picture($"cart/wheel/{heading}/{turn}", new(-70, -130, 70, 30),
               canvas => DrawWheel(canvas, View.Of(heading), turn * MathF.Tau / 32)),
    ];

    /// <summary>
    /// Position of a point of a cart or a horse in the picture, relative to the ground below the middle of the cart or the horse.
    /// </summary>
    /// <param name="along">How far the point is in front of the middle of the cart or the horse.</param>
    /// <param name="across">How far the point is to the right of the middle of the cart or the horse.</param>
    public static Vector2 Project(Vector2 heading, float along, float across, float height) =>
        along * heading + across * new Vector2(-heading.Y, heading.X) - new Vector2(0, height * HeightFactor);

    static IReadOnlyList<Picture> All(string name, float reach, Action<SKCanvas, View> draw) =>
    [
        .. Enumerable.Range(0, HeadingCount).Select(heading => new Picture($"{name}/{heading}", new(-reach, -reach - 30, reach, reach), canvas =>
        {
            // Light comes from the top, so a heading to the left can be the mirror image of one to the right.
            var isLeft = heading > HeadingCount / 2;
            canvas.Save();
            canvas.Scale(isLeft ? -1 : 1, 1);
            draw(canvas, View.Of(isLeft ? HeadingCount - 1 - heading : heading));
            canvas.Restore();
        })),
    ];

    static void DrawBack(SKCanvas canvas, View view)
    {
        var (length, width) = (Length / 2, Width / 2);
        canvas.Shadow(view.Flat(length, width, 0), 36, 12, 0.5f);
        canvas.Fill(view.Flat(length, width, FloorHeight), Tone.Wood.Side, Tone.Wood.Deep);
        for (var i = 1; i < 6; i++)
        {
            var across = (i / 3f - 1) * width;
            canvas.Line(view.Line((-length, across, FloorHeight), (length, across, FloorHeight)), dark.Fade(0.35f), 5);
        }
        canvas.Fill(view.Upright(new(-length, -width), new(length, -width)), Tone.Wood.Side, dark);
        canvas.Fill(view.Upright(new(length, -width), new(length, width)), Tone.Wood.Main, Tone.Wood.Deep);
        canvas.Line(view.Line((-length, -width, EdgeHeight), (length, -width, EdgeHeight), (length, width, EdgeHeight)), Tone.Yellow.Light, Tone.Yellow.Main, 15);
    }

    static void DrawFront(SKCanvas canvas, View view, Tone tone)
    {
        var (length, width) = (Length / 2, Width / 2);
        DrawWall(new(-length, -width), new(-length, width));
        DrawWall(new(-length, width), new(length, width));
        var rim = view.Line((-length, -width, EdgeHeight), (-length, width, EdgeHeight), (length, width, EdgeHeight));
        canvas.Line(rim, Tone.Yellow.Side, 19);
        canvas.Line(rim, Tone.Yellow.Light, Tone.Yellow.Main, 14);

        void DrawWall(Vector2 from, Vector2 to)
        {
            var wall = view.Upright(from, to, 14);
            // A side that is seen edge-on would only be a line, and is left out.
            if (wall.TightBounds is { Width: < 4 } or { Height: < 4 })
                return;
            canvas.Fill(wall, tone.Main, tone.Side, 0.2f);
            canvas.Inside(wall, () =>
            {
                for (var i = 1; i < 6; i++)
                {
                    var at = Vector2.Lerp(from, to, i / 6f);
                    canvas.Line(view.Line((at.X, at.Y, 0), (at.X, at.Y, EdgeHeight)), tone.Deep.Fade(0.35f), 5);
                }
                canvas.Line(view.Line((from.X, from.Y, EdgeHeight - 26), (to.X, to.Y, EdgeHeight - 26)), tone.Light.Fade(0.8f), 8);
            });
        }
    }

    static void DrawWheel(SKCanvas canvas, View view, float turn)
    {
        const float radius = 44;
        var rim = Shape.Path(path =>
        {
            for (var i = 0; i < 24; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 24);
                var at = view.At(cos * radius, 0, radius + sin * radius);
                if (i == 0)
                    path.MoveTo(at);
                else
                    path.LineTo(at);
            }
            path.Close();
        });
        canvas.Line(rim, Tone.Navy.Deep, 20);
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(turn + i * MathF.PI / 4);
            canvas.Line(view.Line((-cos * radius, 0, radius + sin * radius), (cos * radius, 0, radius - sin * radius)), Tone.Orange.Main, 8);
        }
        canvas.Line(rim, Tone.Yellow.Light, Tone.Orange.Main, 11);
        canvas.Fill(Shape.Disc(0, view.At(0, 0, radius).Y, 11), Tone.Yellow.Light, Tone.Orange.Side);
    }

    static void DrawHorse(SKCanvas canvas, View view)
    {
        var light = new SKColor(0xFFE2A468);
        var main = new SKColor(0xFFC17F45);
        var side = new SKColor(0xFF8C4F22);
        canvas.Shadow(view.Line((-60, 0, 0), (70, 0, 0)).Stroked(80), 30, 8, 0.45f);

        // These parts are drawn from the tail to the head. If the horse heads uphill, its head is furthest away, so their order is
        // reversed.
        Action[] parts =
        [
            () => DrawLimb([(-82, 0, 112), (-110, 0, 100), (-120, 0, 58)], 30, dark, dark),
            () =>
            {
                DrawLimb([(-54, 0, 92), (50, 0, 94)], 98, light, main);
                canvas.Line(view.Line((30, -50, 84), (30, -24, 134), (30, 24, 134), (30, 50, 84)), Tone.Red.Light, Tone.Red.Side, 19);
            },
            () =>
            {
                DrawLimb([(66, 0, 118), (92, 0, 150)], 66, light, main);
                DrawLimb([(48, 0, 146), (66, 0, 184), (94, 0, 202)], 26, dark, dark);
            },
            () =>
            {
                foreach (var ear in (ReadOnlySpan<int>)[-20, 20])
                    DrawLimb([(90, ear, 184), (86, ear * 1.25f, 216)], 20, light, side);
                DrawLimb([(98, 0, 166), (142, 0, 144)], 62, light, main);
                DrawLimb([(148, 0, 138), (158, 0, 132)], 50, new(0xFFFFE3C2), new(0xFFE8B98A));
                foreach (var eye in (ReadOnlySpan<int>)[-27, 27])
                    if (view.Sees(eye))
                    {
                        var at = view.At(112, eye * 0.8f, 176);
                        canvas.Fill(Shape.Oval(at.X, at.Y, 7.5f, 9), Tone.Navy.Deep);
                        canvas.Fill(Shape.Disc(at.X + 2, at.Y - 3.5f, 3), SKColors.White);
                    }
            },
        ];
        if (view.IsUphill)
            Array.Reverse(parts);
        foreach (var part in parts)
            part();

        void DrawLimb((float, float, float)[] points, float width, SKColor above, SKColor below)
        {
            var shape = view.Line(points).Stroked(width);
            canvas.Fill(shape, above, below, 0.1f, 0.8f);
            canvas.Inside(shape, () => canvas.Line(shape, SKColors.White.Fade(0.45f), side.Fade(0.5f), 6));
        }
    }

    /// <summary>Converts points of a cart or a horse with a certain heading into points on the canvas.</summary>
    readonly record struct View(float Sin, float Cos)
    {
        public static View Of(int heading)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(heading * DegreesPerHeading));
            return new(sin, cos);
        }

        public bool IsUphill => Sin > 0.5f;

        /// <summary>Whether an eye on this side of the horse's head can be seen.</summary>
        public bool Sees(float across) => across * Cos > 8;

        public SKPoint At(float along, float across, float height) =>
            new(along * Cos + across * Sin, across * Cos - along * Sin - height * HeightFactor);

        public SKPath Line(params (float, float, float)[] points)
        {
            var view = this;
            return Shape.Path(path =>
            {
                foreach (var (i, (along, across, height)) in points.Index())
                {
                    var at = view.At(along, across, height);
                    if (i == 0)
                        path.MoveTo(at);
                    else
                        path.LineTo(at);
                }
            });
        }

        public SKPath Flat(float length, float width, float height) => Closed(
            (-length, -width, height), (length, -width, height), (length, width, height), (-length, width, height));

        /// <summary>A wall of the cart from its upper edge down to the floor, or further down by <paramref name="below"/>.</summary>
        public SKPath Upright(Vector2 from, Vector2 to, float below = 0) => Closed(
            (from.X, from.Y, EdgeHeight), (to.X, to.Y, EdgeHeight),
            (to.X, to.Y, FloorHeight - below), (from.X, from.Y, FloorHeight - below));

        SKPath Closed(params (float, float, float)[] corners)
        {
            var line = Line(corners);
            return Shape.Path(path =>
            {
                path.AddPath(line);
                path.Close();
            });
        }
    }
}
