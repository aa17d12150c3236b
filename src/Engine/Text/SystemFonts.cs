using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// The fonts of the system, used for characters that the game's own typeface lacks, for example in players' names in other scripts.
/// </summary>
static class SystemFonts
{
    /// <summary>How many fonts for one script are enough to choose from. Some systems have thousands.</summary>
    const int EnoughForScript = 3;

    /// <summary>
    /// A letter from each of many scripts, and two symbols, to test what a font has. The font's own list of scripts isn't reliable: many
    /// fonts name Thai even if they have only the sign for baht.
    /// </summary>
    const string ScriptSamples = "ΩЯԱאخܐހߊअঅਅઅଅஅఅಅഅඅกກཀကა가አᎠᐁកᠠあ中ꀀꦄᬅⴰꔀ★♥";

    static readonly Lazy<SystemFont[]> fontsFromFiles = new(() => [.. Open()]);
    static readonly Dictionary<SKTypeface, SystemFont> fontsByFace = [];
    static readonly ConcurrentDictionary<(Rune Rune, bool IsEmoji), SystemFont?> found = [];

    /// <summary>Locked while a font is being searched for or opened.</summary>
    static readonly Lock opening = new();
    static volatile bool isProcessEnding;

    /// <summary>
    /// While the process ends, the drawing library can no longer open fonts, and a search on another thread would crash. So the end of the
    /// process takes the lock and never releases it. It waits for the lock only half a second, because another thread may be opening a font
    /// on a drive that no longer answers.
    /// </summary>
    static SystemFonts() => AppDomain.CurrentDomain.ProcessExit += (_, _) =>
    {
        isProcessEnding = true;
        opening.TryEnter(millisecondsTimeout: 500);
    };

    /// <summary>Opens the fonts in advance, since the first search would otherwise take long.</summary>
    public static void Preload()
    {
        foreach (var sample in (string[])["خ", "田", "👋"])
            Find(sample)?.Shape(sample, fromRight: false);
    }

    /// <summary>Finds a font for what the player sees as one character. Null if there is none.</summary>
    public static SystemFont? Find(string element)
    {
        // The font must have the first character, which is usually a letter. Accents and joiners after it can be left out.
        Rune.DecodeFromUtf16(element, out var rune, out _);
        var isEmoji = element.Contains('\uFE0F') || rune.Value >= 0x1F000 && Rune.GetUnicodeCategory(rune) == UnicodeCategory.OtherSymbol;
        return found.GetOrAdd((rune, isEmoji), it => Find(it.Rune, it.IsEmoji));
    }

    static SystemFont? Find(Rune rune, bool isEmoji)
    {
        string[]? languages = isEmoji ? ["und-Zsye"] : null;
        lock (opening)
            if (SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, languages, rune.Value) is { } face)
            {
                if (!fontsByFace.TryGetValue(face, out var known))
                    fontsByFace[face] = known = new(face);
                return known;
            }
        var fonts = fontsFromFiles.Value;
        var colored = isEmoji ? fonts.FirstOrDefault(font => font.IsColored && font.Has(rune)) : null;
        return colored ?? fonts.FirstOrDefault(font => font.Has(rune));
    }

    static IEnumerable<SystemFont> Open()
    {
        var fontCounts = new int[ScriptSamples.Length];
        foreach (var file in Files().TakeWhile(_ => !isProcessEnding))
        {
            if (Open(file) is not { } face)
                continue;
            var font = new SystemFont(face);
            var scripts = Enumerable.Range(0, ScriptSamples.Length).Where(script => font.Has(new(ScriptSamples[script]))).ToList();
            if (font.IsColored || scripts.Exists(script => fontCounts[script] < EnoughForScript))
                yield return font;
            else
                font.Dispose();
            scripts.ForEach(script => fontCounts[script]++);
        }
    }

    static SKTypeface? Open(string file)
    {
        lock (opening)
            return SKTypeface.FromFile(file);
    }

    /// <summary>
    /// On Linux, the drawing library doesn't find the system's fonts. So this searches the usual folders. Bold fonts and fonts without
    /// serifs come first.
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
