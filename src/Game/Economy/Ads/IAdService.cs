using CoachHop.Art;

namespace CoachHop.Game.Economy;

/// <summary>
/// Delivers ads. Each unit is a place for one ad at a time, known by the id that the table of units names. The game goes on whatever the
/// service answers, and whether it does.
/// </summary>
public interface IAdService
{
    /// <summary>What happens to a unit. Any thread may raise it.</summary>
    event Action<AdNews>? News;

    /// <param name="ready">Called from any thread when units can be loaded.</param>
    void Start(Action ready);

    /// <summary>Fetches the next ad of a unit. That it's there, or not to be had, comes as <see cref="News"/>.</summary>
    void Load(string unit);

    bool IsReady(string unit);

    /// <summary>Shows the ad of a unit. As long as it can be seen, the game feels no finger that is meant for it.</summary>
    /// <param name="ad">Names this one ad. All that is said of it from now on names it too, or news that come late would be taken for those of
    /// the next one.</param>
    /// <param name="pays">What the player gets for watching it to its end.</param>
    void Show(string unit, string ad = "", AdPrize? pays = null);

    /// <summary>Takes an ad from the screen, or one that was to be shown and hasn't come yet.</summary>
    void Hide(string unit);

    /// <summary>Gives up a banner. The next one has to be loaded.</summary>
    void Destroy(string unit);

    /// <summary>Tells the service a fact: who plays, what the player allows, how units are to be loaded.</summary>
    void Tell(string name, string value);

    /// <summary>The groups of players to which this one belongs: the categories that fit, by the number of their segment.</summary>
    void SetSegments(IReadOnlyDictionary<int, IReadOnlyList<int>> segments);
}

public enum AdEvent
{
    Loaded,

    /// <summary>There is nothing to load now.</summary>
    Failed,
    Shown,
    ShowFailed,

    /// <summary>It was watched to the point at which it pays.</summary>
    Rewarded,
    Hidden,

    /// <summary>The impression has earned something.</summary>
    Paid,
}

/// <param name="Unit">The unit that it's about.</param>
public sealed record AdNews(AdEvent What, string Unit)
{
    /// <summary>The ad that it's about, as <see cref="IAdService.Show"/> has named it.</summary>
    public string Ad { get; init; } = "";

    public string Error { get; init; } = "";

    /// <summary>In US dollars.</summary>
    public double Revenue { get; init; }

    public string RevenuePrecision { get; init; } = "";
    public string Network { get; init; } = "";
    public string NetworkPlacement { get; init; } = "";
    public string Placement { get; init; } = "";
    public string Creative { get; init; } = "";
}

/// <summary>What an ad pays, as it shows it.</summary>
/// <param name="Plate">The colour of a booster's button, which its white sign needs behind it.</param>
public sealed record AdPrize(Icon Icon, string Text, Tone? Plate = null);
