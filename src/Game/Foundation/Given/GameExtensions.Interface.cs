using System.Numerics;
using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

// Positions of boxes, and lists that scroll to an entry.
partial class GameExtensions
{
    public static void ResetTransform(this SceneObject thing)
    {
        thing.LocalPosition = Vector3.Zero;
        thing.LocalAngles = Vector3.Zero;
        thing.LocalScale = Vector3.One;
    }

    /// <summary>Places one edge of a box at a distance from its anchor, measured inwards. The other edges stay.</summary>
    public static void SetLeft(this Box box, float value) => box.Span(box.Low() with { X = value }, box.High());

    /// <inheritdoc cref="SetLeft"/>
    public static void SetRight(this Box box, float value) => box.Span(box.Low(), box.High() with { X = -value });

    /// <inheritdoc cref="SetLeft"/>
    public static void SetTop(this Box box, float value) => box.Span(box.Low(), box.High() with { Y = -value });

    /// <inheritdoc cref="SetLeft"/>
    public static void SetBottom(this Box box, float value) => box.Span(box.Low() with { Y = value }, box.High());

    /// <summary>Places all edges of a box at the same distance from their anchors, measured inwards.</summary>
    public static void SetRectOffsets(this Box box, float value) => box.Span(new(value), new(-value));

    /// <summary>Whether the origin of an entry is within the visible height of a list.</summary>
    public static bool IsItemVisible(this ScrollView scroll, Box item)
    {
        var box = scroll.Owner.Box!;
        var height = scroll.Owner.ToLocal(item.Owner.Position).Y - box.Corner.Y;
        return height >= 0 && height <= box.Size.Y;
    }

    /// <summary>
    /// Returns the <see cref="ScrollView.Position"/> that brings a point of the content into the middle, or as near to it as the content
    /// can be scrolled. The point is measured from the lower left corner of the content.
    /// </summary>
    public static Vector2 CalculateFocusedScrollPosition(this ScrollView scroll, Vector2 focusPoint)
    {
        var position = scroll.Position;
        var range = scroll.Range;
        var focused = Vector2.Clamp((focusPoint - scroll.Owner.Box!.Size / 2) / range, Vector2.Zero, Vector2.One);
        return new(range.X > 0 ? focused.X : position.X, range.Y > 0 ? focused.Y : position.Y);
    }

    /// <summary>Returns the <see cref="ScrollView.Position"/> that brings an entry into the middle.</summary>
    /// <param name="offset">
    /// Distance from the middle of the entry to the point that is centred. It counts upwards in vertical lists, and otherwise to the right.
    /// </param>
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

    /// <summary>
    /// Scrolls to the target, at an even speed unless the caller changes the tween. If the player touches the list, the scrolling ends.
    /// </summary>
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

    /// <summary>The lower left corner of a box, measured from its lower left anchor.</summary>
    static Vector2 Low(this Box box) => box.Offset - box.Pivot * box.ExtraSize;

    /// <summary>The upper right corner of a box, measured from its upper right anchor.</summary>
    static Vector2 High(this Box box) => box.Low() + box.ExtraSize;

    static void Span(this Box box, Vector2 low, Vector2 high)
    {
        box.ExtraSize = high - low;
        box.Offset = low + box.Pivot * box.ExtraSize;
    }
}
