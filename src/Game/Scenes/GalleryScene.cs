/*
 * Turns each entry of Drawings.Pages into a picture the size of the view, and shows one at a time.
 * Both buttons and the first display go through Turn, which keeps picture and name in step. There
 * must be at least one page.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Gallery;

namespace CoachHop.Game.Scenes;

/// <summary>Shows the pages of the gallery in the window, with buttons to the previous and the next page.</summary>
public static class GalleryScene
{
    public const string Name = "Gallery";

    public static void Build()
    {
        var canvas = Ui.Canvas("Interface");
        var pages = Drawings.Pages.Select(page => new Picture(page.Key, new(0, 0, View.Width, View.Height), page.Value)).ToList();
        var shown = Ui.Picture(canvas, pages[0]).At(0, 92);
        shown.Owner.LocalScale = new(0.9f);
        // Assigned only after the first button, whose action already refers to it through Turn.
        Label name = null!;
        var number = 0;

        var row = Ui.Row(canvas).At(0, 92, 0.5f, 0);
        Ui.Button(row, Icon.Back, Tone.Blue, () => Turn(-1), 120);
        name = Ui.Label(row, "", style: TextStyles.On(Tone.Navy, 52)).In(420, 100);
        Ui.Button(row, Icon.Next, Tone.Blue, () => Turn(1), 120);
        Turn(0);

        void Turn(int by)
        {
            // Adding the count keeps the sum from going negative: with 12 pages, going back from 0
            // gives 11.
            number = (number + by + pages.Count) % pages.Count;
            shown.Picture = pages[number];
            name.Text = pages[number].Name;
        }
    }
}
