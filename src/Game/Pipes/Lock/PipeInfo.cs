/*
 * Builds and opens a page that explains the pipe game, adding a picture, three rule rows, a card
 * with the moves for wins in a row, and a closing button before the page is shown.
 */
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Pipes;

/// <summary>Explains the pipe game.</summary>
static class PipeInfo
{
    public static void Open()
    {
        var page = Ui.Page("Open the gate!", Tone.Teal, Tone.Orange, canClose: false);
        Ui.Picture(page.PictureArea, PipeRulePictures.Prize).At(0, -16);
        AddRule(page.Body, PipeRulePictures.Turning, "Tap pipes and fountains.\nEach turn costs a move.");
        AddRule(page.Body, PipeRulePictures.Watering, "Bring the water to all fountains of its colour.");
        AddRule(page.Body, PipeRulePictures.Gate, "Each stage opens a bolt.\nThree open the gate!");
        AddMoves(Ui.Card(page.Body, 800, spacing: 16));
        // The page is created with canClose false, so this button is given page.Close to let the
        // player leave.
        Ui.Button(page.Body, "Got it!", Tone.Green, page.Close, 560, 160);
        page.Open();
    }

    static void AddRule(SceneObject parent, Picture picture, string text)
    {
        var row = Ui.Element(parent, "Rule", 800, 154);
        row.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Card(w, h));
        Ui.Picture(row, picture).At(130, 0, 0);
        Ui.Label(row, text, 42).In(530, 120, wrap: true).At(514, 0, 0);
    }

    /// <summary>Shows how many moves the player gets for winning several levels in a row.</summary>
    static void AddMoves(SceneObject card)
    {
        Ui.Label(card, "Win levels in a row for more moves:", 42).In(720, 54);
        var row = Ui.Row(card, 48);
        // Each read of MovesPerWin builds a new list from the settings, so one copy serves both
        // the loop and the test for the last entry.
        var movesPerWin = PipeEvent.MovesPerWin;
        foreach (var (i, count) in movesPerWin.Index())
        {
            var column = Ui.Column(row, 8);
            // The last entry also covers all further wins, hence its plus sign: moves of 2, 3 and
            // 5 are labelled "1 win", "2 wins" and "3+ wins".
            var wins = i == 0 ? "1 win"
                : i < movesPerWin.Count - 1 ? $"{i + 1} wins"
                : $"{i + 1}+ wins";
            Ui.PrizeCell(column, Icon.Valve, $"+{count}");
            Ui.Label(column, wins, 36);
        }
    }
}
