using System.Numerics;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>
/// An element that a lesson has moved in front of the dark background, with everything that is needed to put it back exactly where it was.
/// </summary>
sealed class LiftedElement
{
    readonly SceneObject element;
    readonly SceneObject? parent;
    readonly Layout? layout;
    readonly bool wasOn, layoutWasOn;
    readonly (Vector2 Min, Vector2 Max, Vector2 Anchored, Vector2 Extra) hold;
    readonly Vector3 scale, angles;

    public LiftedElement(SceneObject element)
    {
        this.element = element;
        var box = element.Box!;
        hold = (box.AnchorMin, box.AnchorMax, box.Anchored, box.Extra);
        (parent, SiblingIndex, wasOn) = (element.Parent, element.SiblingIndex, element.On);
        (scale, angles) = (element.LocalScale, element.LocalAngles);
        layout = parent?.Get<Layout>();
        layoutWasOn = layout is { On: true };
    }

    public int SiblingIndex { get; }

    /// <summary>Moves the element to another parent. The element and its neighbours stay where they are on the screen.</summary>
    public void MoveTo(SceneObject layer)
    {
        layout?.On = false;
        element.On = true;
        var (box, size) = (element.Box!, element.Box!.Size);
        element.SetParent(layer);
        var place = element.Position;
        box.AnchorMin = box.AnchorMax = new(0.5f);
        box.Size = size;
        element.Position = place;
    }

    public void PutBack()
    {
        if (!element.IsAlive || parent is not { IsAlive: true })
            return;
        element.SetParent(parent, keepPlace: false);
        var box = element.Box!;
        (box.AnchorMin, box.AnchorMax, box.Extra, box.Anchored) = (hold.Min, hold.Max, hold.Extra, hold.Anchored);
        (element.LocalScale, element.LocalAngles) = (scale, angles);
        element.SiblingIndex = SiblingIndex;
        element.On = wasOn;
        layout?.On = layoutWasOn;
    }
}
