using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>The kinds of bubbles in a chat.</summary>
public enum BubbleKind
{
    Theirs,
    Own,

    /// <summary>A message of the player that is still being sent.</summary>
    Sending,

    /// <summary>A request of a player, such as for lives.</summary>
    Request,
}

// The bubbles of a chat.
public static partial class WidgetPictures
{
    /// <summary>
    /// A bubble of a chat. Its tail is outside the given size, at the lower right for the player's own messages and at the lower left for
    /// others.
    /// </summary>
    public static Picture ChatBubble(float width, float height, BubbleKind kind, bool isOwn)
        => Sized($"talk/{kind}/{isOwn}", width, height, canvas =>
    {
        (SKColor Above, SKColor Below, SKColor Foot) paint = kind switch
        {
            BubbleKind.Own => (new(0xFF6BDA56), new(0xFF3DC63F), Tone.Green.Side),
            BubbleKind.Sending => (new(0xFFE9FBE4), new(0xFFDDF6D4), new(0xFFA5D79B)),
            BubbleKind.Request => (new(0xFFFFE3F2), new(0xFFFFC4E4), new(0xFFE884BC)),
            _ => (SKColors.White, Tone.Cream.Main, new(0xFFDDBF92))
        };
        var side = isOwn ? 1 : -1;
        var foot = height / 2 - 6;
        var edge = side * (width / 2 - 30);
        var end = side * (width / 2 + 18);
        var tail = Shape.Of($"M{edge} {foot - 62}L{end} {foot - 36}L{edge} {foot - 18}Z").Expanded(3);
        var body = Shape.Box(new(-width / 2, -height / 2, width / 2, foot), 38).Union(tail);
        canvas.Shadow(body, 12, 8, 0.25f);
        canvas.Fill(body.Moved(0, 6).Union(body), paint.Foot);
        canvas.Fill(body, paint.Above, paint.Below);
        canvas.Inside(body, () => canvas.Line(body, SKColors.White.Fade(0.8f), SKColors.White.Fade(0.1f), 5));
    }, edge: 64);
}
