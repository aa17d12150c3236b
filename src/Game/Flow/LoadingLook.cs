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
    public static bool IsNight => SeasonWeather.CurrentSeason == Season.Autumn;

    static SKColor SeasonTint => SeasonWeather.CurrentSeason switch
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
            (sky.Hour, sky.Tint) = IsNight ? (Hour.Night, SKColors.White) : (Hour.Noon, SeasonTint));
        AddPassingStrip(Town.Skyline, 130, 40, Town.SkylineLights);
        AddPassingStrip(Town.Shops, 30, 260, Town.ShopLights);
        AddPassingStrip(Town.Ground(SeasonWeather.CurrentSeason), 30, 520);

        void AddPassingStrip(Picture picture, float y, float speed, Picture? lights = null)
        {
            Lay(picture, SeasonTint);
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
sealed class LoadingVeil : Drawable, IWindowOccluder
{
    public bool HidesAllBehind => true;

    public override void Draw(Painter painter) { }
}
