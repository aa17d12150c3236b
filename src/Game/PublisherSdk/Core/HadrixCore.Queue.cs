using CoachHop.Engine;
using Newtonsoft.Json;

namespace CoachHop.Game.PublisherSdk;

// The queue of reports to the services, which is also stored in a file. A report is removed when the services have accepted it or refused
// it for good. Other failed reports are sent again, in later runs, too.
public sealed partial class HadrixCore
{
    const string QUEUE_DATA_FILE = "HADRIX_DATA_QUEUE_";
    const int MaxQueueLength = 250, BatchSize = 10;
    const double SecondsBetweenBatches = 3, SecondsBetweenSaves = 20;

    readonly List<HadrixRequest> queue = [];

    /// <summary>Whether the game is in front, so that reports may be sent.</summary>
    bool processQueues = true;

    /// <summary>Whether the services are in trouble. Failed reports then wait until that is over.</summary>
    bool circuitBreakerEnabled;

    bool hasNew, isQueueSaved = true;
    double nextBatchAt;

    /// <summary>Records that still have to be sent or whose answer is still missing, the oldest first.</summary>
    public IReadOnlyList<HadrixRequest> PendingRequests => queue;

    /// <summary>The number of reports that the services have accepted in this run.</summary>
    public int DeliveredCount { get; private set; }

    /// <summary>Queues a record, to be sent in the background. Reports that the player doesn't allow are dropped.</summary>
    /// <param name="path">The path of the services' operation, such as "/v3/event".</param>
    public void AddToQueue(string path, BaseData record)
    {
        if (Consent.Allows(path))
            AddToQueue(new HadrixRequest(HadrixThirdPartyIds.Current.ApiAddress + path, JsonConvert.SerializeObject(record)));
    }

    /// <summary>Removes queued reports that the player no longer allows.</summary>
    internal void DropForbiddenReports()
    {
        if (queue.RemoveAll(request => !Consent.Allows(request.url)) > 0)
            isQueueSaved = false;
    }

    public void AddToQueue(HadrixRequest request)
    {
        if (queue.Count >= MaxQueueLength)
            DropOldestReport();
        request.isOffline = !World.Web.IsReachable;
        if (request.isOffline && sdkIsReady && NeedsNetwork)
            StartRoutine(WaitForNetwork());
        queue.Add(request);
        hasNew = true;
        isQueueSaved = false;
    }

    /// <summary>
    /// Drops the oldest report that isn't being sent, because the queue is full. Other records, such as the player's answers to questions
    /// about ads, are kept.
    /// </summary>
    void DropOldestReport()
    {
        var oldest = queue.FindIndex(old => !old.isOnItsWay && Consent.IsReport(old.url));
        if (oldest < 0)
            return;
        HadrixLog.Log("QUEUE", $"Failed Queue size -> {queue.Count}");
        queue.RemoveAt(oldest);
    }

    /// <param name="force">Whether to send even if the game isn't in front or is still starting.</param>
    void ProcessQueues(bool force = false)
    {
        if (queue.Count == 0 || !World.Web.IsReachable)
            return;
        var canSend = processQueues && sdkIsReady;
        if (!canSend && !force)
            return;
        if (hasNew)
            SendNew();
        var now = World.Clock.RealTime;
        if (now >= nextBatchAt && !circuitBreakerEnabled)
            SendFailedAgain(now);
    }

    void SendNew()
    {
        hasNew = false;
        foreach (var request in queue)
            if (request.isNew)
                World.FireAndForget(Post(request));
    }

    void SendFailedAgain(double now)
    {
        var left = openResponse.internal_config.request_logic_enabled ? BatchSize : MaxQueueLength;
        foreach (var request in queue)
        {
            if (!request.IsDue(now))
                continue;
            World.FireAndForget(Post(request));
            left--;
            if (left == 0)
                break;
        }
        if (left < BatchSize)
            nextBatchAt = now + SecondsBetweenBatches;
    }

    async Task Post(HadrixRequest request)
    {
        request.isNew = false;
        request.isOnItsWay = true;
        request.tryCount++;
        // The wrapper names the session in which the report is sent. As the report may have waited for days, each try needs a new wrapper.
        var body = JsonConvert.SerializeObject(
            new HadrixData(request.data, GetCurrentSession().start_time, request.isOffline, request.statusCode > 0));
        var status = await HadrixAndroid.HadrixPost(request.url, body, gameID, Utils.SignString(body, gameSecret), request.tryCount);

        request.triedAt = World.Clock.RealTime;
        request.lastTryTS = Utils.Timestamp();
        request.isOnItsWay = false;
        request.statusCode = status;
        request.isOffline = status == 0;
        isQueueSaved = false;
        var isDelivered = status is >= 200 and < 300;
        if (isDelivered)
            DeliveredCount++;
        // A report refused with a 4xx status is removed, because it would probably be refused again. Exceptions are 408 (a timeout) and 429
        // (too many requests).
        var isRefused = status is >= 400 and < 500 and not (408 or 429);
        if (isDelivered || isRefused)
            queue.Remove(request);
    }

    internal void SaveQueues()
    {
        if (isQueueSaved)
            return;
        isQueueSaved = true;
        var data = new QueueData { queue = [.. queue.Select(request => request.Copy())] };
        World.FireAndForget(Utils.SaveLater(QUEUE_DATA_FILE, () => JsonConvert.SerializeObject(data)));
    }

    IEnumerator<Wait> SaveQueuesPeriodically()
    {
        var pause = Wait.RealSeconds(SecondsBetweenSaves);
        while (true)
        {
            yield return pause;
            SaveQueues();
        }
    }

    /// <summary>Loads the reports that earlier runs couldn't deliver.</summary>
    void RebuildQueue()
    {
        if (Utils.ReadFromFile(QUEUE_DATA_FILE) is not { Length: > 0 } text)
            return;
        try
        {
            var left = ObjectJson.Read<QueueData>(text)?.queue ?? [];
            queue.InsertRange(0, left.Where(request => request.url != "" && request.data != ""));
            // The file may have been written before the player refused reports.
            DropForbiddenReports();
            foreach (var request in queue)
                request.tryCount = 0;
        }
        catch (JsonException e)
        {
            HadrixLog.LogError("APP STATE", $"Failed to deserialize queue data: {e.Message}");
            isQueueSaved = false;
        }
    }

    sealed class QueueData
    {
        public HadrixRequest[] queue = [];
    }
}

/// <summary>A request in the queue.</summary>
public sealed class HadrixRequest
{
    public string url = "", data = "";

    /// <summary>The number of tries in this run.</summary>
    public int tryCount;

    /// <summary>
    /// When the last try ended, in milliseconds since 1970. Pauses between tries aren't measured with this, because the player can change
    /// the computer's date.
    /// </summary>
    public long lastTryTS;

    /// <summary>Whether the services couldn't be reached when the request was queued or last sent.</summary>
    public bool isOffline;

    public int statusCode;

    internal bool isNew, isOnItsWay;
    internal double triedAt;

    public HadrixRequest() { }

    public HadrixRequest(string url, string data) => (this.url, this.data, isNew) = (url, data, true);

    /// <summary>
    /// Whether the pause before the next try is over. From try to try, pauses double up to 32 seconds, and then begin again at one second.
    /// </summary>
    internal bool IsDue(double now)
    {
        var pause = 1 << (tryCount % 6);
        return !isNew && !isOnItsWay && now - triedAt > pause;
    }

    internal HadrixRequest Copy() => (HadrixRequest)MemberwiseClone();
}
