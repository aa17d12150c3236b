namespace CoachHop.Board;

/// <summary>Level designs in reserve. When the design of a scheduled level is missing, the next one of these is played instead.</summary>
public sealed class LevelData
{
    public List<LevelDesign> levelDesignList = [];
}
