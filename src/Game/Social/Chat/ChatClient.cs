using System.Net.WebSockets;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Social;

/// <summary>
/// Exchanges messages with the server of the team chat. If the connection breaks, unanswered requests are sent again over the next one.
/// They keep their ids, so that the server handles each request only once.
/// </summary>
/// <param name="makeSocket">Creates a new connection for each attempt to connect.</param>
public sealed class ChatClient(Func<IWebSocketClient> makeSocket, string channel) : IDisposable
{
    /// <summary>
    /// Seconds to wait for an answer over an open connection. After that, the request fails and the connection counts as dead.
    /// </summary>
    public const double RequestTimeout = 10;

    static readonly JsonSerializerSettings plain = new()
    {
        NullValueHandling = NullValueHandling.Ignore, DateParseHandling = DateParseHandling.None
    };

    readonly List<Sending> waiting = [];
    IWebSocketClient? socket;

    /// <summary>Raised when a message was written or has changed.</summary>
    public event Action<ChatMessage>? MessageChanged;

    /// <summary>Raised when a message was deleted, with its id.</summary>
    public event Action<string>? Deleted;

    public bool IsOpen => socket is { IsOpen: true };

    /// <summary>The error message of the last failed attempt to connect; empty if no attempt has failed.</summary>
    public string LastError { get; private set; } = "";

    /// <summary>Whether the server answered the last attempt to connect, but refused it.</summary>
    public bool IsRefused { get; private set; }

    public static string NewId() => Guid.NewGuid().ToString();

    /// <returns>
    /// Whether the connection is open. Otherwise nobody answered, the server refused, or the attempt was given up meanwhile.
    /// </returns>
    public async Task<bool> Connect(Uri address, string token)
    {
        Disconnect();
        IsRefused = false;
        var next = makeSocket();
        socket = next;
        next.OnMessage += Hear;
        next.OnClose += LogEnd;
        try
        {
            await next.ConnectAsync(address, token);
        }
        catch (Exception e)
        {
            LastError = e.Message;
            IsRefused = e is WebSocketException { WebSocketErrorCode: WebSocketError.NotAWebSocket };
            next.Dispose();
            return false;
        }
        if (next != socket)
            return false;
        Transmit(new ChatFrame(NewId(), "connect", channel, []));
        foreach (var one in waiting.ToList())
            Transmit(one);
        return true;
    }

    /// <summary>Sends a request as soon as there is a connection.</summary>
    /// <param name="id">
    /// The id of the request; null for a new one. To repeat a request that has failed, use its id again: then it takes effect only once.
    /// </param>
    public Task<Answer<JObject>> Send(string type, object payload, string? id = null)
    {
        var sending = new Sending(new(id ?? NewId(), type, channel, JObject.FromObject(payload)));
        waiting.Add(sending);
        if (IsOpen)
            Transmit(sending);
        return sending.Answer.Task;
    }

    /// <summary>
    /// Ends all requests that the server hasn't answered in time: they count as failed. The owner of this object has to call this
    /// regularly.
    /// </summary>
    public void CheckTimeouts()
    {
        if (!IsOpen)
            return;
        var now = World.Current.Clock.RealTime;
        var late = waiting.Where(one => now - one.SentAt > RequestTimeout).ToList();
        foreach (var one in late)
            End(one.Frame.id, new(0, Message: FriendServerClient.NoAnswerMessage));
        // The connection seems dead, so messages may have been lost, too. The chat fetches them when it has connected again.
        if (late.Count > 0)
            Disconnect();
    }

    /// <summary>Ends the connection. Unanswered requests are sent again over the next one.</summary>
    public void Disconnect()
    {
        var old = socket;
        socket = null;
        if (old == null)
            return;
        old.OnMessage -= Hear;
        old.OnClose -= LogEnd;
        World.Current.FireAndForget(Close(old));
    }

    /// <summary>Ends the connection. All unanswered requests fail.</summary>
    public void Dispose()
    {
        Disconnect();
        foreach (var one in waiting.ToList())
            End(one.Frame.id, new(0, Message: FriendServerClient.NoAnswerMessage));
    }

    static void LogEnd(string why) => HadrixLog.Log("HadrixChat", $"The connection has ended: {why}");

    static async Task Close(IWebSocketClient old)
    {
        await old.CloseAsync();
        old.Dispose();
    }

    void Transmit(Sending sending)
    {
        sending.SentAt = World.Current.Clock.RealTime;
        Transmit(sending.Frame);
    }

    void Transmit(ChatFrame frame)
    {
        World.Current.FireAndForget(Send(socket!));

        async Task Send(IWebSocketClient socket)
        {
            try
            {
                await socket.SendTextAsync(JsonConvert.SerializeObject(frame, plain));
            }
            catch (Exception e) when (e is IOException or InvalidOperationException or WebSocketException or OperationCanceledException)
            {
                // The connection has ended. An unanswered request is sent again over the next one.
            }
        }
    }

    void Hear(string text)
    {
        try
        {
            var frame = JsonConvert.DeserializeObject<ChatFrame>(text, plain);
            if (frame?.payload is { } payload && frame.channel == channel)
                Hear(frame.type.ToLowerInvariant(), payload);
        }
        catch (JsonException e)
        {
            Log.Warning($"The chat says what nobody understands: {e.Message}");
        }
    }

    void Hear(string type, JObject payload)
    {
        if (type is "message_created" or "message_updated" && Read<ChatMessage>() is { Id.Length: > 0 } message)
            MessageChanged?.Invoke(message);
        else if (type == "message_deleted" && Read<DeletedMessage>()?.id is { } id)
            Deleted?.Invoke(id);
        else if (type == "acked" && Read<ChatAck>() is { } ack)
            End(ack.source_event_id, new(200, ack.payload));
        else if (type == "denied" && Read<ChatDenial>() is { } no)
            End(no.source_event_id, new(400, Message: no.reason ?? ""));

        T? Read<T>() => payload.ToObject<T>(JsonSerializer.Create(plain));
    }

    void End(string? id, Answer<JObject> answer)
    {
        if (waiting.Find(one => one.Frame.id == id) is not { } sending)
            return;
        waiting.Remove(sending);
        sending.Answer.SetResult(answer);
    }

    sealed class Sending(ChatFrame frame)
    {
        public ChatFrame Frame => frame;
        public TaskCompletionSource<Answer<JObject>> Answer { get; } = new();

        /// <summary>When the request was last sent, in seconds of <see cref="Clock.RealTime"/>; infinite before that.</summary>
        public double SentAt = double.PositiveInfinity;
    }
}
