namespace CoachHop.Game.Board;

/// <summary>Designs to fall back on, by position, when the scheduled one is missing.</summary>
public sealed class LevelData
{
    public List<LevelDesign> levelDesignList = [];
}
