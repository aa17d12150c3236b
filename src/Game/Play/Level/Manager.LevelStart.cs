using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

// What happens at the first move of a level.
partial class Manager
{
    /// <summary>
    /// Starts the clock after a move, unless it's running already. From the first move on the attempt counts: if the game is closed before
    /// the end of the level, the level is lost.
    /// </summary>
    void StartLevel()
    {
        if (UIManager.instance is not { timerOn: false } display || readyEnding)
            return;
        var isFirst = display.LevelStarted();
        Attempt.Begin();
        World.Preferences.SetFlag("LevelStarted", true);
        if (!isFirst)
            return;
        BubbleOffer.CountTry();
        EventHooks.OnFirstMove();
    }
}
