namespace CoachHop.Services;

/// <summary>One player's connection to the chat, until it is disposed.</summary>
public sealed class ChatLink : IDisposable
{
    readonly Service service;

    internal ChatLink(Service service, string player, Action<string> send) => (this.service, Player, Send) = (service, player, send);

    internal string Player { get; }
    internal Action<string> Send { get; }

    /// <summary>Takes a text from the player. Never fails: the answer says what is wrong with it.</summary>
    public void Take(string text) => service.Take(this, text);

    public void Dispose() => service.Leave(this);
}
