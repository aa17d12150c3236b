using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>
/// Keeps entries, such as points won in a contest, until the services have answered them. Entries are stored before they are sent, so that
/// a later call of <see cref="Ask"/>, even in a later run, can send them again. While some are on their way, new ones wait.
/// </summary>
/// <param name="ask">
/// Sends the entries, and returns an action to run after their answer, or null if there was none. The action runs in the frame in which the
/// entries are removed, so that a game that is killed has stored both or neither.
/// </param>
public sealed class Outbox<T>(Func<string> key, Func<IReadOnlyList<T>, Task<Action?>> ask)
{
    Task<bool>? asking;
    int forgotten;

    public IReadOnlyList<T> All
    {
        get => Stored.GetRecord<List<T>>(key());
        private set
        {
            if (value.Count == 0)
                Stored.Delete(key());
            else
                Stored.SetRecord(key(), value);
        }
    }

    static Preferences Stored => World.Current.Preferences;

    public void Add(T one) => All = [.. All, one];

    /// <summary>Removes all entries. An answer that is still on its way is ignored, and new entries don't wait for it.</summary>
    public void Forget()
    {
        (All, asking) = ([], null);
        forgotten++;
    }

    /// <summary>Sends entries until none are left.</summary>
    /// <returns>False if there was no answer, or if <see cref="Forget"/> was called meanwhile.</returns>
    public Task<bool> Ask() => asking is { IsCompleted: false } ? asking : asking = AskAll();

    async Task<bool> AskAll()
    {
        var begun = forgotten;
        while (All is { Count: > 0 } asked)
        {
            if (await ask(asked) is not { } follows || forgotten != begun)
                return false;
            All = [.. All.Skip(asked.Count)];
            follows();
        }
        return true;
    }
}
