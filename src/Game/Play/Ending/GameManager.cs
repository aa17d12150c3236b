using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Play;

/// <summary>Keeps the books of the level scene: coins, attempts, and everything that a won or lost level changes.</summary>
public sealed partial class GameManager : Component
{
    public static GameManager? instance => World.Current.Instance<GameManager>();

    static Preferences Stored => World.Current.Preferences;

    /// <summary>The player's coins.</summary>
    public float money => IAPController.Coins;

    /// <summary>The player's level counter. It is one higher as soon as the level is won.</summary>
    public int currentLvl { get; private set; }

    /// <summary>The level has been won and booked.</summary>
    public bool fin { get; private set; }

    /// <summary>The player has not lost this level before.</summary>
    public bool levelFirstTry { get; set; } = true;

    protected override void OnCreate()
    {
        currentLvl = LevelManager.CurrentLevel;
        if (StoreLevelSegmentation())
            InitializeTryToPassData();
    }
}
