using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>The fonts of the system, which write what the game's own face lacks, such as players' names in other scripts.</summary>
static class SystemFonts
{
    /// <summary>So many fonts for one script are enough to choose from; some systems have thousands.</summary>
    const int EnoughForScript = 3;

    /// <summary>
    /// A letter of each script. What fonts say of themselves can't be relied on: many call it Thai when they have the sign for baht.
    /// </summary>
    const string Scripts = "ΩЯԱאخܐހߊअঅਅઅଅஅఅಅഅඅกກཀကა가አᎠᐁកᠠあ中ꀀꦄᬅⴰꔀ★♥";

    static readonly Lazy<SystemFont[]> files = new(() => [.. Open()]);
    static readonly Dictionary<SKTypeface, SystemFont> given = [];
    static readonly ConcurrentDictionary<(Rune Rune, bool IsEmoji), SystemFont?> found = [];

    /// <summary>Held while a font is opened.</summary>
    static readonly Lock opening = new();
    static volatile bool isOver;

    /// <summary>
    /// What fonts are opened with is taken down while the process ends, and a search on another thread would crash. So whoever ends it keeps
    /// the lock. A font may lie on a drive that no longer answers: nobody waits long for that.
    /// </summary>
    static SystemFonts() => AppDomain.CurrentDomain.ProcessExit += (_, _) =>
    {
        isOver = true;
        opening.TryEnter(millisecondsTimeout: 500);
    };

    /// <summary>The first use takes long, since the fonts have to be opened.</summary>
    public static void GetReady()
    {
        foreach (var sample in (string[])["خ", "田", "👋"])
            Find(sample)?.Write(sample, fromRight: false);
    }

    /// <summary>The font for what counts as one character on the screen.</summary>
    public static SystemFont? Find(string element)
    {
        // The first character decides: marks and joiners that a font lacks can be left out, a letter can't.
        Rune.DecodeFromUtf16(element, out var rune, out _);
        var isEmoji = element.Contains('\uFE0F') || rune.Value >= 0x1F000 && Rune.GetUnicodeCategory(rune) == UnicodeCategory.OtherSymbol;
        return found.GetOrAdd((rune, isEmoji), it => Find(it.Rune, it.IsEmoji));
    }

    static SystemFont? Find(Rune rune, bool isEmoji)
    {
        string[]? languages = isEmoji ? ["und-Zsye"] : null;
        lock (opening)
            if (SKFontManager.Default.MatchCharacter(null, SKFontStyle.Bold, languages, rune.Value) is { } face)
                return given.TryGetValue(face, out var font) ? font : given[face] = new(face);
        return isEmoji && files.Value.FirstOrDefault(font => font.IsColored && font.Has(rune)) is { } colored ? colored
            : files.Value.FirstOrDefault(font => font.Has(rune));
    }

    static IEnumerable<SystemFont> Open()
    {
        var fonts = new int[Scripts.Length];
        foreach (var file in Files().TakeWhile(_ => !isOver))
        {
            if (Open(file) is not { } face)
                continue;
            var font = new SystemFont(face);
            var scripts = Enumerable.Range(0, Scripts.Length).Where(script => font.Has(new(Scripts[script]))).ToList();
            if (font.IsColored || scripts.Exists(script => fonts[script] < EnoughForScript))
                yield return font;
            else
                font.Dispose();
            scripts.ForEach(script => fonts[script]++);
        }
    }

    static SKTypeface? Open(string file)
    {
        lock (opening)
            return SKTypeface.FromFile(file);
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
