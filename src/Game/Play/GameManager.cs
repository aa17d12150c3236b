using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>Keeps the books at the end of a level.</summary>
public sealed class GameManager : Component
{
    public static GameManager? instance => World.Current.Instance<GameManager>();

    /// <summary>The player's coins, as the level scene shows them.</summary>
    public float money;

    /// <summary>The dynamic quest runs in this level.</summary>
    public bool dqStarted;
}
