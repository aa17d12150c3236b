using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>
/// Chooses the light for the next level, in the menu and during play. The harder the level, the later in the day it seems to be.
/// </summary>
public sealed class GroundSkinManager : Component
{
    /// <summary>
    /// The difficulty that decides the light of the next level, or of the one in play. In the Champions League, levels with several
    /// vehicles get the light of the hardest ones.
    /// </summary>
    public static LevelDifficulty CurrentDifficulty =>
        ChampionsManager.IsStarted && StagedLevelControl.instance is { gameIdListSave.Count: > 1 }
            ? LevelDifficulty.VeryHard : LevelSchedule.Difficulty;

    public static SKColor LightOf(LevelDifficulty difficulty) => difficulty switch
    {
        // Golden light would make snow look like sand.
        LevelDifficulty.Hard when SeasonWeather.CurrentSeason == Season.Winter => new(0xFFFFDCE8),
        LevelDifficulty.Hard => new(0xFFFFE2C6),
        LevelDifficulty.VeryHard => new(0xFFCDBCFF),
        LevelDifficulty.StageLevel => new(0xFFC4E6FF),
        _ => SKColors.White
    };

    public void SetColor(LevelDifficulty difficulty) => World.Find<Street>()?.Light(LightOf(difficulty));
}
