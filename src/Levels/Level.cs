using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>The design of a level with the moves that win it, if they are known.</summary>
public sealed record Level(LevelDesign Design, List<Move> Solution);
