using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// The menu's tab bar, the shop's awning, and the backgrounds of menu pages and leaderboards.
public static partial class WidgetPictures
{
    /// <summary>A bar at the edge of the window, such as the one with the menu's tabs.</summary>
    public static Picture Dock(float width, float height) => Sized("dock", width, height, canvas =>
    {
        var body = Shape.Box(Around(width, height), 44);
        canvas.Shadow(body, 34, -8, 0.35f);
        canvas.Fill(body, new SKColor(0xFF5567B4), Tone.Navy.Main, 0, 0.4f);
        canvas.Inside(body, () => canvas.Line(body, new SKColor(0xFF8FA0E4), Tone.Navy.Main, 10));
    }, edge: 80, spread: 64);

    /// <summary>The tile behind the open tab of the menu.</summary>
    public static Picture DockTile(float width, float height) => Sized("dock-tile", width, height, canvas =>
    {
        var body = Shape.Box(Around(width, height), 40);
        canvas.Shadow(body, 26, 4, 0.45f);
        canvas.Fill(body, Tone.Blue.Light, Tone.Blue.Main, 0, 0.6f);
        canvas.Inside(body, () => canvas.Line(body, SKColors.White.Fade(0.8f), Tone.Blue.Side, 8));
    }, edge: 70);

    /// <summary>The blue background of pages that fill the menu.</summary>
    public static Picture Wall { get; } = new("wall", new(-8, -512, 8, 512), canvas =>
        canvas.Fill(Shape.Box(-8, -512, 16, 1024, 0), new SKColor(0xFF62B4FF), new SKColor(0xFF2C6FE0)))
        { StretchArea = new(-4, -508, 4, 508) };

    /// <summary>The colours of a leaderboard's background at the top and at the bottom.</summary>
    public static readonly SKColor BoardTopColor = new(0xFF4A5BA8), BoardBottomColor = new(0xFF35437F);

    /// <summary>The background of a leaderboard, behind its rows.</summary>
    public static Picture BoardGround(float width, float height) => Sized("board", width, height, canvas =>
    {
        var body = Shape.Box(Around(width, height), 70);
        canvas.Shadow(body, 34, -4, 0.4f);
        canvas.Fill(body, BoardTopColor, BoardBottomColor);
        canvas.Inside(body, () => canvas.Line(body, new SKColor(0xFF93A4EC), new SKColor(0xFF2A3670), 10));
    }, edge: 90, spread: 56, isHigh: false);

    /// <summary>
    /// The tile behind one row of a leaderboard. It has no shadow, since one could hardly be seen on the dark background, but would take
    /// time to draw.
    /// </summary>
    public static Picture BoardTile(float width, float height, Tone tone) => Sized($"board-tile/{tone.Name}", width, height, canvas =>
    {
        var foot = Around(width, height);
        foot.Top += 10;
        new Block(foot, Math.Min(50, height / 2), 10, tone) { Gloss = 0, Shadow = 0 }.Draw(canvas);
    }, spread: 2);

    /// <summary>Makes the lower rows of a leaderboard fade into the leaderboard's background.</summary>
    public static Picture BoardFade(float width, float height)
    {
        const float soft = 150;
        return new($"board-fade/{width:0}x{height:0}", Around(width, height), canvas =>
        {
            var box = Shape.Box(Around(width, height), 0);
            canvas.Fill(box, BoardBottomColor.Fade(0), BoardBottomColor, 0, soft / height);
        }) { IsSoft = true };
    }

    /// <summary>A dark groove with round ends, which suits a coloured ground.</summary>
    public static Picture Groove(float width, float height) => Sized("groove", width, height, canvas =>
    {
        var box = Shape.Box(Around(width, height), height / 2);
        canvas.Fill(box, new SKColor(0xE6202A5E), new SKColor(0xE62B3772));
        canvas.Inside(box, () => canvas.Line(box, new SKColor(0xFF1A2250), new SKColor(0x807C8FDC), 6));
    }, edge: height / 2);

    /// <summary>The size of one piece of the shop's awning. Pieces are placed side by side to fill any width.</summary>
    public const float AwningWidth = 180, AwningHeight = 124;

    /// <summary>One piece of the shop's awning: a red and a white stripe, each with a rounded end.</summary>
    public static Picture Awning { get; } = Sized("awning", AwningWidth, AwningHeight, canvas =>
    {
        const float half = AwningWidth / 2, end = AwningHeight / 2 - half / 2;
        DrawStripe(-half, Tone.Red);
        DrawStripe(0, Tone.Pearl);
        var rail = Shape.Box(-half - 1, -AwningHeight / 2 - 12, AwningWidth + 2, 20, 0);
        canvas.Fill(rail, Tone.Orange.Light, Tone.Orange.Side);

        void DrawStripe(float left, Tone tone)
        {
            var stripe = Shape.Of($"M{left} {-AwningHeight / 2}h{half}V{end}a{half / 2} {half / 2} 0 0 1 {-half} 0Z");
            canvas.Fill(stripe.Moved(0, 12), SKColors.Black.Fade(0.22f));
            canvas.Fill(stripe.Moved(0, 5), tone.Side);
            canvas.Fill(stripe, tone.Light, tone.Main, 0, 0.8f);
        }
    });
}
