namespace CoachHop.Game.Economy;

/// <summary>Which offers the <see cref="OfferCarousel"/> shows on the fail panel and on the lives page.</summary>
public sealed class EGOSettingsSO
{
    /// <summary>The most offers that are shown together.</summary>
    public int maxOfferCount = 2;

    /// <summary>
    /// The offers that can be shown, the most important first. Each is named by its number in <see cref="EndGameOffers"/>.
    /// </summary>
    public List<int> offers = [];

    /// <summary>When each offer can be shown. The index of an entry is the number of its offer.</summary>
    public List<EGOSettings> egoList = [];
}

/// <summary>From which level and on which days of the week an offer can be shown.</summary>
public sealed class EGOSettings
{
    public string offerName = "";
    public int levelUnlock;

    /// <summary>The weekday on which the offer begins each week; 0 is Sunday.</summary>
    public int startDay;

    public int dayCount;
}
