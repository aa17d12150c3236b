using CoachHop.Engine;

namespace CoachHop.Game.EventsCompetitive;

/// <summary>The champions league, which the best players play after the ordinary levels.</summary>
public sealed class ChampionsManager : Component
{
    public static ChampionsManager? Instance => World.Current.Instance<ChampionsManager>();

    /// <summary>The player takes part in the league.</summary>
    public new bool IsStarted => World.Preferences.GetInt("endgame_active") == 1;

    /// <summary>The number of the season.</summary>
    public int currentLeague => World.Preferences.GetInt("endgame_league_counter", 1);

    protected override void OnCreate()
    {
        if (Instance != this)
            Owner.Destroy();
        else
            Owner.Persist();
    }
}
