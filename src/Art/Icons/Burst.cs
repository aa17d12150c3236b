using System.Numerics;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>Short effects in which pieces, sparks, smoke, stars or confetti fly apart.</summary>
public static class Burst
{
    static readonly Picture star = Icons.Of(Icon.Star, 46), glow = WidgetPictures.Halo(150, SKColors.White);

    /// <summary>Throws pieces in all directions. If there are more pieces than pictures, the pictures repeat.</summary>
    /// <param name="reach">Roughly how far the pieces fly, in world units. A cell of a vehicle's floor is 1.2 units wide.</param>
    /// <param name="size">Size of the thing that breaks, in picture units. The pieces start within it.</param>
    public static void Throw(SceneObject parent, Vector3 at, IReadOnlyList<Picture> pictures, int count, float reach,
        double seconds = 0.7, Vector2 size = default)
    {
        var random = RandomFor(at, count);
        var pieces = Around(count, random, (i, way) =>
        {
            var push = reach * Camera.PictureUnit * (0.6f + 0.6f * random.NextSingle());
            var displacement = push * (way * new Vector2(1, 0.7f) - new Vector2(0, 0.8f));
            return new LoosePiece(pictures[i % pictures.Count], displacement)
            {
                Spin = random.Next(-500, 500) * (float)seconds, Scale = 0.7f + 0.6f * random.NextSingle(),
                From = size / 2 * way * MathF.Sqrt(random.NextSingle()),
            };
        });
        Begin(new("Burst", parent) { LocalPosition = at }, pieces, seconds, layer: 3, fall: 700 * (float)(seconds * seconds));
    }

    /// <summary>Throws sparks and glints of a colour, for example where a seat has just been painted.</summary>
    public static void ThrowSparks(SceneObject parent, Vector3 at, Tone tone)
    {
        const int count = 16;
        var random = RandomFor(at, count);
        var spark = Pieces.Spark(tone);
        var glint = Pieces.Sparkle(tone);
        var pieces = Around(count, random, (i, way) =>
            new LoosePiece(i % 3 == 0 ? glint : spark, Camera.PictureUnit * (0.5f + 0.6f * random.NextSingle()) * way)
            {
                Scale = 0.45f + 0.5f * random.NextSingle(), Growth = -1,
            });
        Begin(new("Sparks", parent) { LocalPosition = at }, pieces, 0.6, layer: 3, fall: 40, flight: Ease.OutCubic);
    }

    /// <summary>Spreads puffs of smoke, which grow and fade. Pieces that fly out of the smoke are drawn in front of it.</summary>
    /// <param name="isOnFloor">
    /// Whether the smoke is drawn on the floor, behind the things that stand there. Such smoke is darker, because light smoke could hardly
    /// be seen on the light floor.
    /// </param>
    public static void Puff(SceneObject parent, Vector3 at, int count, float reach, double seconds = 0.6, bool isOnFloor = false)
    {
        var random = RandomFor(at, count);
        var pieces = Around(count, random, (i, way) =>
        {
            var push = reach * Camera.PictureUnit * (0.7f + 0.5f * random.NextSingle());
            return new LoosePiece(Pieces.Smoke[i % Pieces.Smoke.Count], push * way * new Vector2(1, 0.6f))
            {
                Scale = 0.35f + 0.3f * random.NextSingle(), Growth = 1,
            };
        });
        Begin(new("Puff", parent) { LocalPosition = at }, pieces, seconds, isOnFloor ? -1 : 1, tint: isOnFloor ? Tone.Grey.Light : null);
    }

    /// <summary>Sprays stars with a short glow, for example from a button where a prize has arrived.</summary>
    public static void ThrowStars(SceneObject parent, Vector3 at) =>
        Spray(parent, at, 14, [new(glow, default) { Scale = 0.4f, Growth = 1, Life = 0.4f }]);

    /// <summary>Sprays only a few stars, for example for each of several coins that arrive one after the other.</summary>
    public static void Sparkle(SceneObject parent, Vector3 at) => Spray(parent, at, 4, []);

    /// <summary>Shoots confetti out of something that has just opened.</summary>
    public static void ThrowConfetti(SceneObject parent, Vector3 at)
    {
        const int count = 54;
        var it = Ui.Element(parent, "Paper", 0, 0);
        it.Position = at;
        var pieces = Enumerable.Range(0, count).Select(i =>
        {
            // Multiples of 0.618 and 0.7549 spread the pieces evenly, and keep pieces of the same colour apart.
            var side = i * 0.618f % 1 * 2 - 1;
            var height = 520 + i * 0.7549f % 1 * 640 - side * side * 160;
            var spin = 300 + i % 4 * 160;
            return new LoosePiece(Pieces.Confetti[i % Pieces.Confetti.Count], new(side * 640, -height))
            {
                From = new(side * 150, 20), Spin = i % 2 == 0 ? -spin : spin, Scale = 1 + i % 3 * 0.35f
            };
        });
        Begin(it, [.. pieces], 1.5, fall: 700, flight: Ease.OutCubic);
    }

    static void Spray(SceneObject parent, Vector3 at, int sparks, LoosePiece[] first)
    {
        var turn = (float)parent.World.Clock.RealTime * 7;
        var it = Ui.Element(parent, "Burst", 0, 0);
        it.Position = at;
        var pieces = Enumerable.Range(0, sparks).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * (i + i % 3 * 0.2f) / sparks + turn);
            var displacement = (110 + i % 4 * 34) * new Vector2(sin, -cos);
            return new LoosePiece(star, displacement) { Spin = 200, Scale = 0.55f + i % 3 * 0.25f, Growth = -1 };
        });
        Begin(it, [.. first, .. pieces], 0.7, fall: 90, flight: Ease.OutCubic);
    }

    static void Begin(
        SceneObject it, LoosePiece[] pieces, double seconds, int layer = 0, float fall = 0, Func<float, float>? flight = null,
        SKColor? tint = null) =>
        it.Add<LoosePieces>(loose =>
        {
            loose.Pieces = pieces;
            loose.Seconds = seconds;
            loose.DrawLayer = layer;
            loose.FallDistance = fall;
            loose.FlightEase = flight ?? Ease.Linear;
            loose.Tint = tint ?? SKColors.White;
        });

    /// <summary>
    /// Returns random numbers that depend only on a burst's position and its number of pieces. Otherwise, pictures made by tests would
    /// differ each time.
    /// </summary>
    static Random RandomFor(Vector3 at, int count) => new(count * 31 + (int)(at.X * 17) + (int)(at.Z * 13));

    static LoosePiece[] Around(int count, Random random, Func<int, Vector2, LoosePiece> make) =>
    [
        .. Enumerable.Range(0, count).Select(i =>
        {
            var (sin, cos) = MathF.SinCos((i + random.NextSingle()) / count * MathF.Tau);
            return make(i, new(cos, sin));
        })
    ];
}
