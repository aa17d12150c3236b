namespace CoachHop.Game.Board;

public enum LevelDifficulty { NONE = -1, Normal, Hard, VeryHard, StageLevel }

public static class LevelDifficulties
{
    /// <summary>What a level of this difficulty is worth, where that is all there is to say.</summary>
    public static T Pick<T>(this LevelDifficulty difficulty, T normal, T hard, T veryHard, T staged) => difficulty switch
    {
        LevelDifficulty.Hard => hard,
        LevelDifficulty.VeryHard => veryHard,
        LevelDifficulty.StageLevel => staged,
        _ => normal
    };
}
