using System.Net.WebSockets;
using System.Text;
using System.Threading;
using CoachHop.Engine;

namespace CoachHop.Game.Social;

/// <summary>A connection to the chat through a web socket. Like all requests, it goes through <see cref="Web.Handler"/>.</summary>
sealed class WebSocketClient : IWebSocketClient
{
    /// <summary>
    /// `pulse`: Time between two pings, which test whether the connection still works. `pulseTimeout`: Time to wait for the answer to a
    /// ping. A pulled cable is noticed after both times together at the latest. Without `pulseTimeout`, the connection would count as open
    /// for minutes.
    /// </summary>
    static readonly TimeSpan pulse = TimeSpan.FromSeconds(30), pulseTimeout = TimeSpan.FromSeconds(10);

    static readonly TimeSpan closeTimeout = TimeSpan.FromSeconds(2);

    readonly ClientWebSocket socket = new();
    bool isOver;

    public event Action<string>? OnMessage;
    public event Action<string>? OnClose;

    public bool IsOpen => !isOver && socket.State == WebSocketState.Open;

    public async Task ConnectAsync(Uri address, string token)
    {
        socket.Options.KeepAliveInterval = pulse;
        socket.Options.KeepAliveTimeout = pulseTimeout;
        socket.Options.SetRequestHeader("Authorization", "Bearer " + token);
        await World.Current.Web.Connect(socket, address);
        World.Current.FireAndForget(Receive());
    }

    public Task SendTextAsync(string text) =>
        socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, CancellationToken.None);

    /// <summary>
    /// Tells the server that the connection ends. The game goes on receiving meanwhile, because cancelling that would abort the connection.
    /// </summary>
    public async Task CloseAsync()
    {
        try
        {
            using var enough = new CancellationTokenSource(closeTimeout);
            if (IsOpen)
                await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, "Client closed connection", enough.Token);
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or ObjectDisposedException)
        {
            // The other side is already gone, so nobody needs to be told.
        }
    }

    public void Dispose()
    {
        isOver = true;
        socket.Dispose();
    }

    async Task Receive()
    {
        var buffer = new byte[8192];
        var message = new MemoryStream();
        var reason = "Connection closed by server";
        try
        {
            while (true)
            {
                var part = await socket.ReceiveAsync(buffer, CancellationToken.None);
                if (part.MessageType == WebSocketMessageType.Close)
                {
                    reason = $"{part.CloseStatus} {part.CloseStatusDescription}";
                    break;
                }
                message.Write(buffer, 0, part.Count);
                if (!part.EndOfMessage)
                    continue;
                var text = Encoding.UTF8.GetString(message.GetBuffer(), 0, (int)message.Length);
                message.SetLength(0);
                World.Current.Guard(() => OnMessage?.Invoke(text), name: "chat");
            }
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or ObjectDisposedException or IOException)
        {
            reason = e.Message;
        }
        await CloseAsync();
        if (!isOver)
            OnClose?.Invoke(reason);
        Dispose();
    }
}
