/*
 * Draws a laid out text in one of two ways. While no character differs from its laid out state,
 * the outlines are joined once into a few paths that later calls to Draw use again. As soon as one
 * character is moved, turned, sized, faded or recoloured, each is transformed and drawn on its
 * own. Both ways paint outlines first, then fills and coloured pictures, and underlines last, so
 * that no letter's outline covers its neighbour's fill.
 */
using SkiaSharp;

namespace CoachHop.Engine;

// Draws the text.
public sealed partial class TextLayout
{
    /// <summary>
    /// Filled by Gather on the first still drawing. An empty list is the sign that the paths must
    /// be made.
    /// </summary>
    readonly List<(SKPath Path, SKColor? Color)> fillPaths = [];
    SKPath? outlinePath;

    /// <summary>The area that drawing may cover while no character has been moved.</summary>
    public SKRect Bounds
    {
        get
        {
            // With a font size of 40, an outline width of 0.1 and a bottom thickness of 0.05, the
            // margin is 40 * 0.15 + 2 = 8.
            var around = Style.Outline == null ? 2 : FontSize * (Style.OutlineWidth + Style.BottomThickness) + 2;
            var bounds = SKRect.Empty;
            foreach (var letter in chars)
            {
                var box = letter.Matrix.MapRect(letter.Glyph.Bounds);
                bounds = bounds.IsEmpty ? box : SKRect.Union(bounds, box);
            }
            foreach (var part in marked)
                bounds = SKRect.Union(bounds, part.Underline);
            bounds.Inflate(around, around);
            return bounds;
        }
    }

    /// <summary>Whether no character has been moved or changed, so that a picture of the text can be kept and used again.</summary>
    public bool IsStill
    {
        // The tilt and place that a curved line gives a character don't count as changes, so
        // curved text can be still too.
        get
        {
            foreach (var letter in chars)
                if (letter.IsChanged)
                    return false;
            return true;
        }
    }

    /// <summary>Draws the text. The top left corner of its box is at the origin of the canvas.</summary>
    public void Draw(SKCanvas canvas)
    {
        if (IsStill)
            DrawWhole(canvas);
        else
            DrawSingly(canvas);
    }

    void DrawWhole(SKCanvas canvas)
    {
        if (fillPaths.Count == 0)
            Gather();
        using var paint = new SKPaint { IsAntialias = true };
        if (outlinePath != null)
            DrawOutline(canvas, paint, outlinePath, FontSize, 1);
        foreach (var (path, color) in fillPaths)
            DrawFill(canvas, paint, path, color, 1);
        foreach (var letter in chars)
            DrawPicture(canvas, paint, letter);
        DrawUnderlines(canvas, paint);
    }

    /// <summary>
    /// Runs only while the text is still, so the joined paths hold the laid out positions and
    /// tagged colours, and stay valid when an animation returns to them.
    /// </summary>
    void Gather()
    {
        // Lines are kept apart because DrawFill stretches a gradient over the bounds of the path
        // it gets.
        foreach (var group in chars.GroupBy(letter => (letter.Color, letter.Line)))
            fillPaths.Add((Join(group, letter => letter.Glyph.Outline), group.Key.Color));
        // Glyphs are measured in thousandths of the text size, and each letter's matrix scales
        // them down.
        if (Style.Outline != null)
            outlinePath = Join(chars, letter => letter.Glyph.Grown(Style.OutlineWidth * 1000));
    }

    static SKPath Join(IEnumerable<TextChar> letters, Func<TextChar, SKPath> outline)
    {
        using var builder = new SKPathBuilder { FillType = SKPathFillType.Winding };
        foreach (var letter in letters)
            builder.AddPath(outline(letter), letter.Matrix, SKPathAddMode.Append);
        return builder.Detach();
    }

    void DrawSingly(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true };
        // Each Transform overwrites this path, so one serves all letters.
        using var path = new SKPath();
        if (Style.Outline != null)
            foreach (var letter in chars)
            {
                if (letter.IsHidden)
                    continue;
                letter.Glyph.Grown(Style.OutlineWidth * 1000).Transform(letter.Matrix, path);
                DrawOutline(canvas, paint, path, letter.Size * letter.Scale, letter.Alpha);
            }
        foreach (var letter in chars)
        {
            if (letter.IsHidden)
                continue;
            letter.Glyph.Outline.Transform(letter.Matrix, path);
            DrawFill(canvas, paint, path, letter.Color, letter.Alpha);
            DrawPicture(canvas, paint, letter);
        }
        // Underlines come from the layout, so they stay in place when letters move or fade.
        DrawUnderlines(canvas, paint);
    }

    void DrawOutline(SKCanvas canvas, SKPaint paint, SKPath path, float size, float alpha)
    {
        paint.Color = Faded(Style.Outline!.Value, alpha);
        canvas.DrawPath(path, paint);
        if (Style.BottomThickness <= 0)
            return;
        canvas.Save();
        // The second copy lies lower and forms the thick bottom edge: at size 40 and thickness
        // 0.1, by 4.
        canvas.Translate(0, size * Style.BottomThickness);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }

    /// <summary>
    /// A character's own colour replaces any gradient, and ColorRight takes precedence over
    /// ColorBelow.
    /// </summary>
    void DrawFill(SKCanvas canvas, SKPaint paint, SKPath path, SKColor? own, float alpha)
    {
        var color = Faded(own ?? Style.Color, alpha);
        paint.Color = color;
        var bounds = path.Bounds;
        if (own == null && Style.ColorRight is { } right)
            paint.Shader = SKShader.CreateLinearGradient(
                new(bounds.Left, 0), new(bounds.Right, 0), [color, Faded(right, alpha)], SKShaderTileMode.Clamp);
        else if (own == null && Style.ColorBelow is { } below)
            paint.Shader = SKShader.CreateLinearGradient(
                new(0, bounds.Top), new(0, bounds.Bottom), [color, Faded(below, alpha)], [0.15f, 0.9f], SKShaderTileMode.Clamp);
        canvas.DrawPath(path, paint);
        paint.Shader?.Dispose();
        // The callers go on using the paint, so the gradient mustn't remain in it.
        paint.Shader = null;
    }

    static void DrawPicture(SKCanvas canvas, SKPaint paint, TextChar letter)
    {
        if (letter.Glyph.DrawColored is not { } picture)
            return;
        // The picture moves and scales the canvas itself, which Restore undoes for the next
        // letter.
        canvas.Save();
        canvas.Concat(letter.Matrix);
        paint.Color = Faded(SKColors.Black, letter.Alpha);
        picture(canvas, paint);
        canvas.Restore();
    }

    static SKColor Faded(SKColor color, float alpha) => color.WithAlpha((byte)(color.Alpha * alpha));

    /// <summary>
    /// Frees only the joined paths. The glyphs may be shared with other layouts through the font's
    /// cache.
    /// </summary>
    public void Dispose()
    {
        foreach (var (path, _) in fillPaths)
            path.Dispose();
        fillPaths.Clear();
        outlinePath?.Dispose();
        outlinePath = null;
    }
}
