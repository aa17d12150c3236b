using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Builds cards with short films that show the player how something works.</summary>
public static class ShortScene
{
    const float CellSize = Seats.CellSize;

    static readonly Picture plate = Floors.Plate(false), darkPlate = Floors.Plate(true);

    /// <param name="height">Height of the card.</param>
    /// <param name="size">Scale of the drawings in the film.</param>
    /// <param name="length">Seconds until the film begins again.</param>
    /// <param name="play">Draws the film at a moment, given in seconds since the film began.</param>
    /// <param name="trouble">
    /// Another film, with its length in seconds. It's played once at the beginning, to show a problem before the main film shows the
    /// solution.
    /// </param>
    public static Film Build(SceneObject parent, float height, float size, float length, Action<Painter, float> play,
        (float Length, Action<Painter, float> Play)? trouble = null)
    {
        var card = Ui.Element(parent, "Scene", 780, height);
        card.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Card(w, h));
        var stage = Ui.Element(card, "Stage", 0, 0).At(0, 6);
        stage.LocalScale = new(size);
        var help = new Clip(length, (painter, time) => play(painter, (float)time));
        var film = stage.Add<Film>(it => (it.Clip, it.IsLooping) = (help, true));
        if (trouble is var (seconds, show))
        {
            film.Clip = new(seconds, (painter, time) => show(painter, (float)time));
            film.IsLooping = false;
            film.Ended = () =>
            {
                film.Ended = null;
                film.Clip = help;
                film.IsLooping = true;
                film.Play();
            };
        }
        film.Play();
        FilmBar.Build(card, film);
        return film;
    }

    /// <summary>How much of the time between two moments has passed, from 0 (nothing) to 1 (all of it).</summary>
    public static float ProgressBetween(float time, float from, float to) => Math.Clamp((time - from) / (to - from), 0, 1);

    public static void DrawFloor(Painter painter, int columns, int rows = 1, float middle = 0)
    {
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                var (x, y) = (column - (columns - 1) / 2f, row - (rows - 1) / 2f);
                painter.Draw((row + column) % 2 == 0 ? plate : darkPlate, middle + x * CellSize, y * CellSize);
            }
    }
}
