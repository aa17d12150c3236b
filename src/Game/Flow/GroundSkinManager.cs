using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>Chooses the light in which a level of several vehicles is played: the harder, the later in the day.</summary>
public sealed class GroundSkinManager : Component
{
    public static SKColor LightOf(LevelDifficulty difficulty) => difficulty switch
    {
        LevelDifficulty.Hard => new(0xFFFFE2C6),
        LevelDifficulty.VeryHard => new(0xFFCDBCFF),
        LevelDifficulty.StageLevel => new(0xFFC4E6FF),
        _ => SKColors.White
    };

    /// <param name="difficulty">The level's; the masters' league plays at dusk, like the hardest levels.</param>
    public void SetColor(LevelDifficulty difficulty) => World.Find<Street>()?.Light(LightOf(difficulty));
}
