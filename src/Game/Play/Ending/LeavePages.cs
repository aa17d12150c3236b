using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Play;

/// <summary>
/// Two pages about a level that isn't won: one asks before the player leaves the level, the other tells what losing it has cost.
/// </summary>
static class LeavePages
{
    static HeartControl? Hearts => NoADSControl.instance?.heartControl;
    static Icon HeartIcon => Hearts is { IsUnlimited: true } ? Icon.EndlessHeart : Icon.Heart;

    /// <summary>Asks whether the player really wants to leave a level that has begun.</summary>
    public static void Ask(UIManager level)
    {
        var page = Ui.Page("Leave level?", canClose: false).PauseLevel(PauseReason.Leaving);
        page.IsQuestion = true;
        var card = Ui.Card(page.Body);
        Ui.Icon(card, HeartIcon, 240).Owner.PunchScale(0.12f, 0.5).Delay(0.3).RealTime();
        Ui.Label(card, Hearts is { CanRefund: true } ? "You will lose a life." : "The passengers will miss you.", 48);
        Ui.Button(page.Body, "Stay", Tone.Green, () =>
        {
            page.Close();
            level.CloseSettingsBack();
        }, 640, 170);
        Ui.Button(page.Body, "Leave", Tone.Red, () =>
        {
            page.Close();
            level.ReturnMainMenuSettings();
        }, 400, 120).NeedsDeliberateTap = true;
        page.Open();
    }

    /// <summary>Tells the player that the level is lost and how many lives are left, and offers another try or the menu.</summary>
    public static void ShowLoss(UIManager level)
    {
        var page = Ui.Page("Not this time!", banner: level.PageTone, canClose: false);
        var card = Ui.Card(page.Body);
        var heart = Ui.Icon(card, HeartIcon, 280).Owner;
        heart.ShakeTurn(10, 0.7, 7).Delay(0.3).RealTime();
        if (Hearts is { CanRefund: true, IsUnlimited: false })
            Ui.Label(heart, "-1", style: TextStyles.On(Tone.Red, 130)).At(0, 8);
        // The number of lives can change while this page is open: without lives, "Try again" opens another page, which sells them.
        Ui.Label(card, " ", 48).BindText(DescribeLives);
        Ui.Button(page.Body, "Try again", Tone.Green, level.TryAgainButton, 640, 170, Icon.Reload);
        Ui.Button(page.Body, "Menu", Tone.Blue, level.ReturnMainMenu, 400, 120, Icon.Home);
        page.Open();
    }

    static string DescribeLives()
    {
        if (Hearts is { IsUnlimited: true })
            return "You have endless lives.";
        return Hearts?.Count switch
        {
            null or 0 => "That was your last life.",
            1 => "You have 1 life left.",
            var count => $"You have {count} lives left."
        };
    }
}
