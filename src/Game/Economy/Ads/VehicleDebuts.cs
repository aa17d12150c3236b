using System.Globalization;
using System.Text.RegularExpressions;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// Finds out in which level each vehicle appears for the first time. Only one level is read in a frame, so that the game doesn't stutter.
/// </summary>
sealed partial class VehicleDebuts
{
    /// <summary>
    /// Number of levels that are searched for a vehicle. If the vehicle first appears in a later level, its ads don't name the level.
    /// </summary>
    const int MaxLevels = 200;

    readonly Dictionary<int, int> levels = [];
    int levelsRead;

    /// <summary>The first level in which a vehicle appears. Null if no search has found one.</summary>
    public int? this[int vehicle] => levels.TryGetValue(vehicle, out var level) ? level : null;

    public IEnumerator<Wait> LookFor(int vehicle)
    {
        while (!levels.ContainsKey(vehicle) && levelsRead < MaxLevels && Designs(levelsRead) is { } designs)
        {
            levelsRead++;
            foreach (var design in designs)
                if (World.Current.Content.ReadText($"Levels/{design}") is { } text)
                    levels.TryAdd(VehicleOf(text), levelsRead);
            yield return Wait.Frame;
        }
    }

    /// <summary>Returns the numbers of the level files that belong to one row of the level table. Null if there is no such row.</summary>
    static List<int>? Designs(int row)
    {
        if (RemoteManager.instance?.StageLevels() == true
            && StagedLevelControl.instance?.stagedLevelList.ElementAtOrDefault(row) is { } staged)
            return [staged.mainId, .. staged.childId];
        return Assets.LevelTable.timerDataList.ElementAtOrDefault(row) is { } only ? [only.orjinalLevelID] : null;
    }

    static int VehicleOf(string design) =>
        VehicleNumberPattern().Match(design) is { Success: true } found
            ? int.Parse(found.Groups[1].Value, CultureInfo.InvariantCulture) : 0;

    [GeneratedRegex("\"seatPanelNumber\"\\s*:\\s*(\\d+)")]
    private static partial Regex VehicleNumberPattern();
}
