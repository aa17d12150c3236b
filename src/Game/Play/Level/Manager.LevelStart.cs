using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>What the first move of a level sets going.</summary>
partial class Manager
{
    /// <summary>
    /// A seat was moved: the clock runs. From the first move on the attempt counts, and a game that is closed before the level's end has
    /// lost it.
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
        EventHooks.FirstMove();
    }
}
