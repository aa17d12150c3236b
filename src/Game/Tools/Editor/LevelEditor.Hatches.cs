using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Tools;

// The tools for the hatch over the chosen cell.
partial class LevelEditor
{
    void FillHatch(ToolPanel panel, HoleObstacleData hatch)
    {
        var settings = hatch.blockSettings;
        panel.AddHeading($"Hatch, {hatch.xSize} × {hatch.ySize}", AreaText);
        // In a wide window, the passengers' hair would cover parts of the heading without this gap.
        panel.AddGap(panel.IsWide ? 20 : 0);
        foreach (var color in settings.colorCounts)
            AddCount(panel, color);
        panel.AddGap(panel.IsWide ? 400 : 202);

        var number = MakeNumberField("Hatch id", settings.id, 150, id =>
        {
            settings.id = id;
            Apply();
        }, panel);
        Tool[] sizes =
        [
            SizeTool("Narrower", Icon.Back, -1, 0), SizeTool("Wider", Icon.Next, 1, 0),
            SizeTool("Shorter", Icon.Up, 0, -1), SizeTool("Longer", Icon.Down, 0, 1),
            Tool.Button("Delete the hatch", Icon.Close, Tone.Red, () =>
            {
                level.Design.holeObstacles.Remove(hatch);
                toolSet = ToolSet.None;
                Apply();
            }),
            DoneTool,
        ];
        var top = panel.FilledHeight;
        panel.AddPlates(sizes);
        var (left, down) = panel.IsWide ? (2, panel.Step) : (6, 0);
        panel.Place(Ui.Label(panel.Body, "Id", 44).In(80, 60).Owner, left * panel.Step, 80, 60, top - panel.FilledHeight + down + 30);
        panel.Place(number, left * panel.Step + 86, 2 * panel.Step - 98, 104, top - panel.FilledHeight + down + 6);

        Tool SizeTool(string name, Icon icon, int wider, int longer)
        {
            var (columns, rows) = (hatch.xSize + wider, hatch.ySize + longer);
            return Tool.Button(name, icon, Tone.Blue, () => Apply(level.Resize(hatch, wider, longer))) with
            {
                IsDisabled = columns is < 1 or > Blueprint.MaxHatchLength || rows is < 1 or > Blueprint.MaxHatchLength,
            };
        }
    }

    /// <summary>Adds a field for a colour of passengers: how many of them have to sit down before the hatch opens.</summary>
    void AddCount(ToolPanel panel, ColorCount color)
    {
        var (step, aRow) = panel.IsWide ? (panel.Step, 4) : (panel.Step + 16, 7);
        var x = color.colorIndex % aRow * step;
        var y = color.colorIndex / aRow * 190;
        var face = Ui.Element(panel.Body, "Face", 70, 76);
        face.Add<Image>(image => image.Picture = FaceOf(color.colorIndex));
        panel.Place(face, x + (step - 86) / 2, 70, 76, y);
        panel.Place(MakeNumberField($"Wait for {SeatLook.ToneOf(color.colorIndex).Name}", color.count, step - 16, count =>
        {
            color.count = count;
            Apply();
        }, panel), x, step - 16, 104, y + 80);
    }
}
