using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>Shows what the player would lose together with the level, and asks whether to give up.</summary>
static class StakesPage
{
    /// <param name="stakes">What the player would lose, the most important first.</param>
    /// <param name="isLost">Whether the level is lost already, so that the player has to pay to go on.</param>
    public static void Open(UIManager level, IReadOnlyList<FailStake> stakes, bool isLost)
    {
        var page = Ui.Page("Don't give up!", banner: level.PageTone, canClose: false).PauseLevel(PauseReason.Leaving);
        page.IsQuestion = true;
        Ui.Label(page.Body, "If you give up, you'll lose");
        var list = Ui.Card(page.Body);
        // Six rows have to be lower than usual. Otherwise the page would be so tall that its title reached the coin counter at the top.
        var height = stakes.Count > 5 ? 96 : 120;
        foreach (var stake in stakes)
            Add(list, stake, height);
        if (isLost)
        {
            level.KeepPlayingButton(page.Body);
            if (stakes is not [{ HidesRewardedAd: true }])
                level.KeepPlayingButtonAD(page.Body);
        }
        else
            Ui.Button(page.Body, "Keep playing", Tone.Green, page.Close, 640, 170);
        Ui.Button(page.Body, "Give up", Tone.Red, () =>
        {
            page.Close();
            level.GiveUp();
        }, 400, 120).NeedsDeliberateTap = true;
        page.Open();
    }

    static void Add(SceneObject list, FailStake stake, float height)
    {
        var amount = stake.Amount;
        var row = Ui.Element(list, "Stake", 700, height);
        Ui.Icon(row, stake.Icon, 106).At(54, 0, 0);
        var room = amount == "" ? 556 : 416;
        Ui.Label(row, stake.Name, style: TextStyles.Plain(46) with { HorizontalAlign = TextAlign.Start }).In(room, 110, wrap: true)
            .At(144 + room / 2, 0, 0);
        if (amount != "")
            Ui.Label(row, amount, style: TextStyles.Prize(72)).In(116, 100).At(-58, 0, 1);
    }
}
