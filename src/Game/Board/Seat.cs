using CoachHop.Engine;

namespace CoachHop.Game.Board;

/// <summary>A seat in the scene.</summary>
public sealed class Seat : Component;
