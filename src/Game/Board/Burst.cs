using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Art;

namespace CoachHop.Game.Board;

/// <summary>Loose pieces that fly apart from one point, fall and fade. It removes itself when the last one is gone.</summary>
public sealed class Burst : Drawn
{
    Piece[] pieces = [];
    double begun, seconds;
    float gravity;

    /// <summary>Throws pieces, chosen in turn from the pictures, to all sides.</summary>
    /// <param name="reach">How far they fly, in units of the floor.</param>
    public static void Throw(
        SceneObject parent, Vector3 at, IReadOnlyList<Picture> pictures, int count, float reach, double seconds = 0.7) =>
        Begin(parent, at, seconds, 700, count, (random, i) =>
        {
            var (sin, cos) = MathF.SinCos((i + random.NextSingle()) / count * MathF.Tau);
            var speed = reach * Camera.PictureUnit / (float)seconds * (0.6f + 0.6f * random.NextSingle());
            var up = new Vector2(cos * speed, sin * speed * 0.7f - speed * 0.8f);
            return new(pictures[i % pictures.Count], up, random.Next(-500, 500), 0.7f + 0.6f * random.NextSingle(), 0);
        });

    /// <summary>Puffs of smoke that swell and hang in the air.</summary>
    public static void Puff(SceneObject parent, Vector3 at, int count, float reach, double seconds = 0.6) =>
        Begin(parent, at, seconds, 0, count, (random, i) =>
        {
            var (sin, cos) = MathF.SinCos((i + random.NextSingle()) / count * MathF.Tau);
            var speed = reach * Camera.PictureUnit / (float)seconds * (0.7f + 0.5f * random.NextSingle());
            var aside = new Vector2(cos * speed, sin * speed * 0.6f);
            return new(Pieces.Smoke[i % Pieces.Smoke.Count], aside, 0, 0.35f + 0.3f * random.NextSingle(), 1);
        });

    public override void Draw(Painter painter)
    {
        var time = (float)(World.Clock.Time - begun);
        var part = Math.Min(1, time / (float)seconds);
        var fade = Math.Min(1, (1 - part) * 2.5f);
        foreach (var piece in pieces)
        {
            var at = piece.Speed * time + new Vector2(0, gravity * time * time);
            painter.Draw(piece.Picture, at.X, at.Y, piece.Size * (1 + piece.Growth * part), piece.Spin * time, fade);
        }
    }

    static void Begin(SceneObject parent, Vector3 at, double seconds, float gravity, int count, Func<Random, int, Piece> make)
    {
        var random = new Random(count * 31 + (int)(at.X * 17) + (int)(at.Z * 13));
        var burst = new SceneObject("Burst", parent) { LocalPosition = at }.Add<Burst>(it =>
        {
            // Smoke stays below whatever flies out of it.
            it.DrawLayer = gravity > 0 ? 3 : 1;
            it.pieces = [.. Enumerable.Range(0, count).Select(i => make(random, i))];
            (it.begun, it.seconds, it.gravity) = (World.Current.Clock.Time, seconds, gravity);
        });
        burst.After(seconds, burst.Owner.Destroy);
    }

    readonly record struct Piece(Picture Picture, Vector2 Speed, float Spin, float Size, float Growth);
}
