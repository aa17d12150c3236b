using System.Net.WebSockets;
using CoachHop.Engine;
using CoachHop.Game.Social;
using CoachHop.Services;

namespace CoachHop.Game.Tests.Social;

/// <summary>A connection with the chat that hands each text straight to the services, and breaks when a test wants it to.</summary>
sealed class ServiceLine(Service service, ServiceLine.Weather weather) : IWebSocketClient
{
    readonly World world = World.Current;
    ChatLink? link;

    public event Action<string>? OnMessage;
    public event Action<string>? OnClose;

    public bool IsOpen => link != null;

    public Task ConnectAsync(Uri address, string token)
    {
        weather.Lines.Add(this);
        if (weather.IsFoggy)
            return new TaskCompletionSource().Task;
        link = weather.IsDown ? throw new IOException("Nobody answers.")
            : service.Connect(token, Hear) ?? throw new WebSocketException(WebSocketError.NotAWebSocket);
        return Task.CompletedTask;
    }

    public Task SendTextAsync(string text)
    {
        if (link == null)
            throw new IOException("It's broken.");
        if (!weather.IsMute)
            link.Take(text);
        return Task.CompletedTask;
    }

    public Task CloseAsync() => Task.CompletedTask;

    public void Dispose()
    {
        link?.Dispose();
        link = null;
    }

    void Hear(string text)
    {
        // Whatever is on its way when the line breaks is lost.
        if (!weather.IsDeaf)
            world.Post(() => OnMessage?.Invoke(text));
    }

    /// <summary>What happens to all connections of a game.</summary>
    public sealed class Weather
    {
        public List<ServiceLine> Lines { get; } = [];

        /// <summary>The server isn't there.</summary>
        public bool IsDown { get; set; }

        /// <summary>Nobody says whether the server is there. A try to connect goes on for ever.</summary>
        public bool IsFoggy { get; set; }

        /// <summary>The server hears, and nobody hears the server.</summary>
        public bool IsDeaf { get; set; }

        /// <summary>The server hears nothing, though the line looks open.</summary>
        public bool IsMute { get; set; }

        public void Break()
        {
            foreach (var line in Lines.Where(line => line.IsOpen))
            {
                line.Dispose();
                line.OnClose?.Invoke("It's broken.");
            }
        }
    }
}
