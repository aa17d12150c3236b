/*
 * Sets up a shop with jars on a counter. Build comes first and places the fixed background, and
 * its result is the parent to which AddJar adds the jar of a stage. The zero-based stage number
 * decides a jar's place, lid, sweet and name plate, while CandyJar handles the filling.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>The scene of the sweet missions event: a shop counter with a jar for each stage.</summary>
public static class CandyShop
{
    /// <summary>
    /// The counter begins 150 above the scene's lower edge. AddJar counts up from that edge, but
    /// the background is drawn around its middle with y growing downwards, so the same level is 700
    /// / 2 - 150 = 200 there.
    /// </summary>
    const float Height = 700, Counter = 150;

    static readonly Tone[] lidTones = [Tone.Pink, Tone.Orange, Tone.Blue];

    /// <summary>
    /// The sweets on the labels of the jars, one kind for each stage of the event. Each kind has the colour of its jar's lid.
    /// </summary>
    public static IReadOnlyList<Icon> Sweets { get; } = [Icon.Sweet, Icon.Lollipop, Icon.GummyBear];

    public static SceneObject Build(Page page) => PageScene.Build(page, ground);

    /// <param name="filledPart">How full the jar is, from 0 to 1.</param>
    public static SceneObject AddJar(SceneObject shop, int number, bool isShown, bool isLocked, float filledPart)
    {
        var it = Ui.Element(shop, "Jar", CandyJar.Width, 330).At((number - 1) * 272, Counter + 172, 0.5f, 0);
        it.Add<CandyJar>(jar =>
        {
            jar.LidTone = lidTones[number % lidTones.Length];
            // CandyJar turns this share into a number of sweets when it's created, such as 0.5
            // into 36 of 72. To add sweets later, call FillTo, as setting the property alone drops
            // none.
            jar.FilledPart = filledPart;
        });
        Ui.Picture(it, label).At(0, 10);
        Ui.Icon(it, Sweets[number % Sweets.Count], 88).At(0, 10);
        var tone = isShown ? Tone.Yellow
            : isLocked ? Tone.Grey
            : Tone.Blue;
        var plate = Ui.Element(it, "Plate", 216, 70).At(0, 6, 0.5f, 0);
        plate.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Badge(w, h, tone));
        Ui.Label(plate, $"Stage {number + 1}", style: TextStyles.On(tone, 46)).In(196, 64).At(0, 2);
        return it;
    }

    static readonly Picture label = new("jar-label", new(-70, -70, 70, 70), canvas =>
    {
        canvas.Fill(Shape.Disc(0, 3, 58), Tone.Purple.Deep.Fade(0.35f));
        canvas.Fill(Shape.Disc(0, 0, 58), SKColors.White, new SKColor(0xFFFFE9F4));
    });

    static readonly Picture ground = PageScene.Ground("candy", Height, canvas =>
    {
        const float half = PageScene.Width / 2, low = Height / 2 - Counter, awning = 282;
        canvas.Fill(Shape.Box(-half, -Height / 2, PageScene.Width, Height, 0), new SKColor(0xFFFFD3EA), new SKColor(0xFFFFE9F4));
        for (var x = -half; x < half; x += 120)
            canvas.Fill(Shape.Box(x, -Height / 2, 60, Height, 0), SKColors.White.Fade(0.35f));
        // Thirteen stripes of 73 units run from -473 to 476, past both edges of the scene at -453
        // and 453.
        for (var i = 0; i < 13; i++)
        {
            var tone = i % 2 == 0 ? Tone.Purple : Tone.Pearl;
            var x = -half - 20 + i * 73;
            var top = -Height / 2;
            var stripe = Shape.Of($"M{x} {top}h73V{top + awning - 36}a36.5 36.5 0 0 1 -73 0Z");
            canvas.Fill(stripe.Moved(0, 12), SKColors.Black.Fade(0.13f));
            canvas.Fill(stripe, tone.Light, tone.Main, 0.2f);
        }
        canvas.Fill(Shape.Box(-half, low - 22, PageScene.Width, 26, 0), new SKColor(0xFFFFF4FA), Tone.Pink.Light);
        canvas.Fill(Shape.Box(-half, low + 2, PageScene.Width, 12, 0), Tone.Pink.Side);
        canvas.Fill(Shape.Box(-half, low + 12, PageScene.Width, Counter, 0), Tone.Purple.Main, Tone.Purple.Side);
        // The panels end 20 units below the scene, where PageScene.Ground clips them, which cuts
        // off their rounded lower ends.
        for (var x = -half + 12; x < half; x += 98)
            canvas.Fill(Shape.Box(x, low + 30, 84, 140, 26), Tone.Purple.Light.Fade(0.25f), Tone.Purple.Deep.Fade(0.25f));
    });
}
