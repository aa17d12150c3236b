/*
 * Settles the event whenever the menu is built, then lets the event's state decide what the sign
 * shows and where the player goes. An offered race leads, by a tap or a queued popup, to the
 * invitation, whose button joins the race and opens the river. In other states the sign skips the
 * invitation, and a finished race opens the river by itself once the menu's animations are
 * complete.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>
/// Leads from the menu to the canoe clash event: through a menu sign, through an invitation and, when a race is over, automatically.
/// </summary>
public static class CanoePage
{
    public const string SceneName = "CanoeScene";

    public static void OnMenuBuilt()
    {
        CanoeClash.Settle();
        if (CanoeClash.State == CanoeState.None)
            return;
        var sign = MenuSigns.Add("canoe", Icon.Canoe, Tone.Teal, Open).WithTitle("Canoe clash");
        switch (CanoeClash.State)
        {
            case CanoeState.Offered:
                sign.WithTimeLeft(CanoeClash.TimeLeft, "Join").Introduce("CanoeClashLogoTut", "Race down the river!");
                // CountVisit runs only when the flag is already set, so menu visits before that
                // aren't counted.
                if (World.Current.Preferences.GetFlag("CanoeClashLogoTut") && CanoeClash.CountVisit())
                    MainAnimation.instance!.AddFunction(Open, PopupOrder.Invitation);
                break;
            case CanoeState.Racing:
                // Read once, so the sign keeps showing the place from when the menu was built.
                var place = CanoeClash.Place;
                sign.WithTimeLeft(CanoeClash.TimeLeft).WithRank(() => place);
                break;
            default:
                sign.WithText(() => "Finished").WithCount(() => 1);
                // The scene of the canoe race replaces the menu, so the menu shows everything that is new first.
                MainAnimation.instance!.OnAnimationComplete += GoToRiver;
                break;
        }
    }

    static void Open()
    {
        if (CanoeClash.State == CanoeState.Offered)
            Invite();
        else
            GoToRiver();
    }

    static void GoToRiver() => MainAnimation.OpenSideScene(SceneName);

    static void Invite()
    {
        CanoeClash.MarkInvited();
        var page = Ui.Page("Canoe clash", Tone.Teal, Tone.Orange);
        Ui.Countdown(page.Body, () => CanoeClash.TimeLeft);
        CanoeFilm.Build(page.Body, CanoeClash.Stage);
        Ui.Label(page.Body, CanoeClash.TaskText, 42, maxWidth: 790);
        var chests = Ui.Row(page.Body, 36);
        // Places count from 0, so this order puts the second chest on the left, the larger first
        // one in the middle and the third on the right.
        foreach (var place in (int[])[1, 0, 2])
        {
            var cell = Ui.Grid(chests, 1, place == 0 ? 190 : 156);
            Rewards.Chest(cell, CanoeClash.Chests[place], RewardState.Plain, Rivals.OrdinalOf(place + 1), () => { }, 2 - place);
        }
        var button = Ui.Button(page.Body, "Join", Tone.Green, () =>
        {
            CanoeClash.Join();
            GoToRiver();
        }, 560, 168).DisableAfter(CanoeClash.TimeLeft);
        if (CanoeClash.HasGift)
            Rewards.ShowGift(button, CanoeClash.GiftMinutes);
        page.Open();
    }
}
