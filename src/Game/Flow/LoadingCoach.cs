using CoachHop.Engine;
using CoachHop.Game.Art;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>A coach on its way through whatever falls from the sky in this season.</summary>
public sealed class LoadingCoach : Drawn
{
    const int Falling = 26;

    readonly Picture coach = Coaches.Body(Tone.Orange, "Coach Hop");
    Picture falling = null!;

    public int Skin { get; set; }

    public override void Draw(Painter painter)
    {
        var (window, time) = (World.View.Size, (float)World.Clock.RealTime);
        painter.Draw(coach, 0, 190 + MathF.Sin(time * 19) * 3, turn: MathF.Sin(time * 3) * 0.7f);
        foreach (var axle in Coaches.Axles)
            painter.Draw(Coaches.Wheel, axle, 130, turn: time * 480);
        for (var i = 0; i < Falling; i++)
        {
            var (x, fall) = (i * 0.37f % 1 - 0.5f, (i * 0.61f + time * (0.07f + i % 4 * 0.02f)) % 1 - 0.5f);
            painter.Draw(falling, x * window.X + MathF.Sin(time + i) * 40, fall * (window.Y + 100), 0.6f + i % 3 * 0.25f,
                time * 40 + i * 30, 0.8f);
        }
    }

    protected override void OnCreate() => falling = Skin switch
    {
        2 => Icons.Of(Icon.Star, 40),
        3 => Icons.Of(Icon.Snowflake, 46),
        _ => WidgetPictures.Halo(16, SKColors.White)
    };
}
