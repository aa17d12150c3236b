using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Play;

/// <summary>
/// Keeps track of the current level: how many tries it takes, how much time the player gets, and what a win or a loss changes.
/// </summary>
public sealed partial class GameManager : Component
{
    public static GameManager? instance => World.Current.Instance<GameManager>();

    static Preferences Stored => World.Current.Preferences;

    /// <summary>The player's coins.</summary>
    public float money => IAPController.Coins;

    /// <summary>The player's level number, updated as soon as the level is won.</summary>
    public int currentLvl { get; private set; }

    /// <summary>Whether the level has been won.</summary>
    public bool fin { get; private set; }

    /// <summary>
    /// Whether a win would now count as a win at the first try. It does if the player hasn't run out of time in this level yet, or has gone
    /// on with more time after that.
    /// </summary>
    public bool levelFirstTry { get; set; } = true;

    protected override void OnCreate()
    {
        currentLvl = LevelManager.CurrentLevel;
        if (StoreLevelSegmentation())
            InitializeTryToPassData();
    }
}
