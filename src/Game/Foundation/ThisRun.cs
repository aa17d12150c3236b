using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Remembers until the program ends what comes by itself only once a run.</summary>
public sealed class ThisRun
{
    readonly HashSet<string> done = [];

    /// <summary>True at the first call for this name.</summary>
    public static bool IsFirst(string name) => World.Current.Shared<ThisRun>().done.Add(name);

    /// <summary>Whether it has come already. Play waits for what is about to open in the menu, so nothing should stand there in vain.</summary>
    public static bool Had(string name) => World.Current.Shared<ThisRun>().done.Contains(name);

    /// <summary>Goes on as if the program had just been started.</summary>
    public static void BeginAnew() => World.Current.Shared<ThisRun>().done.Clear();
}
