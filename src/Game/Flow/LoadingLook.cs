using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>
/// Builds the picture of the loading screen: a town that flies past in the light of the season. The town is at the same height as the one
/// in the menu, which the player usually sees next.
/// </summary>
static class LoadingLook
{
    /// <summary>Whether the loading screen shows a night with all lights on, as it does in autumn.</summary>
    public static bool IsNight => SeasonAir.Now == Season.Autumn;

    static SKColor Air => SeasonAir.Now switch
    {
        Season.Summer => new(0xFFFFFAE6),
        Season.Autumn => new(0xFF8F78D8),
        Season.Winter => new(0xFFE4F0FF),
        _ => SKColors.White
    };

    public static void Build(SceneObject canvas)
    {
        // The night sky gets no tint, because it is dark enough.
        Ui.Element(canvas, "Sky", 0, 0).At(0, 0).Add<StreetSky>(sky =>
            (sky.Hour, sky.Tint) = IsNight ? (Hour.Night, SKColors.White) : (Hour.Noon, Air));
        Pass(Town.Skyline, 130, 40, Town.SkylineLights);
        Pass(Town.Shops, 30, 260, Town.ShopLights);
        Pass(Town.Ground(SeasonAir.Now), 30, 520);

        void Pass(Picture picture, float y, float speed, Picture? lights = null)
        {
            Lay(picture, Air);
            if (lights != null && IsNight)
                Lay(lights, SKColors.White);

            void Lay(Picture strip, SKColor tint) => Ui.Element(canvas, strip.Name, 0, 0).At(0, y)
                .Add<StreetStrip>(it => (it.Picture, it.Speed, it.Tint) = (strip, speed, tint));
        }
    }
}

/// <summary>
/// Keeps the engine from drawing the scene behind the loading screen, which can't be seen until the loading screen fades.
/// </summary>
sealed class LoadingVeil : Drawable, IVeil
{
    public bool HidesAllBehind => true;

    public override void Draw(Painter painter) { }
}
