using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Economy;

/// <summary>The vehicle in a film that is shown as an ad: it drives up, waits for its passengers and leaves.</summary>
sealed class FilmCoach : Drawable
{
    public const float ArrivalSeconds = 1, DepartureSeconds = 0.8f;

    public Coach Coach { get; set; } = null!;
    public AdFilm Film { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        var time = (float)Film.Time;
        var length = (float)Film.Length;
        var way = World.View.Size.X / 2 + 620;
        var come = Math.Min(1, time / ArrivalSeconds);
        var go = Math.Clamp((time - length + DepartureSeconds) / DepartureSeconds, 0, 1);
        var x = way * (go * go - 1 + Ease.OutCubic(come));
        Coach.DrawAtStop(painter, x, time, ArrivalSeconds, go);
    }
}

/// <summary>
/// The passengers in a film that is shown as an ad. They wear different colours, cheer when their vehicle comes, and hop in one after the
/// other.
/// </summary>
sealed class FilmPeople : Drawable
{
    public const int Count = 5;

    const float PersonScale = 1.5f, HopSeconds = 0.45f;

    readonly Picture[] calm = new Picture[Count], glad = new Picture[Count];

    /// <summary>A number that decides which passengers come, and in which colours.</summary>
    public int Seed { get; set; }

    public Outfit Outfit { get; set; }

    /// <summary>The point at which the passengers get in.</summary>
    public SKPoint Door { get; set; }

    public AdFilm Film { get; set; } = null!;

    /// <summary>Seconds from the start of the film until a passenger hops in. All passengers are in before the vehicle leaves.</summary>
    public static double HopsAt(int who, double length)
    {
        var (begin, end) = (1.1, length - 0.9 - HopSeconds);
        return begin + (end - begin) * who / (Count - 1);
    }

    public override void Draw(Painter painter)
    {
        var time = (float)Film.Time;
        var length = (float)Film.Length;
        var isCheering = time >= 0.5f;
        for (var i = 0; i < Count; i++)
        {
            var part = Math.Clamp((time - (float)HopsAt(i, length)) / HopSeconds, 0, 1);
            if (part >= 1)
                continue;
            var (fromX, fromY) = (250 - i * 140f, 165 + i % 2 * 22f);
            var x = fromX + (Door.X - fromX) * part;
            var y = fromY + (Door.Y - fromY) * part - MathF.Sin(part * MathF.PI) * 150;
            var hop = part > 0 ? 0 : MathF.Abs(MathF.Sin(time * 5 + i)) * (isCheering ? 30 : 4);
            var size = PersonScale * (1 - 0.4f * part);
            if (part == 0)
                painter.Draw(People.Shadow, x, y, size * (1 - hop * 0.004f));
            painter.Draw(isCheering ? glad[i] : calm[i], x, y - hop, size, alpha: Math.Min(1, (1 - part) * 5));
        }
    }

    protected override void OnCreate()
    {
        for (var i = 0; i < Count; i++)
        {
            var look = Look.Of(Seed * 3 + i);
            var clothes = Tone.Passengers[(Seed + i * 3) % Tone.Passengers.Count];
            calm[i] = People.Of(look, clothes, 2, outfit: Outfit);
            glad[i] = People.Of(look, clothes, 2, Pose.Cheer, outfit: Outfit);
        }
    }
}
