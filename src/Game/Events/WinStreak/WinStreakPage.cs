using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Events;

/// <summary>
/// Shows the win streak in the menu: the sign that opens it, and the page on which the player sees the road and opens its chests.
/// </summary>
public static class WinStreakPage
{
    public static void InMenu()
    {
        RewardPage.InTurn(WinStreak.Settle(), "You still had unopened chests from your last win streak.");
        if (!WinStreak.IsOn || WinStreak.IsDone)
            return;
        var sign = MenuSigns.Add("winStreak", Icon.Flag, Tone.Green, Open).Named("Win streak").Counts(() => WinStreak.Waiting)
            .Boasts(WinStreak.Count).Introduce("WinStreak_TutorialShown", "Win levels in a row!");
        // At the end of the road, the player can only open the chests that are left, so the sign shows no time.
        if (WinStreak.Count == WinStreak.Steps)
            sign.Says(() => "Claim!");
        else
            sign.Until(WinStreak.Left);
        if (WinStreak.HasNews)
            MainAnimation.instance!.AddFunction(Open, MenuTurn.Result);
    }

    static void Open()
    {
        var page = Ui.Page("Win streak", Tone.Green);
        Ui.Time(page.Body, () => WinStreak.Left);
        Ui.Label(page.Body, "Win levels in a row to climb. Lose one, and you drop to the last chest.", 40, widest: 800);
        StreakRoad.Build(page.Body, chest =>
        {
            page.Close();
            // Opens all chests together. Opening them one after another would only take the player's time.
            RewardPage.Open(WinStreak.OpenAll(), chest.Kind).Closed += MainAnimation.instance!.RebuildLater;
        });
        page.Open();
    }
}
