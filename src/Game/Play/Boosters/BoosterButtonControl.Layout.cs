using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

// The layout of the booster bar.
partial class BoosterButtonControl
{
    /// <summary>Height of the middle of the booster buttons above the window's lower edge.</summary>
    const float ButtonY = 146;

    /// <summary>
    /// Height of the booster bar's upper edge above the window's lower edge. The lowest part of the bar is out of sight below the window.
    /// </summary>
    internal const float ShelfTop = 272;

    const float ShelfHeight = 400;

    /// <summary>Height of the coloured strip along the upper edge of the booster bar in a hard level.</summary>
    const float StripHeight = 18;

    internal const float TipY = ButtonY + 210;

    /// <summary>The latest speech bubble with a hint about boosters. It may have disappeared already.</summary>
    SceneObject? tip;

    /// <summary>Whether the booster bar has a rocket meter, which is then to the left of the buttons.</summary>
    public static bool IsRocketBoosterActive => RemoteValues.RocketBoosterConfigs is { IsActive: true } rocket
        && (!rocket.IsSuperPowerUpActive || LevelManager.CurrentLevel >= rocket.UnlockLevel);

    /// <summary>Adds the booster bar to the display of a level.</summary>
    public static void Build(SceneObject display)
    {
        var edges = Ui.Edges(display, "Boosters");
        var tone = Tone.Of(LevelManager.instance?.LevelDifficulty ?? LevelDifficulty.Normal, Tone.Navy);
        // In a hard level, the booster bar has a strip along its upper edge in the colour of the difficulty.
        AddShelf(edges, ShelfTop, tone);
        if (tone != Tone.Navy)
            AddShelf(edges, ShelfTop - StripHeight, Tone.Navy);
        edges.Add<BoosterButtonControl>(bar => bar.Arrange());
        if (IsRocketBoosterActive)
            RocketMeter.Build(edges).At(-412, ButtonY + 4, 0.5f, 0);
    }

    static void AddShelf(SceneObject edges, float top, Tone tone) =>
        Ui.Element(edges, "Shelf", View.Width + 36, ShelfHeight).At(0, top - ShelfHeight / 2, 0.5f, 0)
            .Add<Plate>(plate => plate.Make = (width, height) => WidgetPictures.Panel(width, height, tone));

    /// <summary>Moves the booster bar between its usual position (0) and one out of sight below the window (1).</summary>
    public void Slide(float away) => Owner.Box!.Offset = new(0, -420 * away);

    /// <summary>
    /// Shows how the fourth booster is added to the bar: the other three move aside, and then its button comes up from below. The level is
    /// paused meanwhile.
    /// </summary>
    public void FourBoosterRevealAnimation()
    {
        Manager.instance?.Pause(PauseReason.BoosterPage);
        var fourth = buttons[Remote.BrushBooster() ? Booster.Area : Booster.Brush];
        foreach (var (i, button) in buttons.Values.Where(button => button != fourth).Index())
        {
            var box = button.Owner.Box!;
            var home = box.Offset;
            box.Offset = home with { X = (i - 1) * 300 };
            box.MoveTo(home, 1).Ease(Ease.OutBounce).RealTime();
        }
        var fourthBox = fourth.Owner.Box!;
        var fourthHome = fourthBox.Offset;
        fourthBox.Offset = fourthHome with { Y = -300 };
        fourthBox.MoveTo(fourthHome, 0.7).Ease(Ease.OutBack).Delay(0.9).RealTime().OnEnd(() =>
        {
            Art.Burst.ThrowStars(Owner, fourth.Owner.Position);
            Manager.instance?.Resume(PauseReason.BoosterPage);
        });
    }

    void Arrange()
    {
        var (first, step, size) = IsRocketBoosterActive ? (-194f, 202f, 178f) : (-396f, 264f, 204f);
        foreach (var (i, info) in BoosterInfo.All.Index())
            buttons[info.Slot] = BoosterFace.Build(Owner, info, size, () => BoosterButton(info.Slot))
                .At(first + i * step, ButtonY, 0.5f, 0);
    }
}
