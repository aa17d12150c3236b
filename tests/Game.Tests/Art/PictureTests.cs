using CoachHop.Engine;
using CoachHop.Game.Art;
using SkiaSharp;

namespace CoachHop.Game.Tests;

public class PictureTests
{
    [Fact]
    public void Every_gallery_page_can_be_drawn()
    {
        foreach (var (name, draw) in Gallery.Pages)
        {
            using var surface = SKSurface.Create(new SKImageInfo(1080, 1920));
            draw(surface.Canvas);
            using var pixels = surface.PeekPixels();
            Assert.True(pixels.GetPixelSpan<uint>().ToArray().Distinct().Count() > 1000, $"{name} is nearly empty");
        }
    }

    public static IEnumerable<Picture> Pictures() =>
    [
        .. Enum.GetValues<Icon>().Select(icon => Icons.Of(icon, 100)),
        Widgets.Button(300, 120, Tone.Green), Widgets.Button(300, 120, Tone.Green, Press.Down), Widgets.Panel(500, 400),
        Widgets.Ribbon(500, 150, Tone.Red), Widgets.Card(300, 200), Widgets.Tile(300, 150, Tone.Cream), Widgets.Badge(60, Tone.Red),
        Widgets.Counter(300, Icon.Coin, true), Widgets.Switch(true), Widgets.SliderKnob(), Widgets.Tab(200, 90, true),
        Widgets.Speech(300, 200), Widgets.Bar(300, 40), Widgets.BarFill(300, 40, Tone.Green), Widgets.Input(300, 90),
    ];

    /// <summary>Pictures are baked into bitmaps as large as their bounds: whatever reaches further would be cut off with a hard edge.</summary>
    [Fact]
    public void Nothing_is_drawn_outside_the_bounds()
    {
        foreach (var picture in Pictures())
        {
            const int margin = 40;
            var bounds = SKRectI.Ceiling(picture.Bounds);
            using var bitmap = new SKBitmap(bounds.Width + margin * 2, bounds.Height + margin * 2);
            using var canvas = new SKCanvas(bitmap);
            canvas.Translate(margin - bounds.Left, margin - bounds.Top);
            picture.Draw(canvas);
            canvas.Flush();

            var strongest = bitmap.Pixels.Index()
                .Where(pixel => pixel.Index % bitmap.Width < margin || pixel.Index % bitmap.Width >= bitmap.Width - margin
                    || pixel.Index / bitmap.Width < margin || pixel.Index / bitmap.Width >= bitmap.Height - margin)
                .Max(pixel => pixel.Item.Alpha);
            Assert.True(strongest <= 4, $"{picture.Name} reaches {strongest} beyond its bounds");
        }
    }
}
