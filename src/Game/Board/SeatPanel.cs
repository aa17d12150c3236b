using CoachHop.Engine;

namespace CoachHop.Game.Board;

/// <summary>The board of one vehicle in the scene. Its rules and its state live in <see cref="State"/>.</summary>
public sealed class SeatPanel : Component
{
    public BoardState State { get; set; } = null!;
}
