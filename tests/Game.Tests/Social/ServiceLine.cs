using System.Net.WebSockets;
using CoachHop.Engine;
using CoachHop.Game.Social;
using CoachHop.Services;

namespace CoachHop.Game.Tests.Social;

/// <summary>A chat connection that passes each text directly to the services, and that tests can break.</summary>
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
            link.Receive(text);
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
        if (!weather.IsDeaf)
            world.Post(() => OnMessage?.Invoke(text));
    }

    /// <summary>Faults that tests can cause in the chat connections of a game.</summary>
    public sealed class Weather
    {
        public List<ServiceLine> Lines { get; } = [];

        /// <summary>Whether attempts to connect fail immediately.</summary>
        public bool IsDown { get; set; }

        /// <summary>Whether attempts to connect get no answer and never end.</summary>
        public bool IsFoggy { get; set; }

        /// <summary>Whether messages from the server are lost, although the server still gets those of the game.</summary>
        public bool IsDeaf { get; set; }

        /// <summary>Whether messages to the server are lost, although the connection looks open.</summary>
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
