namespace CoachHop.Game.Board;

/// <summary>The backup designs. When the design of a scheduled level is missing, the next of them is played instead.</summary>
public sealed class LevelData
{
    public List<LevelDesign> levelDesignList = [];
}
