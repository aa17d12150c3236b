using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>Chooses the ground on which a level of several vehicles is played. There is one ground so far.</summary>
public sealed class GroundSkinManager : Component
{
    /// <param name="colorIndex">The level's difficulty.</param>
    public void SetColor(int colorIndex) { }
}
