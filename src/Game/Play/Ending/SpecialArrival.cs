using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>
/// Celebrates a special vehicle that the player has reached: it drives across the page, sounds its horn and shows its name. The page can be
/// used meanwhile.
/// </summary>
sealed class SpecialArrival : Drawable
{
    const float Size = 0.8f, Seconds = 3, Away = 1150;

    Coach coach = null!;
    SceneObject name = null!;
    double since;

    public static void Show(SceneObject page, Vehicle vehicle)
    {
        var it = Ui.Element(page, "Special vehicle", 0, 0).At(0, -250);
        it.Add<SpecialArrival>(arrival =>
        {
            arrival.coach = Coaches.Of(vehicle);
            arrival.name = Ui.Picture(it, WidgetPictures.Ribbon(760, 150, Tone.Purple)).At(-Away, -70).Owner;
            Ui.Label(arrival.name, $"The {vehicle.Kind}!", style: Letters.On(Tone.Purple, 84)).In(600, 110).At(0, 10);
        });
    }

    public override void Draw(Painter painter)
    {
        var time = (float)(World.Clock.RealTime - since);
        var x = Place(time);
        var y = coach.Floats ? MathF.Sin(time * 2.4f) * 8 : MathF.Sin(time * 21) * 1.4f;
        painter.Draw(coach.Body, x, y, Size);
        coach.DrawWheels(painter, x, size: Size);
    }

    protected override void OnCreate()
    {
        since = World.Clock.RealTime;
        SoundManager.instance?.Horn();
    }

    protected override void OnFrame()
    {
        var time = (float)(World.Clock.RealTime - since);
        name.Box!.Anchored = new(Place(time - 0.06f), -70);
        if (time > Seconds)
            Owner.Destroy();
    }

    /// <summary>
    /// The vehicle's horizontal position. It's fast at both edges of the window and slow in the middle, so that the player can look at it.
    /// </summary>
    static float Place(float time)
    {
        const float calm = 0.3f;
        var part = Math.Clamp(time / Seconds, 0, 1) * 2 - 1;
        return Away * (calm * part + (1 - calm) * part * part * part);
    }
}
