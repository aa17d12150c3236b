using CoachHop.Game.Economy;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.PublisherSdk;

// The copy of the progress also lists the purchases and gifts that the player has received. Otherwise the player would get them again after
// the progress is restored from the copy.
public sealed partial class HadrixStorageManager
{
    const string ReceiptsField = "Given";

    static IEnumerable<string> Receipts => Stored.All.Keys
        .Where(key => key.StartsWith(VeskoPurchasing.GrantedKeyPrefix, StringComparison.Ordinal))
        .Concat(Stored.GetString(ClaimedKey).Split(';', StringSplitOptions.RemoveEmptyEntries)).Order(StringComparer.Ordinal);

    /// <summary>Adds the receipts, if there are any, as the last field of the progress, which is a JSON object.</summary>
    static string WithReceipts(string model)
    {
        var marks = Receipts.ToArray();
        if (marks.Length == 0)
            return model;
        var withoutLastBrace = model.TrimEnd()[..^1];
        return $"{withoutLastBrace},\"{ReceiptsField}\":{JsonConvert.SerializeObject(marks)}}}";
    }

    static void RestoreReceipts(JObject copy)
    {
        var marks = copy[ReceiptsField]?.ToObject<string[]>() ?? [];
        copy.Remove(ReceiptsField);
        foreach (var mark in marks)
            if (mark.StartsWith(VeskoPurchasing.GrantedKeyPrefix, StringComparison.Ordinal))
                Stored.SetInt(mark, 1);
            else if (!Stored.GetString(ClaimedKey).Split(';').Contains(mark))
                Stored.SetString(ClaimedKey, $"{Stored.GetString(ClaimedKey)}{mark};");
    }
}
