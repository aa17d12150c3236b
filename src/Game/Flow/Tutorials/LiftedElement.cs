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
    readonly bool wasActive, layoutWasEnabled;
    readonly (Vector2 Min, Vector2 Max, Vector2 Anchored, Vector2 Extra) savedPlacement;
    readonly Vector3 scale, angles;

    public LiftedElement(SceneObject element)
    {
        this.element = element;
        var box = element.Box!;
        savedPlacement = (box.AnchorMin, box.AnchorMax, box.Offset, box.ExtraSize);
        parent = element.Parent;
        SiblingIndex = element.SiblingIndex;
        wasActive = element.IsActive;
        scale = element.LocalScale;
        angles = element.LocalAngles;
        layout = parent?.Get<Layout>();
        layoutWasEnabled = layout is { IsEnabled: true };
    }

    public int SiblingIndex { get; }

    /// <summary>Moves the element to another parent. The element and its neighbours stay where they are on the screen.</summary>
    public void MoveTo(SceneObject layer)
    {
        layout?.IsEnabled = false;
        element.IsActive = true;
        var box = element.Box!;
        var size = box.Size;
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
        box.AnchorMin = savedPlacement.Min;
        box.AnchorMax = savedPlacement.Max;
        box.ExtraSize = savedPlacement.Extra;
        box.Offset = savedPlacement.Anchored;
        element.LocalScale = scale;
        element.LocalAngles = angles;
        element.SiblingIndex = SiblingIndex;
        element.IsActive = wasActive;
        layout?.IsEnabled = layoutWasEnabled;
    }
}
