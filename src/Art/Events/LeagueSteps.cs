using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// Builds the scene for the missions of the Champions League: steps in front of a city. The last step carries the portrait frame of the
/// champions, and each of the others carries a chest.
/// </summary>
public static class LeagueSteps
{
    /// <summary>`Height`: Height of the scene. `Band`: Height of the area below the steps, where the player's points are shown.</summary>
    const float Height = 700, Band = 150;

    /// <summary>
    /// `Width`: Width of a step. `Rise`: How much higher each step is than the one before. `LastWidth`: Width of the last step, which
    /// reaches to the edge of the scene.
    /// </summary>
    const float Width = 143, FirstHeight = 84, Rise = 32, LastWidth = Width + 20;

    const int Count = 5;
    const float Left = PageScene.Width / 2 - LastWidth - Count * Width;
    const float ChestSize = 112;

    /// <param name="city">The number of the city in <see cref="Cities"/>.</param>
    public static SceneObject Build(Page page, int city) => PageScene.Build(page, Ground(city));

    /// <summary>
    /// Adds a step with a chest, which stands for a stage of the league's missions. The step is yellow while the page shows the missions of
    /// that stage.
    /// </summary>
    public static SceneObject Add(SceneObject scene, int number, bool isShown, Icon chest)
    {
        var tone = isShown ? Tone.Yellow : Tone.Purple;
        var it = Add(scene, number, Width, tone);
        Ui.Label(it, $"{number + 1}", style: TextStyles.On(tone, 56)).In(Width, 70).At(0, HeightOf(number) - 54, 0.5f, 0);
        Ui.Icon(it, chest, ChestSize).At(0, -ChestSize / 2, 0.5f, 1);
        return it;
    }

    /// <summary>Adds the last step. The caller puts the portrait frame of the champions on top of it.</summary>
    public static SceneObject AddLast(SceneObject scene)
    {
        var it = Add(scene, Count, LastWidth, Tone.Orange);
        it.Name = "Frame";
        Ui.Icon(it, Icon.Crown, 76).At(0, HeightOf(Count) - 74, 0.5f, 0);
        return it;
    }

    static float HeightOf(int number) => FirstHeight + Rise * number;

    static SceneObject Add(SceneObject scene, int number, float width, Tone tone)
    {
        var height = HeightOf(number);
        var whole = height + ChestSize - 8;
        var it = Ui.Element(scene, "Step", width, whole).At(Left + Width * number + width / 2, Band + whole / 2, 0.5f, 0);
        Ui.Picture(it, Step(width, height, tone)).At(0, height / 2, 0.5f, 0);
        return it;
    }

    static Picture Step(float width, float height, Tone tone)
    {
        var box = new SKRect(-width / 2, -height / 2, width / 2, height / 2);
        return new($"league-step/{width}/{height}/{tone.Name}", SKRect.Inflate(box, 6, 6), canvas =>
        {
            canvas.Fill(Shape.Box(box, 0), tone.Main, tone.Side);
            canvas.Fill(Shape.Box(box.Left, box.Top, 4, height, 0), tone.Light.Fade(0.4f));
            canvas.Fill(Shape.Box(box.Right - 4, box.Top, 4, height, 0), tone.Deep.Fade(0.3f));
            canvas.Fill(Shape.Box(box.Left, box.Top + 20, width, 10, 0), tone.Deep.Fade(0.3f), tone.Deep.Fade(0));
            var tread = Shape.Box(box.Left, box.Top, width, 24, 10);
            canvas.Fill(tread, SKColors.White, Ink.Mix(tone.Light, SKColors.White, 0.35f));
        }) { SolidArea = box };
    }

    static Picture Ground(int city) => PageScene.Ground($"league/{city}", Height, canvas =>
    {
        const float half = PageScene.Width / 2, low = Height / 2 - Band, foot = low - 118, size = 0.84f;
        var sky = Shape.Box(-half, -Height / 2, PageScene.Width, Height, 0);
        canvas.Fill(sky, new SKColor(0xFF6A5BE2), new SKColor(0xFFE9A6C8), 0.1f, 0.8f);
        canvas.At(-210, foot - 40, () =>
        {
            WidgetPictures.Rays(1500, SKColors.White.Fade(0.3f)).Draw(canvas);
            canvas.Glow(Shape.Disc(0, 0, 330), default, 330, new SKColor(0xFFFFD9A0).Fade(0.9f), new SKColor(0xFFFFC0A0).Fade(0));
        });
        // The steps are lowest on the left, so they hide the least of the city there. That's why the middle of the city is on the left.
        foreach (var x in (ReadOnlySpan<float>)[-366, Town.StripWidth * size - 366])
            canvas.At(x, foot, () => Cities.Skyline(city, Hour.Evening).Draw(canvas), scale: size);
        canvas.Fill(Shape.Box(-half, foot, PageScene.Width, 120, 0), new SKColor(0xFFD98FB4));
        canvas.Fill(Shape.Box(-half, low, PageScene.Width, Band, 0), Tone.Purple.Main, Tone.Purple.Side);
        canvas.Fill(Shape.Box(-half, low, PageScene.Width, 10, 0), Tone.Yellow.Light, Tone.Yellow.Main);
    });
}
