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

    const string LessonKey = "LadderOffer_Tutorial";

    static string Title => Ladder.Version == 0 ? "Winding stairs" : "Treasure tower";
    static Tone FrameTone => Ladder.Version == 0 ? Tone.Teal : Tone.Purple;
    static Tone PaidTone => Ladder.Version == 0 ? Tone.Blue : Tone.Orange;

    /// <summary>
    /// Whether free steps are pink, so that they stand out. The settings can switch this on for players who have never paid.
    /// </summary>
    static bool HighlightsFreeSteps => GameController.instance is { CanShowProgressive: true };

    /// <summary>Whether the player has read the lesson about the ladder's sign, or has tapped the sign.</summary>
    public static bool IsIntroduced => World.Current.Preferences.GetFlag(LessonKey);

    public static void OnMenuBuilt()
    {
        Ladder.StartIfDue();
        if (!Ladder.CanClimb)
            return;
        var sign = MenuSigns.Add("ladder", Icon.Ladder, FrameTone, Open).WithTitle(Title).WithTimeLeft(Ladder.TimeLeft)
            .Introduce(LessonKey, "Climb from prize to prize!");
        if (Ladder.ProductOf(Ladder.Step) == null)
            sign.WithCount(() => 1);
    }

    public static void Open()
    {
        if (!Ladder.CanClimb)
            return;
        var page = Ui.Page(Title, FrameTone, HighlightsFreeSteps ? Tone.Pink : PaidTone);
        var before = Ladder.Step;
        var steps = Ladder.Version == 0 ? LadderStairs.Build(page) : LadderTower.Build(page);
        steps.Page = page;
        steps.Tones = (Free: HighlightsFreeSteps ? Tone.Pink : FrameTone, Paid: PaidTone);
        steps.Show();
        page.Reported(Name).Closed += () =>
        {
            if (Ladder.Step != before)
                MainAnimation.instance!.RebuildLater();
        };
        page.Open();
    }
}
