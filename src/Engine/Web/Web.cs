using System.Net.WebSockets;

namespace CoachHop.Engine;

/// <summary>
/// Sends the requests of a world. Answers come back later on the world's thread, so that the caller can go on with <c>await</c>. No frame
/// has to wait for an answer.
/// </summary>
public sealed class Web(World world)
{
    HttpMessageInvoker? invoker;

    /// <summary>Carries the requests, to services inside this program or over the network. Null if nobody is there to answer.</summary>
    public HttpMessageHandler? Handler
    {
        get;
        set
        {
            field = value;
            invoker = value == null ? null : new(value, disposeHandler: false);
        }
    }

    /// <summary>The simulated faults that tests and testers have set.</summary>
    public Trouble Trouble { get; } = new();

    /// <summary>
    /// Whether a request can be expected to get an answer. The system's "network available" would be wrong here, because services inside
    /// the program answer without a network, too.
    /// </summary>
    public bool IsReachable => Handler != null && Trouble.GetDefault(Trouble.Network) != CallOutcome.Offline;

    /// <summary>Sends a request. If there is no answer, the task doesn't fail: its reply has the status 0.</summary>
    public Task<Reply> Send(HttpRequestMessage request) => Send(request, reply => reply);

    /// <summary>
    /// Sends a request whose answer may take longer than a frame to read. The answer is read on the thread on which it arrives, while the
    /// game goes on.
    /// </summary>
    /// <param name="read">
    /// Called to turn the reply into a result. This may happen on another thread, which has no <see cref="World.Current"/>.
    /// </param>
    /// <param name="atMost">Seconds after which the request counts as unanswered.</param>
    public Task<T> Send<T>(HttpRequestMessage request, Func<Reply, T> read, double atMost = double.PositiveInfinity)
    {
        var answered = new TaskCompletionSource<T>();
        var outcome = Trouble.TakeNext(request.RequestUri!.AbsolutePath, out var arranged);
        if (double.IsFinite(atMost))
            In(atMost, () => answered.TrySetResult(read(new(0))));
        _ = Carry();
        return answered.Task;

        async Task Carry()
        {
            var reply = arranged ?? await Ask(request, outcome).ConfigureAwait(false);
            Action tell;
            try
            {
                var answer = read(reply);
                tell = () => answered.TrySetResult(answer);
            }
            catch (Exception e)
            {
                tell = () => answered.TrySetException(e);
            }
            world.Post(outcome == CallOutcome.Late ? () => In(Trouble.Lateness, tell) : tell);
        }
    }

    /// <summary>Opens a web socket, which uses the same <see cref="Handler"/> as requests.</summary>
    public Task Connect(ClientWebSocket socket, Uri address)
    {
        if (invoker != null)
        {
            var outcome = Trouble.TakeNext(address.AbsolutePath);
            if (outcome is CallOutcome.Usual or CallOutcome.Late)
                return socket.ConnectAsync(address, invoker, CancellationToken.None);
        }
        return Task.FromException(new WebSocketException(WebSocketError.Faulted, "Nobody answers."));
    }

    void In(double seconds, Action happen) =>
        world.Clock.Real.Add(new Arrival(happen), world.Clock.Real.Now + Timeline.Ticks(seconds));

    async Task<Reply> Ask(HttpRequestMessage request, CallOutcome outcome)
    {
        using var _ = request;
        if (outcome == CallOutcome.Fails)
            return new(503);
        if (invoker == null || outcome is CallOutcome.Offline or CallOutcome.Cancelled)
            return new(0);
        try
        {
            using var response = await invoker.SendAsync(request, CancellationToken.None).ConfigureAwait(false);
            var body = await response.Content.ReadAsByteArrayAsync().ConfigureAwait(false);
            return outcome == CallOutcome.Lost ? new(0) : new((int)response.StatusCode, body);
        }
        catch (Exception e) when (e is HttpRequestException or IOException or OperationCanceledException)
        {
            return new(0);
        }
        catch (Exception e)
        {
            world.Post(() => Log.Error(e, $"{request.RequestUri}"));
            return new(0);
        }
    }

    sealed class Arrival(Action happen) : ScheduledAction
    {
        public override bool IsDead => false;
        public override void Happen() => happen();
    }
}
