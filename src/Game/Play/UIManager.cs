using CoachHop.Engine;
using CoachHop.Game.EventsCompetitive;

namespace CoachHop.Game.Play;

/// <summary>The level scene's clock and panels.</summary>
public sealed class UIManager : Component
{
    public static UIManager? instance => World.Current.Instance<UIManager>();

    /// <summary>Seconds left on the level's clock.</summary>
    public int totalSeconds;

    /// <summary>When the dynamic quest runs.</summary>
    public DynamicQuestSettings dynamicQuestSettings = new();
}
