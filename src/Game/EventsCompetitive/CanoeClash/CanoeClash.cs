using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.EventsCompetitive;

/// <summary>A canoe race: every won level is a stroke ahead.</summary>
public static class CanoeClash
{
    /// <summary>The menu moves the canoe.</summary>
    public static void Won()
    {
        var stored = World.Current.Preferences;
        if (stored.GetFlag("CanoeClashJoined") && !stored.GetFlag("CanoeClashPlayerFinished"))
            stored.SetFlag("CanoeClashWinLevel", true);
    }
}
