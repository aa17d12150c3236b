using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;
using CoachHop.Services;

namespace CoachHop.Server;

/// <summary>Carries the chat over a web socket.</summary>
static class ChatSocket
{
    /// <summary>What may wait for a game that doesn't read. It fetches what it missed when it is back.</summary>
    const int MostWaiting = 500;

    const int LongestFrame = 1 << 15;

    /// <summary>Stays until the game has left, or the server ends. One whose token is wrong gets no connection.</summary>
    public static async Task Serve(HttpContext context, Service service, CancellationToken stopping)
    {
        var waiting = Channel.CreateBounded<string>(MostWaiting);
        using var end = CancellationTokenSource.CreateLinkedTokenSource(context.RequestAborted, stopping);
        if (!context.WebSockets.IsWebSocketRequest)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        using var link = service.Connect(TokenOf(context.Request), text =>
        {
            if (!waiting.Writer.TryWrite(text))
                End();
        });
        if (link == null)
        {
            context.Response.StatusCode = StatusCodes.Status401Unauthorized;
            return;
        }
        using var socket = await context.WebSockets.AcceptWebSocketAsync();
        Task[] ways = [Hear(socket, link, end.Token), Tell(socket, waiting.Reader, end.Token)];
        await Task.WhenAny(ways);
        await end.CancelAsync();
        // However the game has gone, it isn't here any more.
        await Task.WhenAll(ways).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);

        // Whoever writes to a team must not stumble over somebody who is just leaving.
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
        var (buffer, length) = (new byte[LongestFrame], 0);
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
                link.Take(Encoding.UTF8.GetString(buffer, 0, length));
                length = 0;
            }
        }
    }

    static async Task Tell(WebSocket socket, ChannelReader<string> waiting, CancellationToken end)
    {
        await foreach (var text in waiting.ReadAllAsync(end))
            await socket.SendAsync(Encoding.UTF8.GetBytes(text), WebSocketMessageType.Text, true, end);
    }

    /// <summary>It comes as a header, and in the address for those who can't send any.</summary>
    static string TokenOf(HttpRequest request) =>
        $"{request.Headers.Authorization}" is ['B', 'e', 'a', 'r', 'e', 'r', ' ', .. var token] ? token : $"{request.Query["token"]}";
}
