using System.Net.WebSockets;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Social;

/// <summary>
/// Speaks with a team's chat, over one connection after the other. Whatever is sent ends in one answer. What a broken connection has left
/// unanswered goes out again with the next one, under the same id, so that the server takes it once.
/// </summary>
/// <param name="makeSocket">Makes a connection, which is then opened.</param>
public sealed class ChatClient(Func<IWebSocketClient> makeSocket, string channel) : IDisposable
{
    /// <summary>Seconds after which an open line that doesn't answer counts as one that never will.</summary>
    public const double Patience = 10;

    static readonly JsonSerializerSettings plain = new()
    {
        NullValueHandling = NullValueHandling.Ignore, DateParseHandling = DateParseHandling.None
    };

    readonly List<Sending> waiting = [];
    IWebSocketClient? socket;

    /// <summary>A line was written, or has changed.</summary>
    public event Action<ChatMessage>? Told;

    /// <summary>A line was taken back.</summary>
    public event Action<string>? Deleted;

    public bool IsOpen => socket is { IsOpen: true };

    /// <summary>Why the last try to connect has failed.</summary>
    public string Trouble { get; private set; } = "";

    /// <summary>Somebody has answered the last try to connect, and doesn't want the player.</summary>
    public bool IsRefused { get; private set; }

    public static string NewId() => Guid.NewGuid().ToString();

    /// <returns>False when nobody answers, or whoever does refuses.</returns>
    public async Task<bool> Connect(Uri address, string token)
    {
        Break();
        IsRefused = false;
        var next = socket = makeSocket();
        next.OnMessage += Hear;
        next.OnClose += LogEnd;
        try
        {
            await next.ConnectAsync(address, token);
        }
        catch (Exception e)
        {
            (Trouble, IsRefused) = (e.Message, e is WebSocketException { WebSocketErrorCode: WebSocketError.NotAWebSocket });
            next.Dispose();
            return false;
        }
        if (next != socket)
            return false;
        Put(new ChatFrame(NewId(), "connect", channel, []));
        foreach (var one in waiting.ToList())
            Put(one);
        return true;
    }

    /// <summary>Sends something, as soon as there is a connection.</summary>
    /// <param name="id">That of a frame that has failed and is now to go again.</param>
    public Task<Answer<JObject>> Send(string type, object payload, string? id = null)
    {
        var sending = new Sending(new(id ?? NewId(), type, channel, JObject.FromObject(payload)));
        waiting.Add(sending);
        if (IsOpen)
            Put(sending);
        return sending.Answer.Task;
    }

    /// <summary>Gives up what the server doesn't answer. To be called now and then.</summary>
    public void Check()
    {
        if (!IsOpen)
            return;
        var now = World.Current.Clock.RealTime;
        var late = waiting.Where(one => now - one.SentAt > Patience).ToList();
        foreach (var one in late)
            End(one.Frame.id, new(0, Message: FriendServer.NoAnswer));
        // Whoever was to hear what was written meanwhile has to ask again, on a line that answers.
        if (late.Count > 0)
            Break();
    }

    /// <summary>Ends the connection. What waits goes with the next one.</summary>
    public void Break()
    {
        var old = socket;
        socket = null;
        if (old == null)
            return;
        old.OnMessage -= Hear;
        old.OnClose -= LogEnd;
        World.Current.Run(Close(old));
    }

    /// <summary>Nobody will hear of what waits.</summary>
    public void Dispose()
    {
        Break();
        foreach (var one in waiting.ToList())
            End(one.Frame.id, new(0, Message: FriendServer.NoAnswer));
    }

    static void LogEnd(string why) => HadrixLog.Log("HadrixChat", $"The connection has ended: {why}");

    static async Task Close(IWebSocketClient old)
    {
        await old.CloseAsync();
        old.Dispose();
    }

    void Put(Sending sending)
    {
        sending.SentAt = World.Current.Clock.RealTime;
        Put(sending.Frame);
    }

    void Put(ChatFrame frame)
    {
        World.Current.Run(Send(socket!));

        async Task Send(IWebSocketClient socket)
        {
            try
            {
                await socket.SendTextAsync(JsonConvert.SerializeObject(frame, plain));
            }
            catch (Exception e) when (e is IOException or InvalidOperationException or WebSocketException or OperationCanceledException)
            {
                // The connection has ended, and the next one takes it along.
            }
        }
    }

    void Hear(string text)
    {
        try
        {
            if (JsonConvert.DeserializeObject<ChatFrame>(text, plain) is { payload: { } payload } frame && frame.channel == channel)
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
            Told?.Invoke(message);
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

        /// <summary>Over the present connection.</summary>
        public double SentAt = double.PositiveInfinity;
    }
}
