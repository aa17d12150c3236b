/*
 * Draws one card per month, with up to three players side by side on each. PlayersBoard builds the
 * board with Look, then passes it to Fill, which gives the board a callback that builds the row
 * for an index and calls Show for each place. Nothing is sorted here: the order of the asset's
 * lists decides which month comes first and who gets which medal.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>Fills a leaderboard with the hall of fame: the players who won the most levels in each of the last months.</summary>
static class HallOfFame
{
    const float Height = 384, GapAbove = 30, ColumnWidth = 309;

    public static BoardLook Look => new(Tone.Blue) { HasPodium = false, AddBackdrop = BoardScenes.AddHallOfFame };

    public static void Fill(BoardView board)
    {
        var months = Assets.HallOfFame.montlyPlayers;
        var me = SocialPlayer.Me.socialId;
        board.Show(months.Count, Height + GapAbove, 0, (row, index) =>
        {
            // The row is 414 high and the card 384, so moving the card down by 15 puts the whole
            // gap of 30 above it.
            var card = Ui.Tile(row, BoardRow.Width, Height, Tone.Cream).At(0, -GapAbove / 2);
            // If a month has fewer than three players, the other places stay empty.
            foreach (var (place, who) in months[index].player.Take(3).Index())
            {
                // Places count from 0, so the columns lie at -309, 0 and 309, with the winner on
                // the left.
                var it = Ui.Element(card, $"Place {place + 1}", ColumnWidth - 20, 316).At((place - 1) * ColumnWidth, -8);
                // Without the check for an empty id, a player without an id would match entries
                // that have none either.
                Show(it, place, who, isYou: me != "" && who.socialId == me);
            }
            var title = Ui.Element(card, "Month", 352, 76).At(0, -14, 0.5f, 1);
            var tone = index == 0 ? Tone.Orange : Tone.Purple;
            title.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, tone));
            Ui.Label(title, months[index].month, style: TextStyles.On(tone, 46)).In(320, 64).At(0, 2);
            if (index == 0)
                Ui.Button(card, Icon.Info, Tone.Blue, Explain, 80).At(-30, -24, 1, 1);
            card.Add<WhenDrawn>();
        });
    }

    static void Show(SceneObject it, int place, BoardPlayer who, bool isYou)
    {
        if (isYou)
            Ui.Tile(it, it.Box!.Size.X, it.Box.Size.Y, Tone.Green).At(0, 0);
        TextStyle Style(float size) => isYou ? TextStyles.On(Tone.Green, size) : TextStyles.Plain(size);
        Faces.Put(it, who, 146, isYou).At(0, 48);
        // This relies on the silver and bronze medals following the gold one directly in Icon.
        Ui.Icon(it, Icon.GoldMedal + place, 92).At(-104, 96);
        Faces.AddName(it, who, Style(44), isYou).In(ColumnWidth - 40, 56).At(0, -76);
        var score = Ui.Row(it, 10).At(0, -128);
        Ui.Icon(score, Icon.Trophy, 56);
        Ui.Label(score, Counter.FormatAmount(who.score), style: Style(42));
    }

    static void Explain() =>
        Links.ShowMessage("Hall of fame", "Each month, the three players who won the most levels are honoured here. "
            + "The computer plays everyone else here, too.");
}
