/*
 * Gives each report its event name and parameters, then hands it to one of two senders.
 * ReportPlain sends the publisher only those parameters, with the stored level. FrameSelected
 * alone goes through Report, which also adds the state of the Champions League and, once the
 * analytics service is ready, sends it a copy.
 */
using CoachHop.Game.Flow;
using CoachHop.Game.PublisherSdk;
using static CoachHop.Game.Foundation.EventState;

namespace CoachHop.Game.Foundation;

// Reports about scenes, the profile, the question about the player's age, and the difficulty.
public sealed partial class EventManager
{
    public void MainMenuLoaded() => ReportPlain("MainMenuLoaded");

    public void LevelLoaded() => ReportPlain("LevelLoaded");

    public void BadgeUnlocked(string badgeName) => ReportBadge("BadgeUnlocked", badgeName);
    public void BadgeUnequipped(string badgeName) => ReportBadge("BadgeUnequipped", badgeName);

    /// <summary>
    /// A swap gives two events, the new badge first: replacing A with B sends BadgeEquipped with B,
    /// then BadgeUnequipped with A.
    /// </summary>
    public void BadgeEquipped(string oldBadge, string newBadge)
    {
        ReportBadge("BadgeEquipped", newBadge);
        BadgeUnequipped(oldBadge);
    }

    public void FrameSelected(int frame) => Report("Frame_Selected", StoredLevel, Params.New().Set("fID", frame), ("fID", frame));

    public void AgeGateAgeSelected(string ageGroup) => ReportPlain("age_selected", Params.New().Set("age_group", ageGroup));

    public void AgeGateContinueClicked(bool isUnderage) =>
        ReportPlain("age_gate_continue_clicked", Params.New().Set("is_underage", isUnderage.ToString()));

    public void AgeGateUpdateClicked() => ReportPlain("age_gate_update_clicked", Params.New());

    public void DynamicDifficultySegmentChanged(int segment) =>
        ReportPlain("DynamicDifficultySegmentChanged", Params.New().Set("segment", segment));

    /// <summary>Reports that the time bonus of a level is about to be calculated.</summary>
    public void TBBTest() => ReportPlain("Dynamic_Difficulty_Calculations_Will_Made");

    public void ProgressiveImpression(string source)
    {
        // Without a GameController the pattern doesn't match, so Active is sent as "False" and the
        // impression is still reported.
        var isActive = GameController.instance is { CanShowProgressive: true };
        ReportPlain("progressive_impression", Params.New().Set("Source", source).Set("Active", isActive.ToString()));
    }

    static void ReportBadge(string name, string badgeName) => ReportPlain(name, Params.New().Set("BadgeName", badgeName));
}
