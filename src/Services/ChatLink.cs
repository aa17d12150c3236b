namespace CoachHop.Services;

/// <summary>One player's connection to the chat. Disposing it ends the connection.</summary>
public sealed class ChatLink : IDisposable
{
    readonly Service service;

    internal ChatLink(Service service, PlayerKey key, string player, Action<string> send) =>
        (this.service, Key, Player, Send) = (service, key, player, send);

    internal PlayerKey Key { get; }
    internal string Player { get; }
    internal Action<string> Send { get; }

    /// <summary>
    /// Handles a frame, a JSON object that the player's game sent over the chat's connection. If something is wrong with it, the answer
    /// says so.
    /// </summary>
    public void Receive(string text) => service.Receive(this, text);

    public void Dispose() => service.Disconnect(this);
}
