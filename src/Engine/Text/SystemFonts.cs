using System.Text;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>Finds characters that the game's own face lacks, such as players' names in other scripts.</summary>
static class SystemFonts
{
    static readonly Lazy<SKTypeface[]> files = new(() => [.. Files().Select(file => SKTypeface.FromFile(file)).Where(face => face != null)]);

    public static Glyph? Find(Rune rune)
    {
        var face = SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, null, rune.Value)
            ?? files.Value.FirstOrDefault(face => Has(face, rune));
        if (face == null)
            return null;

        using var font = new SKFont(face, 1000) { Hinting = SKFontHinting.None, Subpixel = true };
        var glyph = font.GetGlyph(rune.Value);
        var outline = font.GetGlyphPath(glyph);
        return outline == null ? null : new(font.GetGlyphWidths([glyph])[0], by => by == 0 ? outline : Grow(outline, by));
    }

    static bool Has(SKTypeface face, Rune rune)
    {
        using var font = new SKFont(face);
        return font.ContainsGlyph(rune.Value);
    }

    static SKPath Grow(SKPath outline, float by)
    {
        using var pen = new SKPaint { Style = SKPaintStyle.StrokeAndFill, StrokeWidth = by * 2, StrokeJoin = SKStrokeJoin.Round };
        return pen.GetFillPath(outline)!;
    }

    /// <summary>
    /// The drawing library knows no system fonts on Linux, so they are looked up in the usual places, bold and sans first.
    /// </summary>
    static IEnumerable<string> Files()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string[] folders = ["/usr/share/fonts", "/usr/local/share/fonts", $"{home}/.local/share/fonts", $"{home}/.fonts"];
        var everywhere = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        return folders.Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*", everywhere))
            .Where(file => Path.GetExtension(file) is ".ttf" or ".otf" or ".ttc")
            .OrderByDescending(file => file.Contains("Bold")).ThenByDescending(file => file.Contains("Sans"))
            .ThenBy(file => file.Contains("Oblique") || file.Contains("Italic") || file.Contains("Mono"))
            .ThenBy(file => file, StringComparer.Ordinal);
    }
}
