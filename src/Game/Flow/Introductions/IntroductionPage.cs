using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Play;

namespace CoachHop.Game.Flow;

/// <summary>Opens a page at the beginning of a level, if the level has something new to explain.</summary>
public sealed class IntroductionPage : Component
{
    // The Manager was created earlier, so its OnStart has already built the level.
    protected override void OnStart()
    {
        if (Manager.instance is { levelDesign: { } design } level && Introduction.For(level.levelNumber, design) is { } introduction)
            StartRoutine(WaitAndOpen(level, introduction));
    }

    /// <summary>Opens the introduction as soon as nothing else pauses the level: a new booster may be explained first.</summary>
    static IEnumerator<Wait> WaitAndOpen(Manager level, Introduction introduction)
    {
        yield return Wait.Until(() => !level.gamePaused);
        Open(introduction);
    }

    /// <summary>Opens the page, and pauses the level until the player has read it.</summary>
    static void Open(Introduction introduction)
    {
        if (introduction.Key is { } key)
            World.Current.Preferences.SetInt(key, 1);
        var page = Ui.Page(introduction.Title, Tone.Purple, canClose: false).PauseLevel(PauseReason.Introduction);
        IntroductionScene.Build(page.Body, introduction.Type);
        Ui.Label(page.Body, introduction.Text, 50, maxWidth: 720);
        Ui.Button(page.Body, "Got it!", Tone.Green, () =>
        {
            page.Close();
            if (introduction.Type == PanelType.Tutorial_ColorTile)
                HandTutorial.instance?.PlayAnimation();
        }, 560, 168);
        page.Open();
    }
}
