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

        var idField = MakeNumberField(panel, "Hatch id", settings.id, 150, id =>
        {
            settings.id = id;
            Apply();
        });
        Tool[] tools =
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
        panel.AddPlates(tools);
        // The six tools leave room for two more: in a wide window in the second row, in a small one at the end of the only row.
        var x = panel.IsWide ? 2 * panel.Step : 6 * panel.Step;
        var y = top - panel.FilledHeight + (panel.IsWide ? panel.Step : 0);
        panel.Place(Ui.Label(panel.Body, "Id", 44).In(80, 60).Owner, x, 80, 60, y + 30);
        panel.Place(idField, x + 86, 2 * panel.Step - 98, 104, y + 6);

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
        var columns = panel.IsWide ? 4 : 7;
        var step = panel.IsWide ? panel.Step : panel.Step + 16;
        var width = step - 16;
        var x = color.colorIndex % columns * step;
        var y = color.colorIndex / columns * 190;
        var face = Ui.Element(panel.Body, "Face", 70, 76);
        face.Add<Image>(image => image.Picture = FaceOf(color.colorIndex));
        panel.Place(face, x + (step - 86) / 2, 70, 76, y);
        var field = MakeNumberField(panel, $"Wait for {SeatLook.ToneOf(color.colorIndex).Name}", color.count, width, count =>
        {
            color.count = count;
            Apply();
        });
        panel.Place(field, x, width, 104, y + 80);
    }
}
