using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>Adds the ladder to the menu: a sign, and the page on which the player climbs from prize to prize.</summary>
static class LadderPage
{
    /// <summary>The name of the ladder in reports and in the list of offers that open by themselves.</summary>
    public const string Name = "Ladder";

    const string Lesson = "LadderOffer_Tutorial";

    static string Title => Ladder.Version == 0 ? "Winding stairs" : "Treasure tower";
    static Tone Frame => Ladder.Version == 0 ? Tone.Teal : Tone.Purple;
    static Tone Paid => Ladder.Version == 0 ? Tone.Blue : Tone.Orange;

    /// <summary>
    /// Whether free steps are pink, so that they stand out. The settings can switch this on for players who have never paid.
    /// </summary>
    static bool IsFestive => GameController.instance is { CanShowProgressive: true };

    /// <summary>Whether the player has read the lesson about the ladder's sign, or has tapped the sign.</summary>
    public static bool IsIntroduced => World.Current.Preferences.GetFlag(Lesson);

    public static void InMenu()
    {
        Ladder.Settle();
        if (!Ladder.IsOn)
            return;
        var sign = MenuSigns.Add("ladder", Icon.Ladder, Frame, Open).Named(Title).Until(Ladder.Left)
            .Introduce(Lesson, "Climb from prize to prize!");
        if (Ladder.ProductOf(Ladder.Step) == null)
            sign.Counts(() => 1);
    }

    public static void Open()
    {
        if (!Ladder.IsOn)
            return;
        var (page, before) = (Ui.Page(Title, Frame, IsFestive ? Tone.Pink : Paid), Ladder.Step);
        var steps = Ladder.Version == 0 ? LadderStairs.Build(page) : LadderTower.Build(page);
        (steps.Page, steps.Tones) = (page, (IsFestive ? Tone.Pink : Frame, Paid));
        steps.Show();
        page.Reported(Name).Closed += () =>
        {
            if (Ladder.Step != before)
                MainAnimation.instance!.RebuildLater();
        };
        page.Open();
    }
}
