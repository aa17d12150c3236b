using System.Net.WebSockets;

namespace CoachHop.Engine;

/// <summary>
/// The only way out of a world. Answers come back at the start of a later frame, on the world's thread, so that whoever asked can go on
/// with <c>await</c>. Nothing here holds up a frame.
/// </summary>
public sealed class Web(World world)
{
    HttpMessageInvoker? invoker;

    /// <summary>What carries the requests: services inside this program, or a connection to others. Without one nobody answers.</summary>
    public HttpMessageHandler? Way
    {
        get;
        set
        {
            field = value;
            invoker = value == null ? null : new(value, disposeHandler: false);
        }
    }

    /// <summary>What is arranged to go wrong.</summary>
    public Trouble Trouble { get; } = new();

    /// <summary>
    /// Whether somebody can be expected to answer. The system's own word for it, "network available", would be wrong here: services inside
    /// the program are there on a train too.
    /// </summary>
    public bool IsReachable => Way != null && Trouble.Of(Trouble.Network) != Turn.Offline;

    /// <summary>Never fails: when nobody answers, the reply has the status 0.</summary>
    public Task<Reply> Send(HttpRequestMessage request) => Send(request, reply => reply);

    /// <summary>The same for answers that are longer than a frame: they are read where they arrive, beside the game.</summary>
    /// <param name="read">Called with whatever came back. It gets no world.</param>
    /// <param name="atMost">Seconds after which nobody answers any more.</param>
    public Task<T> Send<T>(HttpRequestMessage request, Func<Reply, T> read, double atMost = double.PositiveInfinity)
    {
        var answered = new TaskCompletionSource<T>();
        var turn = Trouble.Next(request.RequestUri!.AbsolutePath, out var arranged);
        if (double.IsFinite(atMost))
            In(atMost, () => answered.TrySetResult(read(new(0))));
        _ = Carry();
        return answered.Task;

        async Task Carry()
        {
            var reply = arranged ?? await Ask(request, turn).ConfigureAwait(false);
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
            world.Post(turn == Turn.Late ? () => In(Trouble.Lateness, tell) : tell);
        }
    }

    /// <summary>Opens a web socket over the same way.</summary>
    public Task Connect(ClientWebSocket socket, Uri address) =>
        invoker != null && Trouble.Next(address.AbsolutePath) is Turn.Usual or Turn.Late
            ? socket.ConnectAsync(address, invoker, CancellationToken.None)
            : Task.FromException(new WebSocketException(WebSocketError.Faulted, "Nobody answers."));

    void In(double seconds, Action happen) =>
        world.Clock.Real.Add(new Arrival(happen), world.Clock.Real.Now + Timeline.Ticks(seconds));

    async Task<Reply> Ask(HttpRequestMessage request, Turn turn)
    {
        using var _ = request;
        if (turn == Turn.Fails)
            return new(503);
        if (invoker == null || turn is Turn.Offline or Turn.Cancelled)
            return new(0);
        try
        {
            using var response = await invoker.SendAsync(request, CancellationToken.None).ConfigureAwait(false);
            var body = await response.Content.ReadAsByteArrayAsync().ConfigureAwait(false);
            return turn == Turn.Lost ? new(0) : new((int)response.StatusCode, body);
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

    sealed class Arrival(Action happen) : Due
    {
        public override bool IsDead => false;
        public override void Happen() => happen();
    }
}
