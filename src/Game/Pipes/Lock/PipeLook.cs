using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Pipes;

namespace CoachHop.Game.Pipes;

/// <summary>
/// Shows the pieces on the board of the pipe game. The picture of a piece shows it either full of water or empty. <see cref="PipeWater"/>
/// draws moving water in front of it.
/// </summary>
sealed class PipeLook : Component
{
    readonly List<Piece> pieces = [];
    bool hasSymbol;

    public PipeState Board { get; set; } = null!;

    /// <summary>Whether sources and fountains show the symbol of their colour.</summary>
    public static bool HasSymbols => StoredPreferencesManager.HasSymbols;

    /// <summary>The appearance of a piece, apart from how far it has turned.</summary>
    readonly record struct PieceAppearance(PipeSides Openings, PipeColor Water);

    sealed record Piece(int Cell, SceneObject Owner, Image Image)
    {
        public PieceAppearance? Appearance { get; set; }
        public bool IsTurning { get; set; }
    }

    public SceneObject PieceAt(int cell) => pieces.Find(piece => piece.Cell == cell)!.Owner;

    protected override void OnCreate()
    {
        hasSymbol = HasSymbols;
        var layout = Board.Layout;
        for (var cell = 0; cell < layout.CellCount; cell++)
        {
            if (!Board[cell].IsPiece)
                continue;
            var (x, y) = layout.PositionOf(cell);
            var it = Ui.Element(Owner, $"{Board[cell].Kind} {x},{y}", Pipework.CellSize, Pipework.CellSize)
                .At((x - (layout.Columns - 1) / 2f) * Pipework.CellSize, (y - (layout.Rows - 1) / 2f) * Pipework.CellSize);
            pieces.Add(new(cell, it, it.Add<Image>()));
        }
        Show();
    }

    protected override void OnLateFrame() => Show();

    void Show()
    {
        foreach (var piece in pieces)
        {
            ref readonly var spot = ref Board[piece.Cell];
            var appearance = new PieceAppearance(spot.Openings, PipeWater.PictureColorOf(spot));
            if (piece.Appearance != appearance)
            {
                piece.Appearance = appearance;
                piece.Image.Picture = PictureOf(spot, appearance);
            }
            Turn(piece);
        }
    }

    /// <summary>Turns a piece. While it turns, it's in front of its neighbours, because its ends reach into their cells.</summary>
    void Turn(Piece piece)
    {
        var left = (float)Board.RemainingTurn(piece.Cell);
        if (left == 0 && !piece.IsTurning)
            return;
        if (!piece.IsTurning)
            piece.Owner.SiblingIndex = int.MaxValue;
        piece.IsTurning = left > 0;
        piece.Owner.LocalAngles = new(0, 0, -AngleOf(left));
    }

    /// <summary>
    /// Returns the angle by which a piece has turned so far in a quarter turn, in degrees clockwise. The piece swings a little too far and
    /// back.
    /// </summary>
    /// <param name="left">How much of the quarter turn is still to come: 1 at the beginning of the turn, 0 at its end.</param>
    public static float AngleOf(float left)
    {
        const float far = 97, back = 0.28f;
        if (left <= 0)
            return 0;
        if (left < back)
            return 90 + (far - 90) * Ease.InOutSine(left / back);
        return far * Ease.InOutSine((1 - left) / (1 - back));
    }

    Picture PictureOf(in PipeSpot spot, PieceAppearance appearance)
    {
        var side = PipeSideExtensions.All.First(it => appearance.Openings.Has(it));
        return spot.Kind switch
        {
            PipeType.Start => Pipework.Source(side, Tone.Of(spot.Color), hasSymbol),
            PipeType.End => Pipework.Fountain(side, Tone.Of(spot.Color), appearance.Water != PipeColor.None, hasSymbol),
            _ => Pipework.Pipe(appearance.Openings, appearance.Water == PipeColor.None ? null : Tone.Of(appearance.Water)),
        };
    }
}
