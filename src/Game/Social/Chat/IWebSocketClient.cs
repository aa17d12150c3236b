namespace CoachHop.Game.Social;

/// <summary>
/// One connection that carries texts both ways. A new one is made for each try to connect, so that nothing of an earlier one can disturb
/// it. All its events come on the game's thread.
/// </summary>
public interface IWebSocketClient : IDisposable
{
    /// <summary>A whole text has come.</summary>
    event Action<string>? OnMessage;

    /// <summary>The connection has ended, once, for the given reason.</summary>
    event Action<string>? OnClose;

    bool IsOpen { get; }

    /// <summary>Fails when nobody answers, or whoever does refuses.</summary>
    /// <param name="token">Says who comes.</param>
    Task ConnectAsync(Uri address, string token);

    /// <summary>Fails when the connection isn't open.</summary>
    Task SendTextAsync(string text);

    /// <summary>Takes leave of the other side.</summary>
    Task CloseAsync();
}
