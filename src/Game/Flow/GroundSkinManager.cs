using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>Chooses the light in which a level is announced and played: the harder, the later in the day.</summary>
public sealed class GroundSkinManager : Component
{
    /// <summary>Whose light the next level has. The masters' league plays those of several vehicles at dusk, like the hardest levels.</summary>
    public static LevelDifficulty Now =>
        ChampionsManager.IsStarted && StagedLevelControl.instance is { gameIdListSave.Count: > 1 }
            ? LevelDifficulty.VeryHard : LevelSchedule.Difficulty;

    public static SKColor LightOf(LevelDifficulty difficulty) => difficulty switch
    {
        // Golden light would make sand of snow.
        LevelDifficulty.Hard when SeasonAir.Now == Season.Winter => new(0xFFFFDCE8),
        LevelDifficulty.Hard => new(0xFFFFE2C6),
        LevelDifficulty.VeryHard => new(0xFFCDBCFF),
        LevelDifficulty.StageLevel => new(0xFFC4E6FF),
        _ => SKColors.White
    };

    public void SetColor(LevelDifficulty difficulty) => World.Find<Street>()?.Light(LightOf(difficulty));
}
