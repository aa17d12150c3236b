using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using SkiaSharp;

namespace CoachHop.Game.Social;

// Shows the player's result in a finished contest at the top of the list. The final leaderboard follows below it.
public sealed partial class ContestBoard
{
    /// <summary>Number of places whose prize is shown as a chest. Other prizes are shown as a gift.</summary>
    const int Chests = 3;

    bool isClaiming;
    ContestResult? grantedResult;

    void ShowResult(ContestResult over)
    {
        shownResult = over;
        MakeBoard(look with { HasResultArea = true, HeaderHeight = 0, Prize = null });
        var rows = contest.RowsOf(over.run);
        board!.Show(rows);
        var lead = Ui.Column(board.ResultArea, 30).At(0, 0);
        if (over.HasPrize)
            ShowPrize(lead, over, rows);
        else
            ShowConsolation(lead, rows);
        var button = Ui.Button(lead, over.HasPrize ? "Open" : "Continue", Tone.Green, () => { }, 560, 156).WithKeys(Key.Enter, Key.Space);
        button.Tapped = () =>
        {
            button.IsInteractable = false;
            ClaimTapped?.Invoke();
            if (over.HasPrize)
                World.FireAndForget(Claim());
            else
            {
                // There is no prize, so the player needn't wait for the services' answer.
                World.FireAndForget(contest.Claim());
                Leave();
            }
        };
    }

    void ShowPrize(SceneObject lead, ContestResult over, IReadOnlyList<BoardPlayer> rows)
    {
        // Without a podium, the player's own row shows whose prize this is.
        if (!look.HasPodium && rows.OwnRow is { } own)
            new BoardRow(look.Icon, BoardRow.MeasureScores([own]))
                .Fill(Ui.Element(lead, "Row", BoardRow.Width, BoardRow.Height), over.place, own, isYou: true);
        Ui.Rays(board!.ResultArea, 620, SKColors.White.Fade(0.3f)).At(0, 60).Owner.SiblingIndex = 0;
        Ui.Label(lead, words.PrizeTitle(over.place), style: TextStyles.Prize(84));
        var chest = Ui.Icon(lead, over.place <= Chests ? Rewards.ChestIconsOf(Chests - over.place).Shut : Icon.Gift, 380).Owner;
        chest.PopUp(0.5, 0.5);
        var kinds = Rewards.CountKinds(over.prize);
        var prizes = Ui.Grid(lead, kinds, Math.Min(152, 860 / kinds));
        Rewards.Show(prizes, over.prize);
    }

    /// <summary>
    /// Shows the result of a player who has won no prize. The rows above and below the player's are shown, too. Otherwise the player would
    /// seem to be last.
    /// </summary>
    void ShowConsolation(SceneObject lead, IReadOnlyList<BoardPlayer> rows)
    {
        Ui.Label(lead, words.OverText, style: TextStyles.On(Tone.Navy, 68));
        var place = rows.Place;
        if (place == 0)
        {
            Ui.Label(lead, words.NextText, style: TextStyles.On(Tone.Navy, 48), maxWidth: 900);
            return;
        }
        var row = new BoardRow(look.Icon, BoardRow.MeasureScores(rows));
        var from = Math.Clamp(place - 1, 1, Math.Max(1, rows.Count - 2));
        foreach (var at in Enumerable.Range(from, Math.Min(3, rows.Count)))
            row.Fill(Ui.Element(lead, "Row", BoardRow.Width, BoardRow.Height), at, rows[at - 1], at == place);
        var isInUpperHalf = place * 2 <= rows.Count;
        var praise = rows[place - 1].score > 0 && isInUpperHalf ? ": well driven!" : ".";
        Ui.Label(lead, $"{Rivals.OrdinalOf(place)} of {rows.Count}{praise}\n{words.NextText}",
            style: TextStyles.On(Tone.Navy, 48), maxWidth: 900);
    }

    async Task Claim()
    {
        isClaiming = true;
        var refusal = await contest.Claim();
        isClaiming = false;
        if (!IsAlive)
            return;
        if (grantedResult is { } won)
            RewardPage.Open(won.prize, chest: won.place <= Chests ? Chests - won.place : null).Closed += Leave;
        else if (refusal != null)
            Links.ShowMessage($"{contest.Title} Error", refusal).Closed += Leave;
        else
            Leave();
    }

    void Leave()
    {
        grantedResult = null;
        if (IsAlive)
            ResultClosed?.Invoke();
        if (!IsAlive)
            return;
        Refresh();
        Ask();
    }
}
