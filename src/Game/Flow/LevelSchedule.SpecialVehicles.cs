using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>Looks ahead for the next special vehicle, which the win panel announces and counts down to.</summary>
partial class LevelSchedule
{
    /// <summary>The vehicles that no ordinary street sees every day, by their number.</summary>
    static readonly int[] specialVehicles = [5, 6, 7, 8, 9, 10, 12, 13, 14, 15, 17, 18, 19];

    /// <summary>
    /// Counts a win on the way to the next special vehicle: its number, the wins so far and how many it takes. Once it is reached, the
    /// menu looks for another one. Backup levels don't tell of it.
    /// </summary>
    public static (int Vehicle, int Done, int Needed) CountToVehicle()
    {
        var (done, needed) = (Stored.GetInt("ActiveSpecialActiveCount") + 1, Stored.GetInt("NextSpecialVehicleCount"));
        var vehicle = IsBackup ? -1 : NextVehicle;
        var isReached = done >= needed;
        Stored.SetInt("ActiveSpecialActiveCount", isReached ? 0 : done);
        if (isReached)
            NextVehicle = -1;
        return (vehicle, done, needed);
    }

    /// <param name="rows">Those of the level table that come next, each a level later than the one before.</param>
    static void AnnounceFromTable(IEnumerable<int> rows)
    {
        var isPending = NextVehicle != -1;
        var known = Stored.GetInt("NextSpecialOld");
        foreach (var (i, row) in rows.Index())
        {
            var vehicles = SpecialVehicles(row);
            if (vehicles.Count > 0 && isPending)
                return;
            var at = vehicles.FindIndex(vehicle => vehicle != known);
            if (at < 0)
                continue;
            Announce(vehicles[at], i + 1);
            return;
        }
        if (!IsWaiting && Assets.LoopTable.timerDataList is { Count: > 0 } loop)
            AnnounceFromLoop(loop, 0);
    }

    /// <summary>The special vehicles that are met in a row of the level table. Who waits for levels meets one in each.</summary>
    static List<int> SpecialVehicles(int row)
    {
        if (!IsStaged || IsWaiting)
            return SpecialVehicles([Table[row].orjinalLevelID]);
        var rows = Queue.stagedLevelList;
        var staged = rows[row < rows.Count ? row : ReturnRow + (row - rows.Count) % (rows.Count - ReturnRow)];
        return SpecialVehicles([staged.mainId, .. staged.childId]);
    }

    static List<int> SpecialVehicles(List<int> ids) =>
        [.. ids.Select(id => LevelManager.instance!.GetLevelData(id)?.seatPanelNumber ?? -1).Where(specialVehicles.Contains)];

    /// <summary>In the loop tables the special vehicles stand on the fifth and the ninth row of every ten.</summary>
    static void AnnounceFromLoop(List<LoopTime> table, int row)
    {
        var (ahead, count, won) = (row % 10) switch
        {
            <= 3 and var place => (4 - place, 6, place + 2),
            <= 7 and var place => (8 - place, 4, place - 4),
            8 => (6, 6, 0),
            _ => (5, 6, 1)
        };
        if (SpecialVehicles([table[(row + ahead) % table.Count].orjinalLevelID[0]]) is not [var vehicle])
            return;
        Announce(vehicle, count, won);
    }

    static void Announce(int vehicle, int needed, int done = 0)
    {
        Stored.SetInt("NextSpecialOld", vehicle);
        NextVehicle = vehicle;
        Stored.SetInt("NextSpecialVehicleCount", needed);
        Stored.SetInt("ActiveSpecialActiveCount", done);
    }
}
