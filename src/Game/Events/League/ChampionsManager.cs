using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>The champions league, which the best players play after the ordinary levels.</summary>
public sealed class ChampionsManager : Component
{
    public static ChampionsManager? Instance => World.Current.Instance<ChampionsManager>();

    /// <summary>The player takes part in the league.</summary>
    public new bool IsStarted => World.Preferences.GetFlag("endgame_active");

    /// <summary>The number of the season.</summary>
    public int currentLeague => World.Preferences.GetInt("endgame_league_counter", 1);

    /// <summary>The player's level within the league.</summary>
    public int CurrentLevel
    {
        get => World.Preferences.GetInt("EndGame_LEVEL", 1);
        set => World.Preferences.SetInt("EndGame_LEVEL", value);
    }

    /// <summary>The cruise of the league runs. None has begun yet.</summary>
    public bool cruiseEventStarted => false;

    /// <summary>The factor on what the cruise pays.</summary>
    public int multiplier => 1;

    /// <summary>An ordinary level was won.</summary>
    public void LevelWin() { }

    /// <summary>A level was won; in the league it counts there.</summary>
    public void LevelFinished()
    {
        if (IsStarted)
            CurrentLevel++;
    }

    protected override void OnCreate() => StayAlone();
}
