/*
 * Turns the command line into an immutable record, and holds the help text that describes it. Read
 * takes the arguments from a queue one by one, and each option replaces the record with a changed
 * copy. Values are checked while reading, so the rest of the program gets only known scenes and
 * positive numbers. Program then chooses what to do from the properties, and answers a
 * FormatException with the message and exit code 2.
 */
using CoachHop.Game.Scenes;

namespace CoachHop.Desktop;

/// <summary>The options of the command line.</summary>
sealed record Options
{
    /// <summary>
    /// Limits each side of a size, in points; the limit itself is still allowed.
    /// </summary>
    const int MaxSide = 16384;

    public static string Help => $"""
        Coach Hop: seat every passenger before the clock runs out.

          --data DIR       keep progress and settings in DIR, in place of {DataFolder.Usual}
          --scene NAME     start in the scene NAME, one of these:
                           {Scenes}
          --link ADDRESS   start as if this link had opened the game
          --debug          show the button of the debug panel, and log what is reported of the player
          --picture FILE   write what a new player would see to a PNG file and quit; needs no display
          --frames N       end after N frames; the picture is taken then (60)
          --size WxH       size of the picture or of the window, in points (540x960)
          --gallery DIR    write every drawing of the game to PNG files in DIR and quit
          --start          say when the game can be seen and when it can be used, and quit
          --benchmark      measure speed and memory, and compare them with the targets
          --help           show this text

        F11 switches between window and full screen.
        """;

    /// <summary>
    /// Five names go on a line. The raw string doesn't indent the lines of an inserted value, so
    /// the separator brings the spaces that align them with the first line in Help. Change both
    /// together.
    /// </summary>
    static string Scenes => string.Join(",\n                   ", AllScenes.StartScenes.Chunk(5).Select(some => string.Join(", ", some)));

    /// <summary>
    /// Null means that the option wasn't given. Program then uses the usual folder, and likewise
    /// the default start scene.
    /// </summary>
    public string? Data { get; init; }
    public string? Scene { get; init; }
    public string? Link { get; init; }
    public bool Debug { get; init; }
    public string? Picture { get; init; }
    /// <summary>
    /// Program replaces null by 60 for a picture, but hands it on unchanged when the game is
    /// played.
    /// </summary>
    public int? Frames { get; init; }
    public (int Width, int Height)? Size { get; init; }
    public string? Gallery { get; init; }
    /// <summary>
    /// Doesn't replace playing: Program starts the game as usual and attaches a watch to the
    /// window's frames.
    /// </summary>
    public bool WatchStart { get; init; }
    public bool Benchmark { get; init; }
    /// <summary>
    /// Program looks at this first, so help wins over a gallery, a picture or a benchmark.
    /// </summary>
    public bool ShowHelp { get; init; }

    /// <summary>
    /// Reads the arguments. If one makes no sense, throws a <see cref="FormatException"/> whose message tells the player what is wrong.
    /// </summary>
    public static Options Read(string[] arguments)
    {
        var options = new Options();
        var rest = new Queue<string>(arguments);
        // Value() takes from the same queue, so an option's value is never read as a name. If an
        // option is repeated, the last one counts.
        while (rest.TryDequeue(out var name))
            options = name switch
            {
                "--data" => options with { Data = Value() },
                "--scene" => options with { Scene = KnownScene(Value()) },
                "--link" => options with { Link = Value() },
                "--debug" => options with { Debug = true },
                "--picture" => options with { Picture = Value() },
                "--frames" => options with { Frames = Number(Value()) },
                "--size" => options with { Size = Pair(Value()) },
                "--gallery" => options with { Gallery = Value() },
                "--start" => options with { WatchStart = true },
                "--benchmark" => options with { Benchmark = true },
                "--help" or "-h" => options with { ShowHelp = true },
                _ => throw new FormatException($"Unknown option {name}."),
            };
        return options;

        // An empty argument is refused like a missing one.
        string Value() => rest.TryDequeue(out var value) && value != "" ? value : throw new FormatException("An option lacks its value.");

        static string KnownScene(string name) => AllScenes.StartScenes.Contains(name)
            ? name
            : throw new FormatException($"The game can't begin in {name}, only in {string.Join(", ", AllScenes.StartScenes)}.");

        // Text, 0, negative numbers and numbers too large for an int all end in the exception.
        static int Number(string text) =>
            int.TryParse(text, out var number) && number > 0 ? number : throw new FormatException($"{text} is not a number above zero.");

        static (int, int) Pair(string text)
        {
            // Exactly two parts are needed: "540" has one and "1x2x3" has three, so both reach the
            // exception below. "0x960" fails earlier, in Number, with its message.
            if (text.Split('x') is [var first, var second])
            {
                var width = Number(first);
                var height = Number(second);
                if (width <= MaxSide && height <= MaxSide)
                    return (width, height);
            }
            throw new FormatException($"{text} is not a size such as 540x960.");
        }
    }
}
