using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Tools;

/// <summary>Rings around what is chosen on a floor and around what is in the way, with light below them.</summary>
public sealed class CellMarks : Drawable
{
    readonly List<(SKRect Area, Picture? Ring, Picture? Light, bool IsGood)> marks = [];
    CellLight light = null!;
    float shake;

    public void Clear() => marks.Clear();

    /// <param name="area">Of the cells, in picture units around the object's origin.</param>
    /// <param name="isGood">Chosen, not in the way.</param>
    /// <param name="isLit">Whether the floor can be lit without changing the colour of what lies there.</param>
    public void Add(SKRect area, bool isGood, bool isLit = true) => marks.Add((area,
        WidgetPictures.CellRing(area.Width, area.Height, isGood),
        isLit ? WidgetPictures.CellLight(area.Width, area.Height, isGood) : null, isGood));

    /// <summary>Lights a part of the ground without a ring around it.</summary>
    public void AddLight(SKRect area) => marks.Add((area, null, WidgetPictures.CellLight(area.Width, area.Height, isGood: true), true));

    /// <summary>Shakes the red ones.</summary>
    public void Shake() => new Tween(this, 0.3, null, part => shake = 9 * (1 - part) * MathF.Sin(part * 3 * MathF.Tau)).Ease(Ease.Linear);

    public override void Draw(Painter painter)
    {
        foreach (var (area, ring, _, isGood) in marks)
            if (ring != null)
                painter.Draw(ring, area.MidX + (isGood ? 0 : shake), area.MidY);
        // What is in the way may be chosen too, and its green ring covers the red one.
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

    /// <summary>Lies on the floor, so that it changes no colour of what stands there.</summary>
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
