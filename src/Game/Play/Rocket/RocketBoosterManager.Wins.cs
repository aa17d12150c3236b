using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>Where the meter has to be earned: it then works only after a number of won levels, until one is lost.</summary>
partial class RocketBoosterManager
{
    /// <summary>The wins that a loss in this level has taken.</summary>
    int? lostWins;

    static int MissingWins => Config.IsSuperPowerUpActive
        ? Config.SuperPowerUpActivateWinCount - StoredPreferencesManager.GetRocketBoosterSuperPowerUpWinCount() : 0;

    void CountWins(bool isWin)
    {
        if (!Config.IsSuperPowerUpActive)
            return;
        var (wins, needed) = (StoredPreferencesManager.GetRocketBoosterSuperPowerUpWinCount(), Config.SuperPowerUpActivateWinCount);
        if (isWin)
        {
            StoredPreferencesManager.SetRocketBoosterSuperPowerUpConsecutiveWinCount(Math.Clamp(wins + 1, 0, needed));
            // The menu tells that it has become active.
            if (wins < needed && wins + 1 >= needed)
                StoredPreferencesManager.SetRocketBoosterSuperPowerUpActiveShown(false);
            return;
        }
        lostWins = wins;
        LosePower();
    }

    /// <summary>A lost level takes the meter away once it works; wins on the way there stay.</summary>
    public static void LosePower()
    {
        if (Config.IsSuperPowerUpActive && MissingWins <= 0)
            StoredPreferencesManager.SetRocketBoosterSuperPowerUpConsecutiveWinCount(0);
    }

    void GiveWinsBack()
    {
        if (lostWins is { } wins)
            StoredPreferencesManager.SetRocketBoosterSuperPowerUpConsecutiveWinCount(wins);
        lostWins = null;
    }
}
