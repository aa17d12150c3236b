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
    ContestEnd? given;

    void ShowEnd(ContestEnd over)
    {
        end = over;
        MakeBoard(look with { HasLead = true, Head = 0, Prize = null });
        var rows = contest.RowsOf(over.run);
        board!.Show(rows);
        var lead = Ui.Column(board.Lead, 30).At(0, 0);
        if (over.HasPrize)
            ShowPrize(lead, over, rows);
        else
            Console(lead, rows);
        var button = Ui.Button(lead, over.HasPrize ? "Open" : "Continue", Tone.Green, () => { }, 560, 156).Keys(Key.Enter, Key.Space);
        button.Tapped = () =>
        {
            button.Interactable = false;
            Taken?.Invoke();
            if (over.HasPrize)
                World.Run(Claim());
            else
            {
                // There is no prize, so the player needn't wait for the services' answer.
                World.Run(contest.Claim());
                Leave();
            }
        };
    }

    void ShowPrize(SceneObject lead, ContestEnd over, IReadOnlyList<BoardPlayer> rows)
    {
        // Without a podium, the player's own row shows whose prize this is.
        if (!look.HasPodium && rows.Own is { } own)
            new BoardRow(look.Icon, BoardRow.Measure([own]))
                .Fill(Ui.Element(lead, "Row", BoardRow.Width, BoardRow.Height), over.place, own, isYou: true);
        Ui.Rays(board!.Lead, 620, SKColors.White.Fade(0.3f)).At(0, 60).Owner.SiblingIndex = 0;
        Ui.Label(lead, words.NameOf(over.place), style: Letters.Prize(84));
        var chest = Ui.Icon(lead, over.place <= Chests ? Rewards.ChestOf(Chests - over.place).Shut : Icon.Gift, 380).Owner;
        chest.PopUp(0.5, 0.5);
        var kinds = RewardRow.All.Count(row => row.In(over.prize) > 0);
        var prizes = Ui.Grid(lead, kinds, Math.Min(152, 860 / kinds));
        Rewards.Show(prizes, over.prize);
    }

    /// <summary>
    /// Comforts a player who has won no prize. It shows the player's row between the rows above and below it. Otherwise the player would
    /// seem to be last.
    /// </summary>
    void Console(SceneObject lead, IReadOnlyList<BoardPlayer> rows)
    {
        Ui.Label(lead, words.Over, style: Letters.On(Tone.Navy, 68));
        if (rows.Place is > 0 and var place)
        {
            var row = new BoardRow(look.Icon, BoardRow.Measure(rows));
            var from = Math.Clamp(place - 1, 1, Math.Max(1, rows.Count - 2));
            foreach (var at in Enumerable.Range(from, Math.Min(3, rows.Count)))
                row.Fill(Ui.Element(lead, "Row", BoardRow.Width, BoardRow.Height), at, rows[at - 1], at == place);
            var praise = rows[place - 1].score > 0 && place * 2 <= rows.Count ? ": well driven!" : ".";
            Ui.Label(lead, $"{Rivals.NameOf(place)} of {rows.Count}{praise}\n{words.Next}", style: Letters.On(Tone.Navy, 48), widest: 900);
        }
        else
            Ui.Label(lead, words.Next, style: Letters.On(Tone.Navy, 48), widest: 900);
    }

    async Task Claim()
    {
        isClaiming = true;
        var refusal = await contest.Claim();
        isClaiming = false;
        if (!IsAlive)
            return;
        if (given is { } won)
            RewardPage.Open(won.prize, chest: won.place <= Chests ? Chests - won.place : null).Closed += Leave;
        else if (refusal != null)
            Links.Tell($"{contest.Title} Error", refusal).Closed += Leave;
        else
            Leave();
    }

    void Leave()
    {
        given = null;
        if (IsAlive)
            Done?.Invoke();
        if (!IsAlive)
            return;
        Follow();
        Ask();
    }
}
