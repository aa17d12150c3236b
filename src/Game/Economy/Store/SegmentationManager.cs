using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// Sorts players into segments by their most expensive purchase, which counts for 30 days. The segment is the number of the price band that
/// contains its price. The segment at the start of the run decides which size of an offer the player sees.
/// </summary>
public sealed class SegmentationManager : Component
{
    const string Key = "User_Segment_Save_Data";
    static readonly TimeSpan segmentLifetime = TimeSpan.FromDays(30);

    SegmentedPayersSO bands = new();
    SegmentSaveData data = new();
    bool isReady;

    public static SegmentationManager? Instance => World.Current.Instance<SegmentationManager>();

    public int CurrentSegment => data.currentSegment;
    public int LastSegment => data.lastSegment;

    /// <summary>The segment that decides about the sizes of offers in this run. A purchase affects it only from the next run on.</summary>
    public int StartSegment { get; internal set; }

    public bool RemoteEnabled => bands.isActive;

    /// <summary>Whether the player has ever bought something.</summary>
    public bool DidMadePurchase => LtvManager.GetInstance().IsBuyer || CurrentSegment > 0;

    /// <summary>
    /// The current time as the services report it. The computer's own clock isn't used, because players could change it to end the 30 days
    /// for which a purchase counts. Null until the services have answered.
    /// </summary>
    static DateTime? Now => VeskoTimeUtil.Instance?.GetCurrentDate() is { } now && now > DateTime.UnixEpoch ? now : null;

    /// <summary>
    /// Counts a purchase by its price in US dollars. Nothing changes unless the price is higher than the highest one that still counts.
    /// </summary>
    public void NewPurchase(float price)
    {
        if (price <= data.lastIAPprice)
            return;
        data.lastIAPprice = price;
        data.mvpTick = TickOf(Now);
        var band = bands.SegmentedPayers.FindIndex(band => band.MinPurchaseAmount < price && price < band.MaxPurchaseAmount);
        ChangeTo(band < 0 ? data.currentSegment : band);
    }

    protected override void OnCreate() => TryBecomeSingleton();

    // The player's progress is read here and not in OnCreate, because StorageManager first has to restore progress from another computer.
    protected override void OnStart()
    {
        bands = RemoteConfig.GetInstance().GetRecord<SegmentedPayersSO>("segmented_payers_settings");
        data = JSON.FromJson<SegmentSaveData>(World.Preferences.GetString(Key));
        StartSegment = CurrentSegment;
    }

    protected override void OnFrame()
    {
        if (isReady || Now is not { } now)
            return;
        isReady = true;
        if (data.lastIAPprice == 0)
        {
            if (!World.Preferences.HasKey(Key))
                Save();
        }
        else if (data.mvpTick == 0)
        {
            // The time of the purchase wasn't known, so its 30 days begin now.
            data.mvpTick = TickOf(now);
            Save();
        }
        else if (now - DateTime.UnixEpoch.AddMilliseconds(data.mvpTick) >= segmentLifetime)
        {
            (data.mvpTick, data.lastIAPprice) = (0, 0);
            ChangeTo(0);
            StartSegment = 0;
        }
    }

    static float TickOf(DateTime? moment) => moment is { } it ? (float)(it - DateTime.UnixEpoch).TotalMilliseconds : 0;

    void ChangeTo(int segment)
    {
        if (segment != data.currentSegment)
        {
            data.lastSegment = data.currentSegment;
            data.currentSegment = segment;
        }
        Save();
        VeskoEvent.Instance?.EventParam("User_Segment_Changed", "current_segment", CurrentSegment, "last_segment", LastSegment,
            LevelManager.CurrentLevel);
    }

    void Save() => World.Preferences.SetString(Key, JSON.ToJson(data));
}

/// <summary>
/// The price bands, from the lowest to the highest. A product's price must not be exactly on the border of a band, because it would then
/// belong to none.
/// </summary>
public sealed class SegmentedPayersSO
{
    public bool isActive;
    public List<SegmentedPlayers> SegmentedPayers = [];
}

public sealed class SegmentedPlayers
{
    public string SegmentID = "";
    public double MinPurchaseAmount, MaxPurchaseAmount;
}

/// <summary>The data that <see cref="SegmentationManager"/> stores about the player.</summary>
public sealed class SegmentSaveData
{
    public float startTick;

    /// <summary>
    /// When the highest price was paid, in milliseconds since 1970. 0 if there is no such price, or if the time wasn't known.
    /// </summary>
    public float mvpTick;

    public int currentSegment, lastSegment;

    /// <summary>The highest price that still counts, in US dollars. 0 if there is none.</summary>
    public float lastIAPprice;
}
