using CoachHop.Engine;

namespace CoachHop.Game.Art;

/// <summary>A stage on a card, where the player sees in a few seconds, again and again, how something works.</summary>
public sealed class ShortScene : Drawn
{
    const float Cell = Seats.Cell;

    static readonly Picture plate = Floors.Plate(false), darkPlate = Floors.Plate(true);

    Action<Painter, float> play = null!;
    float length;
    double begun;

    /// <param name="height">Of the card.</param>
    /// <param name="size">How much larger than in a level everything is shown.</param>
    /// <param name="length">Seconds from one beginning to the next.</param>
    /// <param name="play">Draws the scene for the seconds since it began.</param>
    public static void Build(SceneObject parent, float height, float size, float length, Action<Painter, float> play)
    {
        var card = Ui.Element(parent, "Scene", 780, height);
        card.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Card(w, h));
        var stage = Ui.Element(card, "Stage", 0, 0).At(0, 0);
        stage.LocalScale = new(size);
        stage.Add<ShortScene>(it => (it.play, it.length) = (play, length));
    }

    /// <summary>How much of a stretch of time has passed, from 0 to 1.</summary>
    public static float Between(float time, float from, float to) => Math.Clamp((time - from) / (to - from), 0, 1);

    public static void DrawFloor(Painter painter, int columns, int rows = 1, float middle = 0)
    {
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                var (x, y) = (column - (columns - 1) / 2f, row - (rows - 1) / 2f);
                painter.Draw((row + column) % 2 == 0 ? plate : darkPlate, middle + x * Cell, y * Cell);
            }
    }

    public override void Draw(Painter painter) => play(painter, (float)((World.Clock.RealTime - begun) % length));

    protected override void OnCreate() => begun = World.Clock.RealTime;
}
