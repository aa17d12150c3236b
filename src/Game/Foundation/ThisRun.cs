using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Remembers what has already happened in this run of the game, for things that happen only once in each run.</summary>
public sealed class ThisRun
{
    readonly HashSet<string> done = [];

    /// <summary>Whether this is the first call for this name in this run.</summary>
    public static bool TryMarkFirstTime(string name) => World.Current.Shared<ThisRun>().done.Add(name);

    /// <summary>
    /// Whether <see cref="TryMarkFirstTime"/> has already been called for this name in this run. If so, a popup that opens only at the
    /// first call needn't be added to the menu's queue.
    /// </summary>
    public static bool IsMarked(string name) => World.Current.Shared<ThisRun>().done.Contains(name);

    /// <summary>Forgets all names, as if the program had just been started.</summary>
    public static void ForgetAll() => World.Current.Shared<ThisRun>().done.Clear();
}
