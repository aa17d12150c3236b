using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>Chooses the light in which a level of several vehicles is played: the harder, the later in the day.</summary>
public sealed class GroundSkinManager : Component
{
    static readonly SKColor[] lights = [SKColors.White, new(0xFFFFE2C6), new(0xFFCDBCFF), new(0xFFC4E6FF)];

    public static SKColor LightOf(LevelDifficulty difficulty) => lights[(int)difficulty];

    /// <param name="difficulty">The level's; the masters' league plays at dusk, like the hardest levels.</param>
    public void SetColor(LevelDifficulty difficulty) => World.Find<Street>()?.Light(LightOf(difficulty));
}
