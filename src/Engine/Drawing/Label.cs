using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// A text. In the interface, it is placed in the element's box; in the world, around the object's origin. Single characters can be changed
/// through <see cref="Layout"/>.
/// </summary>
public sealed class Label : Drawable
{
    TextLayout? layout;
    Picture? picture;

    public string Text { get; set => Change(ref field, value ?? ""); } = "";
    public TextStyle Style { get; set => Change(ref field, value); } = new(48, SKColors.White);

    /// <summary>The greatest width of a line. If set, the box follows the size of the text. If null, the box keeps its own size.</summary>
    public float? MaxWidth { get; set => Change(ref field, value); }

    /// <summary>
    /// The characters and their positions. Changes to single characters last until the text, the style or the size of the box changes.
    /// </summary>
    public TextLayout Layout
    {
        get
        {
            var size = Owner.Box?.Size;
            var (width, height) = size is { } box ? (box.X, box.Y) : (float.PositiveInfinity, float.PositiveInfinity);
            if (layout != null && (size == null || layout.BoxSize == new SKSize(width, height)))
                return layout;
            Forget();
            return layout = new(Text, Style, width, height);
        }
    }

    public override void Draw(Painter painter)
    {
        if (Text.Length == 0)
            return;
        var layout = Layout;
        var corner = Owner.Box?.Area.Location ?? new(-layout.BoxSize.Width / 2, -layout.BoxSize.Height / 2);
        if (layout.IsStill)
        {
            picture ??= Still(layout);
            painter.Draw(picture, corner.X, corner.Y);
            return;
        }
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.Translate(corner.X, corner.Y);
        using var fade = new SKPaint { Color = SKColors.White.WithAlpha((byte)(painter.Alpha * 255)) };
        if (painter.Alpha < 1)
            canvas.SaveLayer(fade);
        layout.Draw(canvas);
        if (painter.Alpha < 1)
            canvas.Restore();
        canvas.Restore();
    }

    /// <summary>
    /// Makes a picture of the text with a layout of its own, because another thread may draw the picture after the label has disposed of
    /// its layout.
    /// </summary>
    static Picture Still(TextLayout layout)
    {
        var text = layout.Text;
        var style = layout.Style;
        var boxSize = layout.BoxSize;
        return new($"text {boxSize} {style} {text}", layout.Bounds, canvas =>
        {
            using var own = new TextLayout(text, style, boxSize.Width, boxSize.Height);
            own.Draw(canvas);
        });
    }

    protected override void OnCreate() => FitBox();
    protected override void OnDestroy() => Forget();

    void Change<T>(ref T field, T value)
    {
        if (Equals(field, value))
            return;
        field = value;
        Forget();
        FitBox();
    }

    void FitBox()
    {
        if (MaxWidth is not { } widest || Owner?.Box is not { } box)
            return;
        // Slightly larger than the text. Otherwise a rounding error might break the line.
        var size = TextLayout.Measure(Text, Style, widest);
        box.Size = new(size.Width + 0.1f, size.Height + 0.1f);
    }

    void Forget()
    {
        layout?.Dispose();
        layout = null;
        picture = null;
    }
}
