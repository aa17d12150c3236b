using System.Globalization;

namespace CoachHop.Game.Events;

/// <summary>The settings of the turbulence event, which can be changed remotely.</summary>
public sealed class TurbulenceData
{
    static readonly string[] usual = ["10,20", "20,30", "20,30", "20,30", "20,30", "30,40", "20,50"];

    public int turbulanceStartingLevel = 37;

    /// <summary>Minutes that the player has to wait after a lost race.</summary>
    public float failWaitingTime = 60;

    /// <summary>
    /// For each win of the player, two numbers such as "10,20". They limit the percentage of people who drop out of the race: at least the
    /// first number, and less than the second unless both are equal. If the list is empty, <see cref="usual"/> applies.
    /// </summary>
    public List<string> percentList = [];

    /// <summary>Whether the settings can be used. The pause after a lost race may last a week at most.</summary>
    internal bool IsValid => Percents != null && failWaitingTime is >= 0 and <= 7 * 24 * 60;

    /// <summary>The limits that apply, as numbers. Null if <see cref="percentList"/> can't be used.</summary>
    internal IReadOnlyList<(int Min, int Max)>? Percents
    {
        get
        {
            var steps = (percentList.Count > 0 ? percentList : usual.AsEnumerable()).Select(Read).ToList();
            var areValid = steps.Count >= Turbulence.Goal && steps.TrueForAll(step => step is (>= 0, <= 100) && step.Min <= step.Max);
            return areValid ? steps : null;
        }
    }

    static (int Min, int Max) Read(string text) =>
        text.Split(',') is [var min, var max] && Number(min) is { } least && Number(max) is { } most ? (least, most) : (-1, -1);

    static int? Number(string text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : null;
}
