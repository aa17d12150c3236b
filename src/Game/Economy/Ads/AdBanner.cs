using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using SkiaSharp;

namespace CoachHop.Game.Economy;

/// <summary>
/// The game's own banner ad: a strip at the lower edge of the window, on which vehicles of the game drive by one after the other.
/// </summary>
public sealed class AdBanner : Component
{
    /// <summary>Height of the banner at which its content is drawn unscaled. In a higher banner, the content is larger.</summary>
    const float UnscaledHeight = 190;

    /// <summary>Canvas units that a vehicle on the banner drives in a second, if the banner's content is unscaled.</summary>
    const float Pace = 130;

    /// <summary>Seconds until the next vehicle drives across the banner.</summary>
    const float VehicleInterval = 11;

    SceneObject road = null!;

    public Action? VehicleEntered { get; set; }

    /// <summary>Makes the coloured area behind the banner ad. It's already visible while the ad is still loading.</summary>
    public static SceneObject BuildBackground()
    {
        var canvas = Ui.Canvas("Banner", Layer.Banner);
        canvas.Persist();
        var strip = Ui.Element(canvas, "Strip", 0, 0).At(0, 0);
        strip.Add<AdStrip>();
        strip.Add<TouchBlocker>();
        strip.Add<Image>(ground => ground.Tint = new SKColor(0xFF4D5B96));
        return canvas;
    }

    public static AdBanner Build()
    {
        var canvas = BuildBackground();
        var strip = canvas.Children[0];
        strip.Add<Mask>();
        var road = Ui.Element(strip, "Road", 0, 0).At(0, 0);
        for (var i = -8; i <= 8; i++)
            Ui.Element(road, "Line", 110, 9).At(i * 220, -62).Add<Image>(line =>
            {
                line.Tint = SKColors.White.WithAlpha(120);
                line.Radius = 4;
            });
        return canvas.Add<AdBanner>(banner => banner.road = road);
    }

    protected override void OnStart() => StartRoutine(Drive());

    protected override void OnFrame() => road.LocalScale = new(road.Parent!.Box!.Size.Y / UnscaledHeight);

    IEnumerator<Wait> Drive()
    {
        var vehicles = LevelManager.instance!.Vehicles;
        for (var i = 0; ; i = (i + 1) % vehicles.Count)
        {
            var it = Ui.Row(road, 36);
            Ui.Label(it, "The " + vehicles[i].Kind, style: TextStyles.On(Tone.Navy, 62));
            Ui.Picture(it, Coaches.Thumbnail(vehicles[i], 290));
            var way = World.View.Size.X / road.LocalScale.X / 2 + it.Box!.Size.X / 2 + 60;
            it.At(-way, 4);
            yield return Wait.Until(() => World.Screen.TryPrepare(it));
            it.Box.MoveXTo(way, 2 * way / Pace).Ease(Ease.Linear).RealTime().OnEnd(it.Destroy);
            VehicleEntered?.Invoke();
            yield return Wait.RealSeconds(VehicleInterval);
        }
    }
}
