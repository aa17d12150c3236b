namespace CoachHop.Game.Social;

/// <summary>
/// A connection over which both sides can send texts. Each attempt to connect uses a new object, so that nothing from an earlier connection
/// can disturb it. All events are raised on the game's thread.
/// </summary>
public interface IWebSocketClient : IDisposable
{
    /// <summary>Raised when a complete text has arrived.</summary>
    event Action<string>? OnMessage;

    /// <summary>Raised when the connection has ended, with the reason.</summary>
    event Action<string>? OnClose;

    bool IsOpen { get; }

    /// <summary>Opens the connection. The task fails if nobody answers or the server refuses.</summary>
    /// <param name="token">Tells the server which player is connecting.</param>
    Task ConnectAsync(Uri address, string token);

    /// <summary>Sends a text. The task fails if the connection isn't open.</summary>
    Task SendTextAsync(string text);

    /// <summary>Tells the other side that the connection ends.</summary>
    Task CloseAsync();
}
