namespace CoachHop.Game.Economy;

/// <summary>Which offers the carousel of the fail panel and of the lives panel shows.</summary>
public sealed class EGOSettingsSO
{
    /// <summary>The most pages shown at once.</summary>
    public int maxOfferCount = 2;

    /// <summary>Panel numbers, the most wanted first, each once.</summary>
    public List<int> offers = [];

    /// <summary>One entry for each panel, at the position of its number.</summary>
    public List<EGOSettings> egoList = [];
}

/// <summary>When one offer of the carousel may show.</summary>
public sealed class EGOSettings
{
    public string offerName = "";
    public int levelUnlock;

    /// <summary>The weekday on which its weekly window opens, Sunday 0.</summary>
    public int startDay;

    public int dayCount;
}
