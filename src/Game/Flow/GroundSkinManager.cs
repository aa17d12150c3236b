using CoachHop.Engine;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>Chooses the light in which a level of several vehicles is played: the harder, the later in the day.</summary>
public sealed class GroundSkinManager : Component
{
    static readonly SKColor[] lights = [SKColors.White, new(0xFFFFE2C6), new(0xFFCDBCFF), new(0xFFC4E6FF)];

    /// <param name="colorIndex">The level's difficulty; the masters' league plays at dusk, like the hardest levels.</param>
    public void SetColor(int colorIndex) => World.Find<Street>()?.Light(lights[Math.Clamp(colorIndex, 0, lights.Length - 1)]);
}
