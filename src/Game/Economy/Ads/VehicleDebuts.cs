using System.Globalization;
using System.Text.RegularExpressions;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>Finds out with which level each vehicle comes for the first time. It reads one level a frame, so that nobody notices.</summary>
sealed partial class VehicleDebuts
{
    /// <summary>A vehicle that hasn't come by then isn't worth waiting for.</summary>
    const int Last = 200;

    readonly Dictionary<int, int> levels = [];
    int read;

    /// <summary>The level with which a vehicle comes, or none while nobody has looked or it never does.</summary>
    public int? this[int vehicle] => levels.TryGetValue(vehicle, out var level) ? level : null;

    public IEnumerator<Wait> LookFor(int vehicle)
    {
        while (!levels.ContainsKey(vehicle) && read < Last && Designs(read) is { } designs)
        {
            read++;
            foreach (var design in designs)
                if (World.Current.Content.Text($"Levels/{design}") is { } text)
                    levels.TryAdd(VehicleOf(text), read);
            yield return Wait.Frame;
        }
    }

    /// <summary>What is played in a row of the level table.</summary>
    static List<int>? Designs(int row)
    {
        if (RemoteManager.instance?.StageLevels() == true && StagedLevelControl.instance?.stagedLevelList.ElementAtOrDefault(row) is { } staged)
            return [staged.mainId, .. staged.childId];
        return Assets.LevelTable.timerDataList.ElementAtOrDefault(row) is { } only ? [only.orjinalLevelID] : null;
    }

    static int VehicleOf(string design) =>
        Number().Match(design) is { Success: true } found ? int.Parse(found.Groups[1].Value, CultureInfo.InvariantCulture) : 0;

    [GeneratedRegex("\"seatPanelNumber\"\\s*:\\s*(\\d+)")]
    private static partial Regex Number();
}
