using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>
/// Celebrates a special vehicle that the player has reached: it drives across the page, sounds its horn and shows its name. The page can be
/// used meanwhile.
/// </summary>
sealed class SpecialArrival : Drawable
{
    const float Scale = 0.8f, Seconds = 3, HiddenX = 1150;

    Coach coach = null!;
    SceneObject nameRibbon = null!;
    double since;

    public static void Show(SceneObject page, Vehicle vehicle)
    {
        var it = Ui.Element(page, "Special vehicle", 0, 0).At(0, -250);
        it.Add<SpecialArrival>(arrival =>
        {
            arrival.coach = Coaches.Of(vehicle);
            arrival.nameRibbon = Ui.Picture(it, WidgetPictures.Ribbon(760, 150, Tone.Purple)).At(-HiddenX, -70).Owner;
            Ui.Label(arrival.nameRibbon, $"The {vehicle.Kind}!", style: TextStyles.On(Tone.Purple, 84)).In(600, 110).At(0, 10);
        });
    }

    public override void Draw(Painter painter)
    {
        var time = (float)(World.Clock.RealTime - since);
        var x = PositionAt(time);
        var y = coach.IsFloating ? MathF.Sin(time * 2.4f) * 8 : MathF.Sin(time * 21) * 1.4f;
        painter.Draw(coach.Body, x, y, Scale);
        coach.DrawWheels(painter, x, size: Scale);
    }

    protected override void OnCreate()
    {
        since = World.Clock.RealTime;
        SoundManager.instance?.Horn();
    }

    protected override void OnFrame()
    {
        var time = (float)(World.Clock.RealTime - since);
        nameRibbon.Box!.Offset = new(PositionAt(time - 0.06f), -70);
        if (time > Seconds)
            Owner.Destroy();
    }

    /// <summary>
    /// The vehicle's horizontal position. It's fast at both edges of the window and slow in the middle, so that the player can look at it.
    /// </summary>
    static float PositionAt(float time)
    {
        const float calm = 0.3f;
        var part = Math.Clamp(time / Seconds, 0, 1) * 2 - 1;
        return HiddenX * (calm * part + (1 - calm) * part * part * part);
    }
}
