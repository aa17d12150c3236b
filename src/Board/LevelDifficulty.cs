namespace CoachHop.Board;

public enum LevelDifficulty { NONE = -1, Normal, Hard, VeryHard, StageLevel }

public static class LevelDifficulties
{
    /// <summary>
    /// Returns the one of the four values that belongs to this difficulty. <see cref="LevelDifficulty.NONE"/> counts as normal.
    /// </summary>
    public static T Pick<T>(this LevelDifficulty difficulty, T normal, T hard, T veryHard, T staged) => difficulty switch
    {
        LevelDifficulty.Hard => hard,
        LevelDifficulty.VeryHard => veryHard,
        LevelDifficulty.StageLevel => staged,
        _ => normal
    };
}
