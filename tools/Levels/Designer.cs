using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Levels;

/// <summary>Carries out the short commands for designers who tune the tables, such as "count" and "endgame".</summary>
static class Designer
{
    /// <returns>Whether there is such a command.</returns>
    public static bool Do(Shelf shelf, string command, string? what)
    {
        switch (command, what)
        {
            case ("count", "vehicles"): new Counts(shelf).PrintVehicles(); break;
            case ("count", "seats"): Print(new Counts(shelf).Seats()); break;
            case ("count", "locked"): Print(new Counts(shelf).With(seat => seat.isLocked)); break;
            case ("count", "turned"): Print(new Counts(shelf).With(seat => seat.turnNumber == 2)); break;
            case ("count", "blue"): Print(new Counts(shelf).Passengers(SeatColorEnum.Blue)); break;
            case ("endgame", "shuffle"): new EndGame(shelf.Content).Shuffle(new()); break;
            case ("endgame", "mend"): new EndGame(shelf.Content).Mend(); break;
            case ("endgame", "order"): new EndGame(shelf.Content).Order(); break;
            case ("loop", null): new Counts(shelf).ExtendLoop(); break;
            default: return false;
        }
        return true;
    }

    static void Print(object record) => Console.WriteLine(RecordJson.Write(record));
}
