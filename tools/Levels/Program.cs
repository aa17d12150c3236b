/*
 * Runs one command of the level tool and turns its outcome into the exit code. The arguments lose
 * their `--cores` option first; then the first word left selects the command, and the rest go to
 * it as names. One library and one work object, which holds the number of cores, are made before
 * the choice and shared by the commands. Exit code 0 means success; 1 stands for a failed check,
 * wrong usage or a caught error.
 */
using CoachHop.Engine;
using CoachHop.Levels;

const string Help = """
    levels check [ID...]        say what is wrong with designs, and play their solutions and many random games
    levels solve [ID...]        look for shorter solutions, store them and print their moves
    levels make RECIPE...       make the designs of a recipe that are not there yet, or of "all"
    levels rate [ID...]         say how hard designs are
    levels draw DIR [ID...]     write pictures of designs into DIR, ten on a page
    levels table                order the designs into the level tables, print their figures, and say on which levels new ones are
    levels figures              tell what the designs are like, and how simulated people fare in the levels
    levels pipes WHAT [ID...]   the same for the pipe game's levels: check, make, rate, or draw DIR
    levels count WHAT           vehicles: how full the special ones are; seats, locked, turned, blue: lists as JSON
    levels endgame HOW          shuffle: mix the end-game table; mend: very hard levels go back into their places; order: all do
    levels loop                 add late levels to the table that is played in a circle
    Everywhere: --cores N       use so many cores, else all
    """;

ProcessCulture.UseInvariant();
var words = args.ToList();
var cores = Environment.ProcessorCount;
var option = words.IndexOf("--cores");
// Both words are removed, so that neither is taken for a command or an ID: `rate --cores 4 12`
// becomes `rate 12` with 4 cores. Without a positive number after it, the option stays in the list
// and all cores are used.
if (option >= 0 && int.TryParse(words.ElementAtOrDefault(option + 1), out var wanted) && wanted > 0)
{
    cores = wanted;
    words.RemoveRange(option, 2);
}
if (words.Count == 0)
    return Fail();
var names = words[1..];
try
{
    var library = new LevelLibrary();
    var work = new Work(cores);
    var commands = new LevelCommands(library, work);
    // Goes to standard error, so it doesn't mix with results on standard output. The command still
    // runs.
    foreach (var file in library.IgnoredFiles)
        Console.Error.WriteLine($"\"{file}\" is left out: its name is no number.");
    switch (words[0])
    {
        case "check":
            return commands.Check(names) ? 0 : 1;
        case "solve":
            commands.Solve(names);
            return 0;
        case "make":
            commands.Make(names);
            return 0;
        case "rate":
            commands.Rate(names);
            return 0;
        // Without a folder the guard fails, and `draw` ends in the default case, which prints the
        // help.
        case "draw" when names.Count > 0:
            commands.Draw(names[0], names[1..]);
            return 0;
        case "table":
            commands.WriteTables();
            return 0;
        case "figures":
            commands.PrintFigures();
            return 0;
        case "pipes":
            var isWell = new PipeCommands(new(library.ContentFolder), work).Run(names);
            // Null leads to the help text, while false only sets the exit code.
            return isWell switch { true => 0, false => 1, null => Fail() };
        // Only the first name is passed on, or null if there is none.
        case "count" or "endgame" or "loop":
            return Designer.Do(library, words[0], names.FirstOrDefault()) ? 0 : Fail();
        default:
            return Fail();
    }
}
catch (Exception wrong) when (wrong is ArgumentException or FormatException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(wrong.Message);
    return 1;
}

static int Fail()
{
    Console.WriteLine(Help);
    return 1;
}
