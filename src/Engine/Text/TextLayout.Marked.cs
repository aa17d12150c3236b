using SkiaSharp;

namespace CoachHop.Engine;

// Finds the links and the underlined parts of a text, and draws the underlines.
public sealed partial class TextLayout
{
    /// <summary>How far a tap may be from a link and still open it.</summary>
    const float Reach = 10;

    readonly List<MarkedPart> marked = [];

    /// <summary>The address of the link at this point of the box, if there is one.</summary>
    public string? LinkAt(SKPoint point) =>
        marked.Find(part => part.FirstChar.Link != null && SKRect.Inflate(part.Area, Reach, Reach).Contains(point)).FirstChar.Link;

    /// <summary>A part of a line that is underlined or a link, and whose characters all have the same style.</summary>
    readonly record struct MarkedPart(RichChar FirstChar, int End, SKRect Area, float Foot, float Size)
    {
        public SKRect Underline => new(Area.Left, Foot + Size * 0.11f, Area.Right, Foot + Size * 0.17f);
    }

    void Mark(List<RichChar> text, int i, bool isFirst, SKRect area, float foot)
    {
        var richChar = text[i];
        if (richChar is { IsUnderlined: false, Link: null })
            return;
        if (!isFirst && marked is [.., var last] && last.End == i && last.FirstChar.HasSameMarks(richChar))
            marked[^1] = last with { End = i + 1, Area = SKRect.Union(last.Area, area) };
        else
            marked.Add(new(richChar, i + 1, area, foot, FontSize * richChar.SizeFactor));
    }

    void DrawUnderlines(SKCanvas canvas, SKPaint paint)
    {
        foreach (var part in marked)
        {
            if (!part.FirstChar.IsUnderlined)
                continue;
            paint.Color = part.FirstChar.Color ?? Style.Color;
            canvas.DrawRect(part.Underline, paint);
        }
    }
}
