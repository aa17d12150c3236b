using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Tools;

/// <summary>
/// Marks cells in an editor with coloured rings and light. Chosen cells are green, and cells that are in the way of a change are red.
/// </summary>
public sealed class CellMarks : Drawable
{
    readonly List<(SKRect Area, Picture? Ring, Picture? Light, bool IsGood)> marks = [];
    CellLight light = null!;
    float shake;

    public void Clear() => marks.Clear();

    /// <param name="area">The rectangle around the cells, in picture units from the object's origin.</param>
    /// <param name="isGood">Whether the cells are chosen. Otherwise, they are in the way.</param>
    /// <param name="isLit">
    /// Whether the floor of the cells is lit, too. False if something flat is drawn there, because the light would change its colours.
    /// </param>
    public void Add(SKRect area, bool isGood, bool isLit = true) => marks.Add((area,
        WidgetPictures.CellRing(area.Width, area.Height, isGood),
        isLit ? WidgetPictures.CellLight(area.Width, area.Height, isGood) : null, isGood));

    /// <summary>Lights an area without a ring around it.</summary>
    public void AddLight(SKRect area) => marks.Add((area, null, WidgetPictures.CellLight(area.Width, area.Height, isGood: true), true));

    /// <summary>Shakes the red marks.</summary>
    public void Shake() => new Tween(this, 0.3, null, part => shake = 9 * (1 - part) * MathF.Sin(part * 3 * MathF.Tau)).Ease(Ease.Linear);

    public override void Draw(Painter painter)
    {
        foreach (var (area, ring, _, isGood) in marks)
            if (ring != null)
                painter.Draw(ring, area.MidX + (isGood ? 0 : shake), area.MidY);
        // A cell that is in the way can also be chosen. Then the green ring covers the red one, so the red crosses are drawn last, on top
        // of all rings.
        foreach (var (area, _, _, isGood) in marks)
            if (!isGood)
                painter.Draw(WidgetPictures.CellCross, area.Right - 22 + shake, area.Top + 22);
    }

    protected override void OnCreate()
    {
        DrawLayer = 2;
        light = Owner.Add<CellLight>(it => it.Marks = this);
    }

    protected override void OnDestroy() => light.Destroy();

    /// <summary>Draws the light on the floor, below the seats, so that it doesn't change their colours.</summary>
    sealed class CellLight : Drawable
    {
        public CellMarks Marks { get; set; } = null!;

        public override void Draw(Painter painter)
        {
            foreach (var (area, _, light, _) in Marks.marks)
                if (light != null)
                    painter.Draw(light, area.MidX, area.MidY);
        }

        protected override void OnCreate() => DrawLayer = -2;
    }
}
