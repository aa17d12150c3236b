using System.Globalization;

namespace CoachHop.Game.Events;

/// <summary>The numbers of the turbulence, as its settings name them.</summary>
public sealed class TurbulenceData
{
    static readonly string[] usual = ["10,20", "20,30", "20,30", "20,30", "20,30", "30,40", "20,50"];

    public int turbulanceStartingLevel = 37;

    /// <summary>Minutes after a fall.</summary>
    public float failWaitingTime = 60;

    /// <summary>For each step two numbers of a hundred, such as "10,20". An empty list means the usual ones.</summary>
    public List<string> percentList = [];

    /// <summary>Nobody has to wait for longer than a week.</summary>
    internal bool MakesSense => Percents != null && failWaitingTime is >= 0 and <= 7 * 24 * 60;

    /// <summary>The list in numbers, or nothing where it makes no sense.</summary>
    internal IReadOnlyList<(int Min, int Max)>? Percents
    {
        get
        {
            var steps = (percentList.Count > 0 ? percentList : usual.AsEnumerable()).Select(Read).ToList();
            return steps.Count >= Turbulence.Road && steps.TrueForAll(step => step is (>= 0, <= 100) && step.Min <= step.Max) ? steps : null;
        }
    }

    static (int Min, int Max) Read(string text) =>
        text.Split(',') is [var min, var max] && Number(min) is { } least && Number(max) is { } most ? (least, most) : (-1, -1);

    static int? Number(string text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : null;
}
