namespace CoachHop.Game.Board;

public enum LevelDifficulty { NONE = -1, Normal, Hard, VeryHard, StageLevel }
