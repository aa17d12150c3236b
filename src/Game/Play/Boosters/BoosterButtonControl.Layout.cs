using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>Where the buttons stand.</summary>
partial class BoosterButtonControl
{
    /// <summary>Of the buttons' middle above the window's lower edge.</summary>
    const float ButtonHeight = 146;

    /// <summary>The shelf's upper edge above that of the window, which hides the rest of it.</summary>
    internal const float ShelfTop = 272;

    const float ShelfHeight = 400;

    /// <summary>How much the colour of a hard level is higher than the shelf before it.</summary>
    const float Edge = 18;

    /// <summary>Of the middle of whatever is said about them.</summary>
    internal const float TipHeight = ButtonHeight + 210;

    /// <summary>The hint that is shown.</summary>
    SceneObject? tip;

    /// <summary>The rocket's meter takes the first place while there is such a booster.</summary>
    public static bool IsRocketBoosterActive => RemoteValues.RocketBoosterConfigs is { IsActive: true } rocket
        && (!rocket.IsSuperPowerUpActive || LevelManager.CurrentLevel >= rocket.UnlockLevel);

    /// <summary>Makes the bar on a level's display.</summary>
    public static void Build(SceneObject display)
    {
        var edges = Ui.Edges(display, "Boosters");
        var tone = Tone.Of(LevelManager.instance?.LevelDifficulty ?? LevelDifficulty.Normal, Tone.Navy);
        // A hard level looks out above the shelf by an edge of its colour.
        AddShelf(edges, ShelfTop, tone);
        if (tone != Tone.Navy)
            AddShelf(edges, ShelfTop - Edge, Tone.Navy);
        edges.Add<BoosterButtonControl>(bar => bar.Arrange());
        if (IsRocketBoosterActive)
            RocketMeter.Build(edges).At(-412, ButtonHeight + 4, 0.5f, 0);
    }

    static void AddShelf(SceneObject edges, float top, Tone tone) =>
        Ui.Element(edges, "Shelf", View.Width + 36, ShelfHeight).At(0, top - ShelfHeight / 2, 0.5f, 0)
            .Add<Plate>(plate => plate.Make = (width, height) => WidgetPictures.Panel(width, height, tone));

    /// <summary>Puts the shelf at its place (0) or down to out of sight (1).</summary>
    public void Slide(float away) => Owner.Box!.Anchored = new(0, -420 * away);

    /// <summary>Lets a fourth booster come up from below, for which the other three make room. The level waits.</summary>
    public void FourBoosterRevealAnimation()
    {
        Manager.instance?.Pause(PauseReason.BoosterPage);
        var fourth = buttons[Remote.BrushBooster() ? Booster.Area : Booster.Brush];
        foreach (var (i, button) in buttons.Values.Where(button => button != fourth).Index())
        {
            var (box, home) = (button.Owner.Box!, button.Owner.Box!.Anchored);
            box.Anchored = home with { X = (i - 1) * 300 };
            box.MoveTo(home, 1).Ease(Ease.OutBounce).RealTime();
        }
        var (place, at) = (fourth.Owner.Box!, fourth.Owner.Box!.Anchored);
        place.Anchored = at with { Y = -300 };
        place.MoveTo(at, 0.7).Ease(Ease.OutBack).Delay(0.9).RealTime().OnEnd(() =>
        {
            Art.Burst.Play(Owner, fourth.Owner.Position);
            Manager.instance?.Resume(PauseReason.BoosterPage);
        });
    }

    void Arrange()
    {
        var (first, step, size) = IsRocketBoosterActive ? (-194f, 202f, 178f) : (-396f, 264f, 204f);
        foreach (var (i, info) in BoosterInfo.All.Index())
            buttons[info.Slot] = BoosterFace.Build(Owner, info, size, () => BoosterButton(info.Slot))
                .At(first + i * step, ButtonHeight, 0.5f, 0);
    }
}
