/*
 * Draws a tall tree scene and the planks that serve as its steps. Build places the fixed
 * background and returns the object to which steps can be added, while Plank makes the picture of
 * one step for a size and tone. Neither places a plank, so the caller does that, counting from
 * BaseHeight.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>An old tree with stairs that wind around its trunk, up into the crown.</summary>
public static class StairTree
{
    public const float Height = 1400;

    /// <summary>Distance from the lower edge of the scene to the lowest step.</summary>
    public const float BaseHeight = 96;

    public static SceneObject Build(Page page)
    {
        var place = PageScene.Build(page, ground, isWhole: true);
        // Cuts off whatever is added to the scene at the same rounded corners that
        // PageScene.Ground gives a whole scene. Its radius there is also 57, and the two must stay
        // equal.
        place.Add<Mask>(mask => mask.Radius = 57);
        return place;
    }

    /// <summary>A step of the stairs: a wooden plank with a panel of the given colour on it.</summary>
    public static Picture Plank(float width, float height, Tone tone) => new($"plank/{tone.Name}/{width}x{height}",
        new(-width / 2 - 30, -height / 2 - 30, width / 2 + 30, height / 2 + 50), canvas =>
        {
            var box = new SKRect(-width / 2, -height / 2, width / 2, height / 2);
            // This one shadow serves the full plank, so both blocks below turn off their own.
            // Otherwise the panel would cast a second one onto the wood.
            canvas.Shadow(Shape.Box(box, 30), 22, 16, 0.4f);
            // The board's top face lies from 60 to 14 above the plank's lower edge, and the
            // panel's top face ends 34 above it. So the panel is drawn second, and a strip of wood
            // stays visible in front of it.
            new Block(box with { Top = height / 2 - 46 }, 18, 14, Tone.Wood) { Shadow = 0, Gloss = 0.4f }.Draw(canvas);
            var inner = box with { Left = box.Left + 16, Right = box.Right - 16, Bottom = height / 2 - 22 };
            new Block(inner, 34, 12, tone) { Shadow = 0, Gloss = 0.5f }.Draw(canvas);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                canvas.Fill(Shape.Disc(side * (width / 2 - 26), height / 2 - 15, 6), Tone.Wood.Side);
        }) { SolidArea = new(-width / 2, -height / 2, width / 2, height / 2) };

    static readonly Picture ground = PageScene.Ground("stairs", Height, canvas =>
    {
        const float half = PageScene.Width / 2, low = Height / 2;
        canvas.Fill(Shape.Box(-half, -low, PageScene.Width, Height, 0), new SKColor(0xFF4CBBF2), new SKColor(0xFFDDF7EE), 0, 0.85f);
        canvas.At(0, 60, () => WidgetPictures.Rays(1200, SKColors.White.Fade(0.3f)).Draw(canvas));
        foreach (var (kind, x, y, size) in ((int, float, float, float)[])[(0, -350, -90, 0.6f), (1, 370, 40, 0.6f), (2, -360, 280, 0.5f)])
            canvas.At(x, y, () => Town.Cloud(kind).Draw(canvas), scale: size);
        canvas.Fill(Shape.Of($"M-460 {low - 170}Q-240 {low - 260} 0 {low - 190}T460 {low - 210}V{low}H-460Z"),
            new SKColor(0xFFA6E58E), Tone.Green.Main);
        var trunk = Shape.Of($"M-120 {-low}Q-96 0 -132 {low - 190}Q-170 {low - 90} -250 {low - 60}"
            + $"H250Q170 {low - 90} 132 {low - 190}Q96 0 120 {-low}Z");
        canvas.Fill(trunk, Tone.Wood.Side, Tone.Wood.Main);
        canvas.Inside(trunk, () =>
        {
            for (var x = -100; x <= 100; x += 40)
                canvas.Line(Shape.Of($"M{x} {-low}Q{x + 22} -200 {x - 8} 100T{x * 1.5f} {low}"), Tone.Wood.Deep.Fade(0.35f), 8);
            canvas.Line(trunk, Tone.Wood.Light.Fade(0.7f), Tone.Wood.Deep.Fade(0.4f), 18);
        });
        var crown = Shape.Box(-half, -low, PageScene.Width, 160, 0);
        // Joining the discs gives the crown a single outline, so the edge line below doesn't cross
        // its inside. The remainders vary the discs in a fixed way: i = 1 is moved down by 47 and
        // has radius 86 + 31 = 117.
        for (var i = 0; i < 15; i++)
            crown = crown.Union(Shape.Disc(-half + 20 + i * 62, -low + 150 + i * 47 % 90, 86 + i * 31 % 34));
        canvas.Fill(crown.Moved(0, 14), Tone.Green.Deep.Fade(0.3f));
        canvas.Fill(crown, Tone.Green.Main, Ink.Mix(Tone.Green.Main, Tone.Green.Light, 0.35f));
        canvas.Inside(crown, () =>
        {
            for (var i = 0; i < 12; i++)
                canvas.Fill(Shape.Oval(-400 + i * 73, -low + 130 + i * 61 % 130, 44, 30), Tone.Green.Light.Fade(0.45f));
            canvas.Line(crown, Tone.Green.Light, Tone.Green.Side, 12);
        });
        // Drawn after the trunk, as this nearer meadow has to cover the trunk's flat lower edge,
        // 60 above the bottom of the scene. At its lowest, the meadow's upper edge is just about
        // 62 above the bottom, so lowering it would bare the trunk's end.
        canvas.Fill(Shape.Of($"M-460 {low - 70}Q-200 {low - 110} 0 {low - 76}T460 {low - 90}V{low}H-460Z"), Tone.Green.Light, Tone.Green.Main);
        for (var i = 0; i < 9; i++)
            canvas.Fill(Shape.Star(-410 + i * 103, low - 34 - i * 29 % 24, 14, 7).Expanded(2), i % 2 == 0 ? SKColors.White : Tone.Pink.Light);
    }, isWhole: true);
}
