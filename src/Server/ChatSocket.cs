using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;
using CoachHop.Services;

namespace CoachHop.Server;

/// <summary>Carries the chat over a web socket.</summary>
static class ChatSocket
{
    /// <summary>
    /// Number of characters that may wait to be sent to a game that has stopped receiving. If there are more, the connection ends. The game
    /// fetches the missed messages when it reconnects.
    /// </summary>
    const int MaxWaitingLength = 1 << 20;

    const int MaxFrameLength = 1 << 15;

    /// <summary>
    /// Runs one game's connection to the chat until the game or the server ends it. A game with a wrong token isn't connected.
    /// </summary>
    public static async Task Serve(HttpContext context, Service service, CancellationToken stopping)
    {
        var waiting = Channel.CreateUnbounded<string>();
        var waitingLength = 0;
        using var end = CancellationTokenSource.CreateLinkedTokenSource(context.RequestAborted, stopping);
        if (!context.WebSockets.IsWebSocketRequest)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        using var link = service.Connect(TokenOf(context.Request), Send);
        if (link == null)
        {
            context.Response.StatusCode = StatusCodes.Status401Unauthorized;
            return;
        }
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        Task[] ways = [Hear(socket, link, end.Token), Tell()];
        await Task.WhenAny(ways);
        await end.CancelAsync();
        // The connection is over, so the exceptions with which the tasks end don't matter.
        await Task.WhenAll(ways).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);

        void Send(string text)
        {
            var length = Interlocked.Add(ref waitingLength, text.Length);
            if (length > MaxWaitingLength)
                End();
            else
                waiting.Writer.TryWrite(text);
        }

        async Task Tell()
        {
            await foreach (var text in waiting.Reader.ReadAllAsync(end.Token))
            {
                await socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, end.Token);
                Interlocked.Add(ref waitingLength, -text.Length);
            }
        }

        // Ends the connection, unless it's already closed. This may be called while another player's message is sent to the whole team, and
        // an exception would keep the message from the other members.
        void End()
        {
            try
            {
                end.Cancel();
            }
            catch (ObjectDisposedException)
            {
            }
        }
    }

    static async Task Hear(WebSocket socket, ChatLink link, CancellationToken end)
    {
        var buffer = new byte[MaxFrameLength];
        var length = 0;
        while (true)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(length), end);
            length += part.Count;
            if (part.MessageType == WebSocketMessageType.Close)
            {
                await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, "", end);
                return;
            }
            if (!part.EndOfMessage && length == buffer.Length)
            {
                await socket.CloseOutputAsync(WebSocketCloseStatus.MessageTooBig, "", end);
                return;
            }
            if (part.EndOfMessage)
            {
                link.Receive(Encoding.UTF8.GetString(buffer, 0, length));
                length = 0;
            }
        }
    }

    /// <summary>The chat token: from the header, or from the address for clients that can't set headers.</summary>
    static string TokenOf(HttpRequest request)
    {
        const string prefix = "Bearer ";
        var header = $"{request.Headers.Authorization}";
        return header.StartsWith(prefix, StringComparison.Ordinal) ? header[prefix.Length..] : $"{request.Query["token"]}";
    }
}
