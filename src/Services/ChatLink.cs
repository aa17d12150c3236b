namespace CoachHop.Services;

/// <summary>One player's connection to the chat, until it is disposed.</summary>
public sealed class ChatLink : IDisposable
{
    readonly Service service;

    internal ChatLink(Service service, PlayerKey key, string player, Action<string> send) =>
        (this.service, Key, Player, Send) = (service, key, player, send);

    internal PlayerKey Key { get; }
    internal string Player { get; }
    internal Action<string> Send { get; }

    /// <summary>Takes a text from the player. Never fails: the answer says what is wrong with it.</summary>
    public void Take(string text) => service.Take(this, text);

    public void Dispose() => service.Leave(this);
}
