using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// Buttons, bars and marks of the level editors.
public static partial class WidgetPictures
{
    /// <summary>The flat plate behind the icon of an editor's tool. It has a green rim if the tool is in use.</summary>
    public static Picture ToolPlate(float width, float height, bool isChosen) => Sized($"tool/{isChosen}", width, height, canvas =>
    {
        const float radius = 26;
        var box = Shape.Box(Around(width, height), radius);
        canvas.Fill(box, new SKColor(0xFFEACB98));
        canvas.Inside(box, () => canvas.Fill(Shape.Box(new(-width / 2, -height / 2 + 5, width / 2, height / 2 + 30), radius),
            isChosen ? Ink.Mix(Tone.Green.Light, SKColors.White, 0.6f) : new SKColor(0xFFFDE8C6)));
        if (!isChosen)
            return;
        canvas.Line(Shape.Box(Around(width, height, 1), radius), SKColors.White, 17);
        canvas.Line(Shape.Box(Around(width, height, 1), radius), Tone.Green.Main, 9);
    }, spread: 16);

    /// <summary>A small key cap on the button of a tool, which shows the key for that tool.</summary>
    public static Picture KeyCap(string key) => Sized($"key/{key}", 42, 42, canvas =>
    {
        var cap = Shape.Box(Around(42, 42), 12);
        canvas.Fill(cap.Moved(0, 3), Tone.Navy.Deep);
        canvas.Fill(cap, Tone.Navy.Main, Tone.Navy.Side);
        using var layout = new TextLayout(key, new(32, SKColors.White));
        canvas.At(-layout.BoxSize.Width / 2, -layout.BoxSize.Height / 2, () => layout.Draw(canvas));
    }, spread: 8);

    /// <summary>The bar along the upper edge of an editor.</summary>
    public static Picture ToolBar(float width, float height) => Sized("tool-bar", width, height, canvas =>
    {
        canvas.Fill(Shape.Box(Around(width, height), 0), Tone.Navy.Light, Tone.Navy.Main);
        canvas.Fill(Shape.Box(-width / 2, height / 2 - 7, width, 7, 0), Tone.Navy.Deep);
        canvas.Shadow(Shape.Box(-width / 2, height / 2 - 7, width, 7, 0), 14, 5, 0.3f);
    }, edge: 60);

    /// <summary>A panel at the lower edge of the window.</summary>
    public static Picture ToolDock(float width, float height) => Sized("tool-dock", width, height, canvas =>
    {
        var box = Shape.Box(new(-width / 2, -height / 2, width / 2, height / 2 + 80), 56);
        canvas.Shadow(box, 30, -6, 0.35f);
        canvas.Fill(box, new SKColor(0xFFFFFDF8), Tone.Cream.Main);
        canvas.Inside(box, () => canvas.Line(box, SKColors.White, 8));
    }, edge: 100);

    /// <summary>A ring that marks cells in an editor: green for chosen cells, red for cells that are in the way.</summary>
    public static Picture CellRing(float width, float height, bool isGood) => Sized($"cell-ring/{isGood}", width, height, canvas =>
    {
        var ring = Shape.Box(Around(width, height, 10), 30);
        var tone = isGood ? Tone.Green : Tone.Red;
        canvas.Line(ring, SKColors.White, 20);
        canvas.Line(ring, tone.Main, 13);
    }, spread: 28);

    /// <summary>The cross at the corner of a red ring, which marks cells that are in the way.</summary>
    public static Picture CellCross { get; } = Sized("cell-cross", 54, 54, canvas =>
    {
        Badge(54, Tone.Red).Draw(canvas);
        Icons.Of(Icon.Close, 36).Draw(canvas);
    });

    /// <summary>Light on the floor that marks cells in an editor: green for chosen cells, red for cells that are in the way.</summary>
    public static Picture CellLight(float width, float height, bool isGood) => Sized($"cell-light/{isGood}", width, height,
        canvas => canvas.Fill(Shape.Box(Around(width, height, 6), 26), (isGood ? Tone.Green : Tone.Red).Light.Fade(0.5f)), spread: 0);

    /// <summary>Hatching over a cell of the floor on which nothing can be put.</summary>
    public static Picture ClosedCell(float width, float height) => Sized("cell-closed", width, height, canvas =>
    {
        var box = Shape.Box(Around(width, height, 6), 22);
        canvas.Fill(box, Tone.Navy.Main.Fade(0.3f));
        canvas.Inside(box, () =>
        {
            for (var x = -width; x < width; x += 34)
                canvas.Line(Shape.Of($"M{x} {height / 2}L{x + height} {-height / 2}"), SKColors.White.Fade(0.3f), 9);
        });
    }, spread: 0);
}
