using System.Globalization;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Pipes;

namespace CoachHop.Game.Tools;

// The tools of the pipe editor. There is one for each direction of a pipe, and one for each colour of a source or fountain.
partial class PipeEditor
{
    static readonly PipeColor[] colors = [PipeColor.Blue, PipeColor.Red, PipeColor.Green, PipeColor.Yellow];

    static string NameOf(PipeType kind) => kind switch
    {
        PipeType.Straight => "Pipe",
        PipeType.Turn => "Elbow",
        PipeType.Multiplier => "Branch",
        PipeType.Start => "Source",
        _ => "Fountain",
    };

    PipePiece? Piece => chosen is { } cell ? sheet.PieceOn(cell) : null;

    protected override void FillSelectionTools(ToolPanel panel)
    {
        var emptyText = chosen == null ? "Pieces" : "Free cell";
        panel.AddHeading(Piece is { } piece ? NameOf(piece.type) : emptyText);
        panel.AddPlates([
            .. PieceTools(PipeType.Straight), .. PieceTools(PipeType.Turn),
            Tool.Button("Turn", Icon.Reload, Tone.Blue, Turn) with { Key = "R", IsDisabled = Piece == null },
            Tool.Button("Remove", Icon.Close, Tone.Red, Remove) with { IsDisabled = Piece == null },
        ]);
        panel.AddPlates([.. PieceTools(PipeType.Multiplier)]);
        panel.AddPlates([.. ColoredPieceTools(PipeType.Start), .. ColoredPieceTools(PipeType.End)]);
    }

    IEnumerable<Tool> PieceTools(PipeType kind) => Enumerable.Range(0, kind.FacingCount()).Select(facing =>
    {
        var openings = kind.OpeningsAt(facing);
        return new Tool($"{NameOf(kind)} {facing + 1}", Pipework.Pipe(openings), () => Put(kind, facing, PipeColor.Blue))
        {
            IsChosen = Piece is { } piece && piece.type == kind && kind.OpeningsAt(piece.desiredDirection) == openings,
            IsDisabled = chosen == null,
        };
    });

    /// <summary>
    /// Returns the tools that add a source or fountain, one for each colour. The new piece faces the same way as a source or fountain that
    /// is already on the chosen cell, or else to the right.
    /// </summary>
    IEnumerable<Tool> ColoredPieceTools(PipeType kind)
    {
        var facing = Piece is { type: PipeType.Start or PipeType.End } there ? there.desiredDirection : 1;
        var side = (PipeSide)facing;
        return colors.Select(color => new Tool($"{color} {NameOf(kind)}", FaceOf(Tone.Of(color)), () => Put(kind, facing, color))
        {
            IsChosen = Piece is { } piece && piece.type == kind && piece.color == color.ToString(), IsDisabled = chosen == null,
        });

        Picture FaceOf(Tone tone) =>
            kind == PipeType.Start ? Pipework.Source(side, tone) : Pipework.Fountain(side, tone, isFull: false);
    }

    void Put(PipeType kind, int facing, PipeColor color)
    {
        if (chosen is not { } cell)
            return;
        sheet.Put(cell, kind, facing, color);
        Apply();
    }

    void Remove()
    {
        if (chosen is not { } cell)
            return;
        sheet.Remove(cell);
        Apply();
    }

    protected override void FillLevelTools(ToolPanel panel)
    {
        // In a small window, a warning would cover the size of the board on the right of the heading, so it's left out. The buttons below
        // show it, too.
        panel.AddHeading("Cells", !panel.IsWide && sheet.Unfed.Any() ? null : $"{Layout.Columns} × {Layout.Rows}");
        panel.AddRow(panel.IsWide ? 100 : 116, [.. PipeLayout.All.Select(MakerOf)]);
        panel.AddRow(100, MakeZoom);
        panel.AddRow(112, (body, width) => Ui.Button(body, "New", Tone.Blue, AskNew, width, 112).Owner,
            (body, width) => Ui.Button(body, "Open", Tone.Blue, AskOpen, width, 112).Owner);

        // Returns a function that creates the tool for a layout.
        Func<SceneObject, float, SceneObject> MakerOf(PipeLayout layout, int index) => (body, width) =>
        {
            var size = Math.Min(width, panel.PlateWidth);
            var face = Pipework.Grid(layout.Columns, layout.Rows);
            var isChosen = index == sheet.level.sceneIndex;
            return Ui.Tool(body, $"{layout.Columns} × {layout.Rows}", face, () => AskLayout(index), size, isChosen: isChosen).Owner;
        };
    }

    SceneObject MakeZoom(SceneObject parent, float width)
    {
        const float numberWidth = 120;
        var it = Ui.Element(parent, "Zoom", width, 100);
        var least = Layout.CameraSize;
        var part = (sheet.level.cameraSize - least) / (least * (PipeState.MaxZoom - 1));
        var slider = Ui.Slider(it, Icon.Search, part, SetZoom, width - numberWidth);
        slider.Owner.Parent!.At((width - numberWidth) / 2, 0, 0);
        Ui.Label(it, " ", style: TextStyles.Plain(40, TextStyles.Strong)).In(numberWidth, 60).At(-numberWidth / 2, 0, 1)
            .BindText(() => sheet.level.cameraSize.ToString("0.0", CultureInfo.InvariantCulture));
        return it;

        void SetZoom(float value)
        {
            sheet.level.cameraSize = MathF.Round(least * (1 + value * (PipeState.MaxZoom - 1)), 1);
            CurrentDraft.Store(sheet);
            ShowOutline();
        }
    }
}
