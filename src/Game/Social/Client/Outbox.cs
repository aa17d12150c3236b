using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>
/// Stores entries, such as points won in a contest, until the services have answered the request that reports them. If there is no answer,
/// a later call of <see cref="Send"/> sends the entries again, even in a later run of the game. During a request, new entries wait.
/// </summary>
/// <param name="ask">
/// Sends the entries. Returns null if no answer came, and otherwise an action that processes the answer. The action runs in the same frame
/// in which the entries are removed. So if the game is killed, it has stored both changes or neither.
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
        All = [];
        asking = null;
        forgotten++;
    }

    /// <summary>Sends entries until none are left.</summary>
    /// <returns>False if there was no answer, or if <see cref="Forget"/> was called meanwhile.</returns>
    public Task<bool> Send()
    {
        if (asking is not { IsCompleted: false })
            asking = SendAll();
        return asking;
    }

    async Task<bool> SendAll()
    {
        var begun = forgotten;
        while (All is { Count: > 0 } asked)
        {
            var follows = await ask(asked);
            if (follows == null || forgotten != begun)
                return false;
            All = [.. All.Skip(asked.Count)];
            follows();
        }
        return true;
    }
}
