/*
 * Turns the words of the command line into one immutable record of settings. `Read` starts from
 * the defaults and goes through the words in order, replacing the record with a changed copy for
 * each option. Values are checked on the way, and a bad one ends the reading with a
 * `FormatException`, whose message the program prints.
 */
using System.Globalization;

namespace CoachHop.Server;

/// <summary>The options on the command line.</summary>
sealed record Options
{
    public const string Help = """
        A server for friends who play Coach Hop: teams, chat, and lives for each other.

          --port N          listen on port N (7443)
          --folder DIR      keep everything in DIR; start with it again for the same server
          --address HOST    how friends elsewhere reach it: a name or an address, with a port if the router uses another one
        """;

    public int Port { get; init; } = 7443;

    /// <summary>
    /// Without `DoNotVerify`, a missing system folder would give an empty string, and the path
    /// would become relative to the current directory.
    /// </summary>
    public string Folder { get; init; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Coach Hop Server");

    public Uri? Address { get; init; }
    public bool ShowHelp { get; init; }

    /// <exception cref="FormatException">An option is unknown, or its value is missing or wrong.</exception>
    public static Options Read(string[] words)
    {
        var options = new Options();
        var rest = new Queue<string>(words);
        while (rest.TryDequeue(out var word))
        {
            // If an option is repeated, the last one counts. Reading goes on after "--help", so a
            // wrong word behind it still throws.
            options = word switch
            {
                "--help" or "-h" => options with { ShowHelp = true },
                "--port" => options with { Port = ReadPort(Next()) },
                "--folder" => options with { Folder = Next() },
                "--address" => options with { Address = ReadAddress(Next()) },
                _ => throw new FormatException($"Unknown option \"{word}\".")
            };

            // Takes the value off the queue, so the loop doesn't see it as an option: "--folder
            // --help" names a folder "--help".
            string Next() => rest.TryDequeue(out var value) ? value : throw new FormatException($"\"{word}\" needs a value after it.");
        }
        return options;
    }

    /// <summary>
    /// The range of `ushort` is the check: "65535" passes, "65536" and "-1" don't.
    /// </summary>
    static int ReadPort(string text) =>
        ushort.TryParse(text, CultureInfo.InvariantCulture, out var port) ? port : throw new FormatException($"\"{text}\" isn't a port.");

    /// <summary>
    /// Reads an address as people enter it: often copied from a browser with "https://", and IPv6 mostly without brackets.
    /// </summary>
    static Uri ReadAddress(string text)
    {
        var place = text.Split("://")[^1];
        // Brackets keep the colons of "::1" from being read as the start of a port. Trimming first
        // avoids doubling those already there.
        if (Uri.CheckHostName(place) == UriHostNameType.IPv6)
            place = $"[{place.Trim('[', ']')}]";
        // Types above `Basic` are DNS names, IPv4 and IPv6, so an address without a host is
        // refused.
        return Uri.TryCreate("coachhop://" + place, UriKind.Absolute, out var address) && address.HostNameType > UriHostNameType.Basic
            ? address : throw new FormatException($"\"{text}\" isn't an address.");
    }
}
