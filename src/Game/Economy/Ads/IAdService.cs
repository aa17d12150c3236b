using CoachHop.Art;

namespace CoachHop.Game.Economy;

/// <summary>
/// Delivers ads. Each ad unit has room for one ad at a time. The units' ids are in <see cref="AdIds"/>. The game goes on whatever the
/// service answers, and even if it never answers.
/// </summary>
public interface IAdService
{
    /// <summary>Raised when there is news about an ad unit, possibly on another thread.</summary>
    event Action<AdNews>? News;

    /// <param name="ready">Called when the service accepts requests for ads, possibly from another thread.</param>
    void Start(Action ready);

    /// <summary>Loads the next ad of a unit. <see cref="News"/> says whether that has worked.</summary>
    void Load(string unit);

    bool IsReady(string unit);

    /// <summary>Shows the ad of a unit. While the ad can be seen, taps on it must not reach the game.</summary>
    /// <param name="ad">
    /// The id of this one ad, which is empty for a banner. All later news of the ad must contain the id, except
    /// <see cref="AdEvent.RevenuePaid"/>. Otherwise, late news could be taken for news of the next ad.
    /// </param>
    /// <param name="prize">The reward, which the ad can show. Null if there is none to show.</param>
    void Show(string unit, string ad = "", AdPrize? prize = null);

    /// <summary>Removes a unit's ad from the screen, or cancels one that hasn't appeared yet.</summary>
    void Hide(string unit);

    /// <summary>Removes a banner. The next one has to be loaded again.</summary>
    void DestroyBanner(string unit);

    /// <summary>Tells the service a fact, such as who plays, what the player allows, or how units are to be loaded.</summary>
    void SetParameter(string name, string value);

    /// <summary>
    /// Tells the service to which groups the player belongs. The keys are the numbers of segments. Each value lists the numbers of the
    /// categories in that segment to which the player belongs.
    /// </summary>
    void SetSegments(IReadOnlyDictionary<int, IReadOnlyList<int>> segments);
}

public enum AdEvent
{
    Loaded,
    LoadFailed,
    Shown,
    ShowFailed,

    /// <summary>The player has watched enough of the ad to get the reward.</summary>
    Rewarded,
    Hidden,

    /// <summary>The ad was seen, and its revenue is known.</summary>
    RevenuePaid,
}

/// <param name="Unit">The id of the ad unit.</param>
public sealed record AdNews(AdEvent What, string Unit)
{
    /// <summary>The id that was given to <see cref="IAdService.Show"/> for this ad.</summary>
    public string Ad { get; init; } = "";

    public string Error { get; init; } = "";

    /// <summary>US dollars that the ad has earned.</summary>
    public double Revenue { get; init; }

    public string RevenuePrecision { get; init; } = "";
    public string Network { get; init; } = "";
    public string NetworkPlacement { get; init; } = "";
    public string Placement { get; init; } = "";
    public string Creative { get; init; } = "";
}

/// <summary>The reward for an ad, as the player sees it.</summary>
/// <param name="PlateTone">The colour behind the icon. Boosters need one, because their icons are white. Null for other rewards.</param>
public sealed record AdPrize(Icon Icon, string Text, Tone? PlateTone = null);
