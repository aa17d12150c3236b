using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// Knows how much the player likes to pay: the highest price of the last 30 days falls into a band, and its number is the player's segment.
/// What is offered follows the segment that was found at the start of the run.
/// </summary>
public sealed class SegmentationManager : Component
{
    const string Key = "User_Segment_Save_Data";
    static readonly TimeSpan memory = TimeSpan.FromDays(30);

    SegmentedPayersSO bands = new();
    SegmentSaveData data = new();
    bool isReady;

    public static SegmentationManager? Instance => World.Current.Instance<SegmentationManager>();

    public int CurrentSegment => data.currentSegment;
    public int LastSegment => data.lastSegment;

    /// <summary>The segment that counts for all offers of this run.</summary>
    public int StartSegment { get; internal set; }

    public bool RemoteEnabled => bands.isActive;

    /// <summary>The player has paid for something.</summary>
    public bool DidMadePurchase => LtvManager.GetInstance().IsBuyer || CurrentSegment > 0;

    /// <summary>Now at the services, since a turned clock must end no month. None until they have answered.</summary>
    static DateTime? Now => VeskoTimeUtil.Instance?.GetCurrentDate() is { } now && now > DateTime.UnixEpoch ? now : null;

    /// <summary>Counts a purchase by its price in dollars. Only one above all others changes anything.</summary>
    public void NewPurchase(float price)
    {
        if (price <= data.lastIAPprice)
            return;
        data.lastIAPprice = price;
        data.mvpTick = TickOf(Now);
        var band = bands.SegmentedPayers.FindIndex(band => band.MinPurchaseAmount < price && price < band.MaxPurchaseAmount);
        ChangeTo(band < 0 ? data.currentSegment : band);
    }

    protected override void OnCreate() => StayAlone();

    // Progress from another computer is there only now.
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
            // It was paid when nobody knew the time. The month begins now.
            data.mvpTick = TickOf(now);
            Save();
        }
        else if (now - DateTime.UnixEpoch.AddMilliseconds(data.mvpTick) >= memory)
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
            (data.lastSegment, data.currentSegment) = (data.currentSegment, segment);
        Save();
        VeskoEvent.Instance?.EventParam("User_Segment_Changed", "current_segment", CurrentSegment, "last_segment", LastSegment,
            LevelManager.CurrentLevel);
    }

    void Save() => World.Preferences.SetString(Key, JSON.ToJson(data));
}

/// <summary>The bands of prices, from the lowest to the highest. No price may stand on a border: it would belong to none.</summary>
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

/// <summary>What is kept of it.</summary>
public sealed class SegmentSaveData
{
    public float startTick;

    /// <summary>When the highest price was paid, in milliseconds since 1970; 0 for never, or when nobody knew the time.</summary>
    public float mvpTick;

    public int currentSegment, lastSegment;

    /// <summary>The highest price.</summary>
    public float lastIAPprice;
}
