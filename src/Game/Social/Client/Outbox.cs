using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>
/// What somebody outside has yet to say yes to. It is stored before anybody is asked, and stays until there was an answer: later in this
/// run, or after the next start. Only one question is on its way.
/// </summary>
/// <param name="ask">
/// Asks for all of it at once. Whoever gets an answer returns what follows from it; that happens in the frame in which the debt is struck
/// out, so a killed program has done both or neither. Without an answer it returns nothing.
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

    /// <summary>Nothing is owed any more. An answer that is still on its way says nothing about what will be owed from now on.</summary>
    public void Forget()
    {
        (All, asking) = ([], null);
        forgotten++;
    }

    /// <summary>Asks until nothing is owed any more.</summary>
    /// <returns>False when nobody has answered.</returns>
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
