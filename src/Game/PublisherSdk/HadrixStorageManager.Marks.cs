using CoachHop.Game.Economy;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.PublisherSdk;

// The copy of the progress also lists the purchases and gifts that the player has received. Otherwise the player would get them again after
// the progress is restored from the copy.
public sealed partial class HadrixStorageManager
{
    const string Given = "Given";

    static IEnumerable<string> Marks => Stored.All.Keys.Where(key => key.StartsWith(VeskoPurchasing.Granted, StringComparison.Ordinal))
        .Concat(Stored.GetString(Claimed).Split(';', StringSplitOptions.RemoveEmptyEntries)).Order(StringComparer.Ordinal);

    static string WithMarks(string model) => Marks.ToArray() is { Length: > 0 } marks
        ? $"{model.TrimEnd()[..^1]},\"{Given}\":{JsonConvert.SerializeObject(marks)}}}" : model;

    static void TakeMarks(JObject copy)
    {
        var marks = copy[Given]?.ToObject<string[]>() ?? [];
        copy.Remove(Given);
        foreach (var mark in marks)
            if (mark.StartsWith(VeskoPurchasing.Granted, StringComparison.Ordinal))
                Stored.SetInt(mark, 1);
            else if (!Stored.GetString(Claimed).Split(';').Contains(mark))
                Stored.SetString(Claimed, $"{Stored.GetString(Claimed)}{mark};");
    }
}
