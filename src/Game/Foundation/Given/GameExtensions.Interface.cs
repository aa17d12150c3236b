using System.Numerics;
using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>Elements held at the edges of others, and lists that show one of their entries.</summary>
partial class GameExtensions
{
    public static void ResetTransform(this SceneObject thing) =>
        (thing.LocalPosition, thing.LocalAngles, thing.LocalScale) = (Vector3.Zero, Vector3.Zero, Vector3.One);

    /// <summary>Moves one edge to a distance inwards from its anchor. The other edges stay.</summary>
    public static void SetLeft(this Box box, float value) => box.Span(box.Low() with { X = value }, box.High());

    /// <inheritdoc cref="SetLeft"/>
    public static void SetRight(this Box box, float value) => box.Span(box.Low(), box.High() with { X = -value });

    /// <inheritdoc cref="SetLeft"/>
    public static void SetTop(this Box box, float value) => box.Span(box.Low(), box.High() with { Y = -value });

    /// <inheritdoc cref="SetLeft"/>
    public static void SetBottom(this Box box, float value) => box.Span(box.Low() with { Y = value }, box.High());

    /// <summary>Moves all edges to one distance inwards from their anchors.</summary>
    public static void SetRectOffsets(this Box box, float value) => box.Span(new(value), new(-value));

    /// <summary>Whether an entry's origin lies between the upper and the lower end of what a list shows.</summary>
    public static bool IsItemVisible(this ScrollView scroll, Box item)
    {
        var box = scroll.Owner.Box!;
        var height = scroll.Owner.ToLocal(item.Owner.Position).Y - box.Corner.Y;
        return height >= 0 && height <= box.Size.Y;
    }

    /// <summary>
    /// The <see cref="ScrollView.Position"/> that brings a point of the content, seen from its lower left corner, into the middle, as far
    /// as the content reaches.
    /// </summary>
    public static Vector2 CalculateFocusedScrollPosition(this ScrollView scroll, Vector2 focusPoint)
    {
        var (position, range) = (scroll.Position, scroll.Range);
        var focused = Vector2.Clamp((focusPoint - scroll.Owner.Box!.Size / 2) / range, Vector2.Zero, Vector2.One);
        return new(range.X > 0 ? focused.X : position.X, range.Y > 0 ? focused.Y : position.Y);
    }

    /// <summary>The position that brings an entry into the middle.</summary>
    /// <param name="offset">How far beyond the entry's own middle, along the list.</param>
    public static Vector2 CalculateFocusedScrollPosition(this ScrollView scroll, Box item, float offset = 0)
    {
        var middle = item.Corner + item.Size / 2 + (scroll.Vertical ? new Vector2(0, offset) : new(offset, 0));
        var inContent = scroll.Content.Owner.ToLocal(item.Owner.ToWorld(new(middle, 0)));
        return scroll.CalculateFocusedScrollPosition(new Vector2(inContent.X, inContent.Y) - scroll.Content.Corner);
    }

    public static void FocusAtPoint(this ScrollView scroll, Vector2 focusPoint) =>
        scroll.Position = scroll.CalculateFocusedScrollPosition(focusPoint);

    public static void FocusOnItem(this ScrollView scroll, Box item, float offset = 0) =>
        scroll.Position = scroll.CalculateFocusedScrollPosition(item, offset);

    /// <summary>Scrolls there, evenly unless told otherwise. A finger on the list stops it.</summary>
    public static Tween LerpToScrollPositionRoutine(this ScrollView scroll, Vector2 targetNormalizedPos, double duration)
    {
        var start = scroll.Position;
        return new Tween(scroll, duration, null, part => scroll.Position = Vector2.Lerp(start, targetNormalizedPos, part))
            .Ease(Ease.Linear).RealTime();
    }

    /// <inheritdoc cref="LerpToScrollPositionRoutine"/>
    public static Tween FocusAtPointRoutine(this ScrollView scroll, Vector2 focusPoint, double duration) =>
        scroll.LerpToScrollPositionRoutine(scroll.CalculateFocusedScrollPosition(focusPoint), duration);

    /// <inheritdoc cref="LerpToScrollPositionRoutine"/>
    public static Tween FocusOnItemRoutine(this ScrollView scroll, Box item, double duration, float offset = 0) =>
        scroll.LerpToScrollPositionRoutine(scroll.CalculateFocusedScrollPosition(item, offset), duration);

    /// <summary>The lower left corner, seen from the lower left anchor.</summary>
    static Vector2 Low(this Box box) => box.Anchored - box.Pivot * box.Extra;

    /// <summary>The upper right corner, seen from the upper right anchor.</summary>
    static Vector2 High(this Box box) => box.Low() + box.Extra;

    static void Span(this Box box, Vector2 low, Vector2 high)
    {
        box.Extra = high - low;
        box.Anchored = low + box.Pivot * box.Extra;
    }
}
