using CoachHop.Art;
using CoachHop.Game.Flow;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Economy;

/// <summary>
/// The debug page for offers. Testers can open each offer on any day, see it as players of another segment do, and go to any step of the
/// ladder. The debug page "Calendar" changes the date.
/// </summary>
static class OfferTools
{
    public static void Fill(DebugPage page)
    {
        page.AddText(() => $"Segment {SegmentationManager.Instance?.StartSegment}, "
            + $"ladder {Ladder.Version}, step {Ladder.Step + 1} of {Ladder.Steps.Count}");
        page.AddButtons(Offer.All.Select(offer => (offer.SignName, InMenu(page, () => OfferPages.Open(offer, null)))));
        page.AddNumber("Segment", "0 to 3", segment => SegmentationManager.Instance?.StartSegment = segment);
        page.AddNumber("Ladder step", "from 1", step => Ladder.GoTo(Ladder.Version, step - 1));
        page.AddButton("The other ladder", () => Ladder.GoTo(1 - Ladder.Version, 0));
        page.AddButton("Open the ladder", InMenu(page, LadderPage.Open), Tone.Green);
    }

    static Action InMenu(DebugPage page, Action open) => () =>
    {
        page.Panel.Close();
        if (MainAnimation.instance != null)
            open();
    };
}
