using CoachHop.Engine;
using Newtonsoft.Json;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Reports on their way. Each stays in the queue, and in its file, until the services have answered it; whatever happens in between, it is
/// sent again.
/// </summary>
public sealed partial class HadrixCore
{
    const string QUEUE_DATA_FILE = "HADRIX_DATA_QUEUE_";
    const int LongestQueue = 250, BatchSize = 10;
    const double SecondsBetweenBatches = 3, SecondsBetweenSaves = 20;

    readonly List<HadrixRequest> queue = [];

    /// <summary>False while the game is not in front.</summary>
    bool processQueues = true;

    /// <summary>The services are in trouble: what failed waits until they are well again.</summary>
    bool circuitBreakerEnabled;

    bool hasNew, isSaved = true;
    double nextBatch;

    /// <summary>What the services have not answered yet, the oldest first.</summary>
    public IReadOnlyList<HadrixRequest> Waiting => queue;

    /// <summary>How many of this run have arrived.</summary>
    public int Delivered { get; private set; }

    /// <summary>Sends a record in the background, now or as soon as somebody is there to take it.</summary>
    /// <param name="path">The operation, such as "/v3/event".</param>
    public void AddToQueue(string path, BaseData record)
    {
        if (Consent.Allows(path))
            AddToQueue(new HadrixRequest(HadrixThirdPartyIds.Current.ApiAddress + path, JsonConvert.SerializeObject(record)));
    }

    /// <summary>Keeps what has not been delivered of the player's doings from being so.</summary>
    internal void ForgetReports()
    {
        if (queue.RemoveAll(request => !Consent.Allows(request.url)) > 0)
            isSaved = false;
    }

    public void AddToQueue(HadrixRequest request)
    {
        // The oldest reports give way to new ones. An answer of the player never does.
        if (queue.Count >= LongestQueue && queue.FindIndex(old => !old.isOnItsWay && Consent.IsReport(old.url)) is >= 0 and var oldest)
        {
            HadrixLog.Log("QUEUE", $"Failed Queue size -> {queue.Count}");
            queue.RemoveAt(oldest);
        }
        request.isOffline = !World.Web.IsReachable;
        if (request.isOffline && sdkIsReady && NeedsNetwork)
            Start(WaitForNetwork());
        queue.Add(request);
        (hasNew, isSaved) = (true, false);
    }

    /// <param name="force">Also while the game isn't in front or still starts.</param>
    void ProcessQueues(bool force = false)
    {
        if (queue.Count == 0 || !World.Web.IsReachable || !force && !(processQueues && sdkIsReady))
            return;
        if (hasNew)
        {
            hasNew = false;
            foreach (var request in queue)
                if (request.isNew)
                    World.Run(Post(request));
        }

        var now = World.Clock.RealTime;
        if (now < nextBatch || circuitBreakerEnabled)
            return;
        var left = openResponse.internal_config.request_logic_enabled ? BatchSize : LongestQueue;
        foreach (var request in queue)
        {
            if (!request.IsDue(now))
                continue;
            World.Run(Post(request));
            if (--left == 0)
                break;
        }
        if (left < BatchSize)
            nextBatch = now + SecondsBetweenBatches;
    }

    async Task Post(HadrixRequest request)
    {
        (request.isNew, request.isOnItsWay) = (false, true);
        request.tryCount++;
        // It is wrapped anew for each try, since it may have waited for days.
        var body = JsonConvert.SerializeObject(
            new HadrixData(request.data, GetCurrentSession().start_time, request.isOffline, request.statusCode > 0));
        var status = await HadrixAndroid.HadrixPost(request.url, body, gameID, Utils.SignString(body, gameSecret), request.tryCount);

        (request.isOnItsWay, request.triedAt, request.lastTryTS) = (false, World.Clock.RealTime, Utils.Timestamp());
        (request.statusCode, request.isOffline) = (status, status == 0);
        isSaved = false;
        if (status is >= 200 and < 300)
            Delivered++;
        // A refusal would be repeated for ever. Only these two mean "not now".
        if (status is >= 200 and < 300 or >= 400 and < 500 and not (408 or 429))
            queue.Remove(request);
    }

    internal void SaveQueues()
    {
        if (isSaved)
            return;
        isSaved = true;
        var text = new QueueData { queue = [.. queue.Select(request => request.Copy())] };
        World.Run(Utils.SaveLater(QUEUE_DATA_FILE, () => JsonConvert.SerializeObject(text)));
    }

    IEnumerator<Wait> SaveQueuesNowAndThen()
    {
        var pause = Wait.RealSeconds(SecondsBetweenSaves);
        while (true)
        {
            yield return pause;
            SaveQueues();
        }
    }

    /// <summary>Takes over what an earlier run could not deliver.</summary>
    void RebuildQueue()
    {
        if (Utils.ReadFromFile(QUEUE_DATA_FILE) is not { Length: > 0 } text)
            return;
        try
        {
            var left = ObjectJson.Read<QueueData>(text)?.queue ?? [];
            queue.InsertRange(0, left.Where(request => request.url != "" && request.data != ""));
            // The file may be older than the player's "no".
            ForgetReports();
            foreach (var request in queue)
                request.tryCount = 0;
        }
        catch (JsonException e)
        {
            HadrixLog.LogError("APP STATE", $"Failed to deserialize queue data: {e.Message}");
            isSaved = false;
        }
    }

    sealed class QueueData
    {
        public HadrixRequest[] queue = [];
    }
}

/// <summary>A report on its way.</summary>
public sealed class HadrixRequest
{
    public string url = "", data = "";

    /// <summary>In this run.</summary>
    public int tryCount;

    /// <summary>When it was sent last, by the calendar. Pauses don't count by it, since a player can turn it back by a day.</summary>
    public long lastTryTS;

    /// <summary>Nobody was there to take it.</summary>
    public bool isOffline;

    public int statusCode;

    internal bool isNew, isOnItsWay;
    internal double triedAt;

    public HadrixRequest() { }

    public HadrixRequest(string url, string data) => (this.url, this.data, isNew) = (url, data, true);

    /// <summary>Whether its pause is over: 1, 2, 4, up to 32 seconds, and from the beginning.</summary>
    internal bool IsDue(double now) => !isNew && !isOnItsWay && now - triedAt > 1 << tryCount % 6;

    internal HadrixRequest Copy() => (HadrixRequest)MemberwiseClone();
}
