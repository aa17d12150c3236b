/*
 * Maps a command and its optional second word to one call on a new Counts or EndGame; counts go to
 * the console, while the end-game and loop commands rewrite their table files.
 */
using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Levels;

/// <summary>Carries out the short commands for designers who tune the tables, such as "count" and "endgame".</summary>
static class Designer
{
    /// <returns>Whether there is such a command.</returns>
    public static bool Do(LevelLibrary library, string command, string? what)
    {
        switch (command, what)
        {
            case ("count", "vehicles"): new Counts(library).PrintVehicles(); break;
            case ("count", "seats"): Print(new Counts(library).Seats()); break;
            case ("count", "locked"): Print(new Counts(library).DesignsWith(seat => seat.isLocked)); break;
            case ("count", "turned"): Print(new Counts(library).DesignsWith(seat => seat.turnNumber == 2)); break;
            case ("count", "blue"): Print(new Counts(library).Passengers(SeatColorEnum.Blue)); break;
            // Shuffle starts from the order and times in "Stages.json", so a second run doesn't
            // lengthen the first levels' times twice.
            case ("endgame", "shuffle"): new EndGame(library.ContentFolder).Shuffle(new()); break;
            case ("endgame", "mend"): new EndGame(library.ContentFolder).Mend(); break;
            case ("endgame", "order"): new EndGame(library.ContentFolder).Order(); break;
            // A second run throws, because level 950 is then in the loop table already.
            case ("loop", null): new Counts(library).ExtendLoop(); break;
            // Also reached by a known command with a wrong second word, such as "loop" with any.
            default: return false;
        }
        return true;
    }

    static void Print(object record) => Console.WriteLine(RecordJson.Write(record));
}
