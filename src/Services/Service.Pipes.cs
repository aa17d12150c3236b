using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

// Chooses the levels of the pipe game, so that each event run has different ones from the run before.
public sealed partial class Service
{
    const int PipeStageCount = 15;

    /// <summary>
    /// The level for each stage of the pipe game, as JSON for one of the game's settings. The levels come in sets, which are used one after
    /// the other. `PipeSets.json` names each set by its first level. The next set begins between two event runs, so that a game that was
    /// started days before an event run already has its levels.
    /// </summary>
    string PipeStages()
    {
        var text = Read("PipeSets");
        var begun = DateTime.Parse((string)text["first"]!, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal);
        var run = (int)Math.Max(0, (now() - begun).TotalDays / (int)text["days"]!);
        var sets = (JArray)text["sets"]!;
        var stages = Enumerable.Range(0, PipeStageCount)
            .Select(stage => new JObject { ["stage"] = stage, ["id"] = (int)sets[run % sets.Count] + stage });
        return new JObject { ["flowControlFunnel"] = new JArray(stages) }.ToString(Formatting.None);
    }
}
