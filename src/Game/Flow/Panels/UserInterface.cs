using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Flow;

/// <summary>What is laid over a level to explain or to give something.</summary>
public sealed class UserInterface : Component
{
    public static UserInterface? instance => World.Current.Instance<UserInterface>();

    NewUIManager Stack => Get<NewUIManager>()!;

    public static UserInterface Build()
    {
        var canvas = Ui.Canvas("Introductions", Layer.Pages);
        canvas.Add<NewUIManager>();
        return canvas.Add<UserInterface>();
    }

    /// <summary>Explains something new, and remembers that it did.</summary>
    public void Show(Introduction introduction)
    {
        if (introduction.Key is { } key)
            World.Preferences.SetInt(key, 1);
        var panel = Ui.Panel(Owner, introduction.Title, Tone.Purple, closes: false);
        IntroductionScene.Build(panel.Body, introduction.Type);
        Ui.Label(panel.Body, introduction.Text, 50, widest: 720);
        Ui.Button(panel.Body, "Got it!", Tone.Green, () => Close(introduction.Type), 560, 168);
        Stack.RegisterPanel(introduction.Type, panel);
        Stack.ShowPanel(introduction.Type);
    }

    /// <summary>Gives a booster that the player has earned by watching an ad.</summary>
    /// <param name="claimed">Puts it on its button.</param>
    public void ShowClaimPanel(int boosterId, Icon icon, Tone tone, Action claimed)
    {
        var panel = Ui.Panel(Owner, "For you!", Tone.Orange, closes: false).Shine();
        Ui.Icon(Ui.Tile(panel.Body, 360, 360, tone), icon, 250).At(0, 10);
        Ui.Button(panel.Body, "Claim", Tone.Green, () =>
        {
            claimed();
            Stack.HideCurrentPanel();
            EventManager.instance?.ClaimClicked(boosterId);
        }, 560, 168);
        Stack.RegisterPanel(PanelType.Rewarded_Booster_Claim, panel);
        Stack.ShowPanel(PanelType.Rewarded_Booster_Claim);
        EventManager.instance?.BoosterClaimPopupShown(boosterId);
    }

    // The level has been built by now.
    protected override void OnStart()
    {
        if (Manager.instance is { levelDesign: { } design } level && Introduction.For(level.levelNumber, design) is { } introduction)
            Start(ShowNext(level, introduction));
    }

    /// <summary>A new booster may be explained in the same level. One thing comes after the other.</summary>
    IEnumerator<Wait> ShowNext(Manager level, Introduction introduction)
    {
        yield return Wait.Until(() => !level.gamePaused);
        Show(introduction);
    }

    void Close(PanelType type)
    {
        Stack.HideCurrentPanel();
        if (type == PanelType.Tutorial_ColorTile)
            HandTutorial.instance?.PlayAnimation();
    }
}
