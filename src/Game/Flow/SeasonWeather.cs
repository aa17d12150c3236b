using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>Draws what falls from the sky in the current season, such as leaves or snowflakes.</summary>
public sealed class SeasonWeather : Drawable
{
    const int Count = 26;

    Picture fallingPiece = null!;

    /// <summary>The season that the street shows. It follows a calendar in the settings, unless that is switched off.</summary>
    public static Season CurrentSeason
    {
        get
        {
            if (!RemoteManager.loadingAlternateSkin)
                return Season.Usual;
            var season = (Season)RemoteManager.LoadingSkin;
            return season is >= Season.Usual and <= Season.Winter ? season : Season.Usual;
        }
    }

    public override void Draw(Painter painter)
    {
        var window = World.View.Size;
        var time = (float)World.Clock.RealTime;
        for (var i = 0; i < Count; i++)
        {
            var x = i * 0.37f % 1 - 0.5f;
            var fall = (i * 0.61f + time * (0.07f + i % 4 * 0.02f)) % 1 - 0.5f;
            painter.Draw(fallingPiece, x * window.X + MathF.Sin(time + i) * 40, fall * (window.Y + 100), 0.6f + i % 3 * 0.25f,
                time * 40 + i * 30, 0.8f);
        }
    }

    protected override void OnCreate() => fallingPiece = Town.FallingPiece(CurrentSeason);
}
