using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using SkiaSharp;

namespace CoachHop.Game.Economy;

/// <summary>
/// Shows how a chest opens. It shakes in the middle of the window and throws its prizes up. Then the page for the prizes rises from below
/// and lifts the chest, and the prizes fall behind the title of the page into their cells.
/// </summary>
sealed class ChestShow : Component
{
    /// <summary>`LiftedScale`: Scale of the chest once it is on the page.</summary>
    const float ChestSize = 640, LiftedScale = 0.77f;

    /// <summary>
    /// All in seconds. Starts count from the beginning of the animation. `ThrowStart` and `FallStart` are those of the first prize; the
    /// other prizes follow at intervals.
    /// </summary>
    const float OpeningStart = 0.8f, PageStart = 1.08f, PageDuration = 0.42f, ThrowStart = 0.82f, ThrowDuration = 0.4f,
        ThrowInterval = 0.035f, FallStart = 1.28f, FallDuration = 0.36f, FallInterval = 0.065f;

    /// <summary>How far below its final position the page begins to rise.</summary>
    const float RiseDistance = 1500;

    Page page = null!;
    SceneObject chest = null!, light = null!;
    Image shutChest = null!, openChest = null!;
    SceneObject[] prizes = [];
    Vector2 pagePosition;
    double startTime;
    int landedCount;

    /// <param name="kind">The kind of chest, as in <see cref="Rewards.ChestIconsOf"/>.</param>
    /// <param name="cells">The grid with a cell for each prize.</param>
    /// <param name="button">The button that appears when all prizes have landed.</param>
    public static void Prepare(Page page, int kind, SceneObject cells, SceneObject button)
    {
        var light = Ui.Picture(page.PictureArea, WidgetPictures.Halo(560, SKColors.White)).At(0, 0).Owner;
        var chest = Ui.Element(page.PictureArea, "Chest", 0, 0).At(0, 0);
        var (closed, opened) = Rewards.ChestIconsOf(kind);
        var shut = Ui.Icon(chest, closed, ChestSize).At(0, 0);
        var open = Ui.Icon(chest, opened, ChestSize).At(0, 0);
        open.Alpha = 0;
        // The title comes to the front, so that the prizes fall behind it.
        page.Title!.Owner.Parent!.SiblingIndex = int.MaxValue;
        var show = page.Owner.Add<ChestShow>(it =>
        {
            it.page = page;
            it.chest = chest;
            it.light = light;
            it.shutChest = shut;
            it.openChest = open;
            it.prizes = [.. cells.Children.Select(cell => cell.Child("Face")!)];
            it.IsEnabled = false;
        });
        page.Appeared += () =>
        {
            show.Begin();
            button.PopUp(FallStart + FallDuration + (show.prizes.Length - 1) * FallInterval);
        };
    }

    void Begin()
    {
        startTime = World.Clock.RealTime;
        pagePosition = page.Body.Box!.Offset;
        IsEnabled = true;
        Move();
    }

    protected override void OnLateFrame() => Move();

    void Move()
    {
        var time = (float)(World.Clock.RealTime - startTime);
        var risen = Ease.OutBack(Part(time, PageStart, PageDuration));
        page.Body.Box!.Offset = pagePosition - new Vector2(0, RiseDistance * (1 - risen));
        MoveChest(time, risen);
        foreach (var (i, prize) in prizes.Index())
            MovePrize(prize, i, time);
        if (time > FallStart + FallDuration + prizes.Length * FallInterval)
            IsEnabled = false;
    }

    void MoveChest(float time, float risen)
    {
        const float middle = 60;
        // The chest waits in the middle until the rising page reaches it.
        chest.Position = new(0, Math.Max(middle, page.PictureArea.Position.Y - 10 * page.Body.LocalScale.Y), 0);
        if (page.Rays is { } rays)
            rays.Owner.Position = chest.Position;
        var shakes = MathF.Sin(Part(time, 0.3f, 0.5f) * MathF.PI);
        chest.LocalAngles = new(0, 0, 8 * shakes * MathF.Sin(time * 44));
        var punch = 0.16f * MathF.Sin(Part(time, OpeningStart, 0.3f) * MathF.PI);
        var grown = Ease.OutBack(Part(time, 0, 0.3f));
        chest.LocalScale = new(grown * (1 + (LiftedScale - 1) * risen + punch));

        var shines = Part(time, OpeningStart, 0.45f);
        light.Position = chest.Position;
        light.LocalScale = new(0.5f + shines);
        light.Get<Image>()!.Alpha = shines is > 0 and < 1 ? 1 - shines * shines : 0;
        if (time < OpeningStart || openChest.Alpha > 0)
            return;
        (shutChest.Alpha, openChest.Alpha) = (0, 1);
        Burst.ThrowConfetti(page.Owner, chest.Position);
        SoundManager.instance?.ChestOpens();
    }

    void MovePrize(SceneObject prize, int number, float time)
    {
        var thrown = Ease.OutCubic(Part(time, ThrowStart + number * ThrowInterval, ThrowDuration));
        var down = Part(time, FallStart + number * FallInterval, FallDuration);
        var side = prizes.Length == 1 ? 0 : 2f * number / (prizes.Length - 1) - 1;
        var mouth = chest.Position + new Vector3(0, 40, 0);
        var up = new Vector3(side * 390, 700 - 190 * side * side, 0);
        var home = prize.Parent!.Position;
        var from = Vector3.Lerp(mouth, up, thrown);
        prize.Position = new(from.X + (home.X - from.X) * Ease.InOutSine(down), from.Y + (home.Y - from.Y) * Ease.InQuad(down), 0);
        prize.LocalAngles = new(0, 0, -14 * side * thrown * (1 - down));
        prize.LocalScale = new(thrown);
        if (down < 1 || number < landedCount)
            return;
        landedCount = number + 1;
        prize.Parent.PunchScale(0.12f, 0.25, 1).RealTime();
        SoundManager.instance?.RewardLands();
    }

    /// <summary>How much of a movement's time has passed, from 0 at its start to 1 at its end.</summary>
    static float Part(float time, float from, float length) => Math.Clamp((time - from) / length, 0, 1);
}
