using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

/// <summary>Names the levels of the pipe game, so that no run is like the one before it.</summary>
public sealed partial class Service
{
    const int PipeStageCount = 15;

    /// <summary>
    /// The level for each stage of the running fortnight. The sets of levels take turns, each known by its first one. They change between
    /// two runs, so that a game which was started days before a run already has its levels.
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
