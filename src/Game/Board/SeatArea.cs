using CoachHop.Engine;

namespace CoachHop.Game.Board;

/// <summary>A cell of the vehicle's floor in the scene.</summary>
public sealed class SeatArea : Component;
