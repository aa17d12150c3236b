/*
 * Paints offer images in code and encodes them as PNG files. Png looks up a file name in a table,
 * which gives the size in pixels and the drawing method, and runs that method on a new surface.
 * The drawings are put together from ready pictures, which Put places by the middle of their solid
 * area, and from a few shapes of their own. Coordinates are pixels from the top left corner,
 * unlike in icons, which are drawn around their middle.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// Pictures for the offers that the publisher designs outside the game. The services send them as image files, and the game treats them
/// like any other pictures from the web.
/// </summary>
public static class OfferArt
{
    /// <summary>
    /// The table is filled once and then only read, which lets several threads use it together. A
    /// drawing must fit the size given next to it, since the surface cuts off the rest.
    /// </summary>
    static readonly Dictionary<string, (int Width, int Height, Action<SKCanvas> Draw)> all = new()
    {
        ["trip.png"] = (1080, 1920, DrawTrip),
        ["break.png"] = (880, 1040, DrawBreak),
        ["night.png"] = (920, 1100, DrawNight),
        ["button.png"] = (560, 220, canvas => DrawButton(canvas, Tone.Green, null)),
        ["coins.png"] = (560, 220, canvas => DrawButton(canvas, Tone.Green, Icon.Coin)),
        ["films.png"] = (560, 220, canvas => DrawButton(canvas, Tone.Purple, Icon.Video)),
        ["close.png"] = (160, 160, canvas =>
        {
            Put(canvas, WidgetPictures.Button(116, 116, Tone.Red), 80, 80);
            Put(canvas, Icons.Of(Icon.Close, 64), 80, 72);
        }),
    };

    /// <summary>Returns a picture as a PNG file, or null if there is none of this name. Can be called on any thread.</summary>
    public static byte[]? Png(string name)
    {
        // Names must match exactly, including case and the ending.
        if (!all.TryGetValue(name, out var picture))
            return null;
        // Each call has a surface of its own, so calls share no canvas. Pixels that a drawing
        // leaves out stay transparent.
        using var surface = SKSurface.Create(new SKImageInfo(picture.Width, picture.Height));
        picture.Draw(surface.Canvas);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        // Copies the bytes into an array that outlives the native data, which is released on
        // return.
        return data.ToArray();
    }

    /// <summary>
    /// Painted from back to front: sky, rays and clouds, then the hill, the road, the coach and the
    /// frame with its icons. The white dashes are 8 high around y = 1100, the middle of the road.
    /// </summary>
    static void DrawTrip(SKCanvas canvas)
    {
        canvas.Fill(Shape.Box(0, 0, 1080, 1920, 0), Tone.Blue.Light, Tone.Blue.Side);
        Put(canvas, WidgetPictures.Rays(1100, SKColors.White), 540, 800);
        Put(canvas, Town.Cloud(0), 210, 640);
        Put(canvas, Town.Cloud(1), 880, 560);
        canvas.Fill(Shape.Of("M0 1010Q270 900 560 980T1080 930V1920H0Z"), Tone.Green.Light, Tone.Green.Main);
        canvas.Fill(Shape.Of("M0 1060H1080V1140H0Z"), Tone.Navy.Main, Tone.Navy.Side);
        canvas.Fill(Shape.Of("M60 1096H220V1104H60ZM380 1096H540V1104H380ZM700 1096H860V1104H700Z"), SKColors.White);
        Put(canvas, Coaches.Thumbnail(Tone.Orange, 760), 540, 900);
        Put(canvas, WidgetPictures.Frame(960, 620, Tone.Orange), 540, 1470);
        Put(canvas, Icons.Of(Icon.Coins, 190), 260, 1290);
        PutToken(canvas, Icon.Snowflake, Tone.Blue, 530, 1290, 140);
        PutToken(canvas, Icon.Jump, Tone.Orange, 690, 1290, 140);
        PutToken(canvas, Icon.Area, Tone.Green, 850, 1290, 140);
    }

    static void DrawBreak(SKCanvas canvas)
    {
        Put(canvas, WidgetPictures.Panel(740, 920), 440, 540);
        // The ribbon comes after the panel because it lies across the panel's upper edge.
        Put(canvas, WidgetPictures.Ribbon(780, 170, Tone.Orange), 440, 105);
        PutToken(canvas, Icon.Jump, Tone.Orange, 280, 470, 190);
        PutToken(canvas, Icon.Snowflake, Tone.Blue, 600, 470, 190);
    }

    static void DrawNight(SKCanvas canvas)
    {
        var panel = Shape.Box(20, 20, 880, 1060, 90);
        canvas.Fill(panel, Tone.Navy.Main, Tone.Navy.Deep);
        canvas.Inside(panel, () =>
        {
            foreach (var (x, y, size) in ((float, float, float)[])
                [(120, 260, 9), (250, 190, 6), (700, 210, 8), (820, 420, 6), (90, 460, 6), (560, 170, 5)])
                canvas.Fill(Shape.Star(x, y, size * 2.4f, size), Tone.Yellow.Light);
            // Cutting a slightly smaller disc, moved right and up, out of the moon leaves a
            // crescent that is thickest at the lower left.
            canvas.Fill(Shape.Disc(150, 350, 60).Without(Shape.Disc(180, 330, 54)), Tone.Yellow.Light);
        });
        // Drawn outside the clip so that the border keeps its full width of 16. Half of it lies
        // outside the panel and fits into the margin of 20.
        canvas.Line(panel, Tone.Purple.Main, 16);
        Put(canvas, Coaches.Thumbnail(Tone.Purple, 520), 460, 430);
    }

    static void DrawButton(SKCanvas canvas, Tone tone, Icon? icon)
    {
        Put(canvas, WidgetPictures.Button(500, 160, tone), 280, 100);
        // Without an icon, the button stays plain. With one, the icon sits left of the middle and
        // 8 above it.
        if (icon is { } sign)
            Put(canvas, Icons.Of(sign, 96), 170, 92);
    }

    /// <summary>
    /// The icon scales with the token and sits a little above its middle: a size of 140 gives an
    /// icon of 86.8, moved up by 7.
    /// </summary>
    static void PutToken(SKCanvas canvas, Icon icon, Tone tone, float x, float y, float size)
    {
        Put(canvas, WidgetPictures.Button(size, size, tone), x, y);
        Put(canvas, Icons.Of(icon, size * 0.62f), x, y - size * 0.05f);
    }

    /// <summary>Draws a picture so that the middle of its <see cref="Picture.SolidArea"/> area is at the given position.</summary>
    static void Put(SKCanvas canvas, Picture picture, float x, float y) =>
        canvas.At(x - picture.SolidArea.MidX, y - picture.SolidArea.MidY, () => picture.Draw(canvas));
}
