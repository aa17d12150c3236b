using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// Builds the drawn scene at the top of an event's page. The scene is as wide as the page. It begins behind the page's title and ends with
/// a white line, or reaches down to the page's lower rim.
/// </summary>
public static class PageScene
{
    public const float Width = 906;

    /// <summary>Height of the part of a scene that is hidden behind the page's title.</summary>
    public const float HiddenHeight = 145;

    const float Radius = 57, Edge = 9;

    /// <summary>Distance from the last element on a page to the page's lower rim.</summary>
    const float Below = 100 - WidgetPictures.PageRimWidth - WidgetPictures.FrameThickness;

    /// <summary>Adds the scene at the top of the page, and returns an object whose origin is the middle of the scene.</summary>
    /// <param name="ground">The part of the scene that doesn't move, made by <see cref="Ground"/>.</param>
    /// <param name="isWhole">Whether the scene fills the page down to its lower rim.</param>
    public static SceneObject Build(Page page, Picture ground, bool isWhole = false)
    {
        var height = ground.SolidArea.Height;
        var room = Ui.Element(page.Body, "Scene", Width - 76, height - HiddenHeight - (isWhole ? Below : 0));
        // Puts the scene behind the page's title.
        room.SiblingIndex = page.Title!.Owner.Parent!.SiblingIndex;
        return Ui.Picture(room, ground).At(0, HiddenHeight - height / 2, 0.5f, 1).Owner;
    }

    /// <summary>Shows at the top of the scene how much time is left until the event ends.</summary>
    public static void AddCountdown(Page page, Func<TimeSpan> left, float x = -286)
    {
        const float below = 10;
        Ui.Countdown(page.Body.Child("Scene")!, left).At(x, -below, 0.5f, 1);
    }

    /// <summary>
    /// Makes a picture of everything in a scene that doesn't move. The origin of the picture is the middle of the scene. Below the page's
    /// title, the scene is darker, as if in its shadow.
    /// </summary>
    /// <param name="isWhole">Whether the scene fills the page down to its lower rim.</param>
    public static Picture Ground(string name, float height, Action<SKCanvas> draw, bool isWhole = false)
    {
        var box = new SKRect(-Width / 2, -height / 2, Width / 2, height / 2);
        return new($"scene/{name}/{height:0}", SKRect.Inflate(box, 0, 8), canvas =>
        {
            var field = isWhole ? Shape.Box(box, Radius) : WithStraightEnd(box);
            canvas.Inside(field, () =>
            {
                draw(canvas);
                const float shade = 190;
                canvas.Fill(Shape.Box(box.Left, box.Top, Width, shade, 0), Ink.Shade.Fade(0.4f), Ink.Shade.Fade(0));
                if (!isWhole)
                    canvas.Fill(Shape.Box(box.Left, box.Bottom - Edge, Width, Edge, 0), SKColors.White);
            });
            if (!isWhole)
                canvas.Fill(Shape.Box(box.Left, box.Bottom, Width, 7, 0), TextStyles.Brown.Fade(0.16f), TextStyles.Brown.Fade(0));
        }) { SolidArea = box };
    }

    /// <summary>A box with soft corners at its upper end only.</summary>
    static SKPath WithStraightEnd(SKRect box)
    {
        var longer = Shape.Box(box with { Bottom = box.Bottom + Radius }, Radius);
        return longer.Without(Shape.Box(box.Left - 5, box.Bottom, Width + 10, Radius + 5, 0));
    }

    /// <summary>A road in front of a pale town.</summary>
    /// <param name="road">Height of the road's upper edge above the lower edge of the scene.</param>
    public static Picture Street(float height, float road = 84) => Ground($"street/{road}", height, canvas =>
    {
        var low = height / 2;
        var half = Width / 2;
        canvas.Fill(Shape.Box(-half, -low, Width, height, 0), new SKColor(0xFF5BAFF9), new SKColor(0xFFF3FBFF), 0, 0.85f);
        canvas.At(0, low - road - 20, () => WidgetPictures.Rays(900, SKColors.White.Fade(0.35f)).Draw(canvas), scale: 0.72f);
        foreach (var (kind, x, y, size) in ((int, float, float, float)[])[(0, -350, 190, 0.6f), (1, 330, 220, 0.6f), (2, 90, 280, 0.4f)])
            canvas.At(x, low - road - y, () => Town.Cloud(kind).Draw(canvas), scale: size);
        canvas.At(0, low - road - 20, () => Town.Skyline.Draw(canvas), scale: 0.72f);
        canvas.Fill(Shape.Box(-half, low - road - 20, Width, 24, 0), new SKColor(0xFFFFE9C8), new SKColor(0xFFE6CFA6));
        canvas.Fill(Shape.Box(-half, low - road, Width, road + 9, 0), new SKColor(0xFF7B86C8), new SKColor(0xFF5D69AE));
        for (var x = -half + 10; x < half; x += 130)
            canvas.Fill(Shape.Box(x, low - 34, 70, 9, 4), SKColors.White.Fade(0.85f));
    });
}
