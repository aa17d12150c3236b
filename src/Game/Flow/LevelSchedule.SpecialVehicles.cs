using CoachHop.Board;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

// The next special vehicle. The win page announces it, and shows how many of the wins needed for it the player already has.
partial class LevelSchedule
{
    /// <summary>Numbers of the vehicles that are unusual enough to be announced.</summary>
    static readonly int[] specialVehicles = [5, 6, 7, 8, 9, 10, 12, 13, 14, 15, 17, 18, 19];

    /// <summary>
    /// Counts a win towards the next special vehicle. Returns the vehicle's number, the wins so far and the wins needed. The number is -1
    /// if there is no vehicle to announce, for example after a backup design has replaced a missing level. When the player has reached the
    /// vehicle, the menu searches for the next special one.
    /// </summary>
    public static (int Vehicle, int Done, int Needed) CountVehicleWin()
    {
        var done = Stored.GetInt("ActiveSpecialActiveCount") + 1;
        var needed = Stored.GetInt("NextSpecialVehicleCount");
        var vehicle = IsBackup ? -1 : NextVehicle;
        var isReached = done >= needed;
        Stored.SetInt("ActiveSpecialActiveCount", isReached ? 0 : done);
        if (isReached)
            NextVehicle = -1;
        return (vehicle, done, needed);
    }

    /// <param name="rows">Indexes of the next rows in the level table, in the order in which they are played.</param>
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

    /// <summary>
    /// The special vehicles in a row of the level table. There can be more than one only if levels have several vehicles. While the player
    /// waits for new levels, each level has a single vehicle.
    /// </summary>
    static List<int> SpecialVehicles(int row)
    {
        if (!HasStagedLevels || IsWaiting)
            return SpecialVehicles([Table[row].orjinalLevelID]);
        var rows = Queue.stagedLevelList;
        // After its end, the list is repeated from `LoopStartRow` on.
        if (row >= rows.Count)
            row = LoopStartRow + (row - rows.Count) % (rows.Count - LoopStartRow);
        return SpecialVehicles([rows[row].mainId, .. rows[row].childId]);
    }

    static List<int> SpecialVehicles(List<int> ids) =>
        [.. ids.Select(id => LevelManager.instance!.GetLevelData(id)?.seatPanelNumber ?? -1).Where(specialVehicles.Contains)];

    /// <summary>
    /// Announces the vehicle of the next table row whose number, counted from 1, ends in 5 or 9, if that vehicle is a special one. The
    /// table is repeated after its end.
    /// </summary>
    static void AnnounceFromLoop(List<LoopTime> table, int row)
    {
        var place = row % 10;
        var (ahead, needed, done) = place switch
        {
            <= 3 => (4 - place, 6, place + 2),
            <= 7 => (8 - place, 4, place - 4),
            8 => (6, 6, 0),
            _ => (5, 6, 1)
        };
        if (SpecialVehicles([table[(row + ahead) % table.Count].orjinalLevelID[0]]) is not [var vehicle])
            return;
        Announce(vehicle, needed, done);
    }

    static void Announce(int vehicle, int needed, int done = 0)
    {
        Stored.SetInt("NextSpecialOld", vehicle);
        NextVehicle = vehicle;
        Stored.SetInt("NextSpecialVehicleCount", needed);
        Stored.SetInt("ActiveSpecialActiveCount", done);
    }
}
