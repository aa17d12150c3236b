using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>Shows the menu's popups one after another, and then lets the rewards fly in.</summary>
public sealed class MainAnimation : Component
{
    public static MainAnimation? instance => World.Current.Instance<MainAnimation>();

    /// <summary>What is still to fly in.</summary>
    public List<AnimationElement> animationElementList = [];

    public void AddElement(AnimationElement element) => animationElementList.Add(element);
}
