/*
 * Offers more seconds for coins when the time has run out. Build lays out the street with the
 * clock, the offer and the buttons, whose presses go to UIManager. Open fills in the offer, shows
 * the panel and starts animations with staggered delays, the paying button last of those that pop
 * up. Grow joins in only if the offer is bigger than the one before.
 */
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>The time is up: the clock has stopped, the passengers wait, and more seconds can be had for coins.</summary>
public sealed class FailPanel : Component
{
    const float Width = 760, Height = 440;

    /// <summary>The button that pays comes late, so that a finger that was still dragging doesn't press it.</summary>
    const double ButtonWait = 1;

    public Panel Panel { get; set; } = null!;
    public SceneObject Scene { get; set; } = null!;
    public Label Seconds { get; set; } = null!;
    public Label Growth { get; set; } = null!;
    public Label Text { get; set; } = null!;
    public SceneObject Rocket { get; set; } = null!;
    public PriceButton KeepPlaying { get; set; } = null!;

    public static FailPanel Build(SceneObject canvas, Tone ribbon)
    {
        var panel = Ui.Panel(canvas, "Time's up!", ribbon, closes: false);
        var scene = Ui.Picture(panel.Body, StoppedClock.Street(Width, Height)).Owner;
        // The first two passengers stand further in and 22 higher than the other two, at y = -124
        // instead of -146. Their clothes take the colours with the indexes 1, 3, 5 and 0, so no
        // index repeats.
        foreach (var (i, x) in new[] { -190, 190, -298, 298 }.Index())
            Ui.Element(scene, "Passenger", 0, 0).At(x, -Height / 2 + (i < 2 ? 96 : 74))
                .Add<WaitingPassenger>(p => (p.Number, p.Clothes) = (i + 2, Tone.Passengers[(i * 2 + 1) % 7]));
        // Open finds the clock by this name, so both have to change together.
        Ui.Picture(scene, StoppedClock.Clock).At(0, 10).Owner.Name = "Clock";

        var offer = Ui.Row(panel.Body, 20);
        var seconds = Ui.Label(offer, "+20", style: Letters.On(Tone.Orange, 150));
        Ui.Label(offer, "sec", style: Letters.On(Tone.Orange, 72));
        // A child of the seconds, so that Grow can bring it onto them by moving it to (0, 0).
        var growth = Ui.Label(seconds.Owner, "", style: Letters.On(Tone.Green, 84)).In(240, 100).At(340, 84);
        var text = Ui.Label(panel.Body, "", 44, widest: 770);
        var rocket = Ui.Icon(offer, Icon.Rocket, 130).Owner;
        var button = PriceButton.Build(panel.Body, "Keep playing", () => UIManager.instance!.KeepPlayingButton());
        Ui.Button(panel.Body, Icon.Close, Tone.Red, () => UIManager.instance!.ExitButton(), 116).At(10, 60, 1, 1).Owner.Name = "Close";
        return panel.Owner.Add<FailPanel>(it =>
        {
            (it.Panel, it.Scene, it.Rocket, it.KeepPlaying) = (panel, scene, rocket, button);
            (it.Seconds, it.Growth, it.Text) = (seconds, growth, text);
        });
    }

    /// <param name="before">The seconds of the last offer, from which they grow.</param>
    /// <param name="seconds">What a continue adds now.</param>
    /// <param name="price">In coins.</param>
    /// <param name="withRocket">A rocket comes with it.</param>
    public void Open(int before, int seconds, int price, bool withRocket)
    {
        const string yellow = "<color=#E07A00>";
        Text.Text = withRocket
            ? $"Add {yellow}{seconds}</color> seconds and a {yellow}Super Rocket</color> to keep playing!"
            : $"Add {yellow}{seconds}</color> seconds to keep playing!";
        Rocket.On = withRocket;
        KeepPlaying.Price = price;
        // Starts with the old number even if the offer is bigger. Grow counts up from it once the
        // difference has landed.
        Seconds.Text = $"+{before}";
        Growth.Text = "";
        Panel.Open();

        var clock = Scene.Child("Clock")!;
        clock.ShakeTurn(14, 0.9, 9).Delay(0.35).RealTime();
        // Scales the whole row, so the seconds, their unit and the rocket appear together.
        Pop(Seconds.Owner.Parent!, 0.25);
        Pop(KeepPlaying.Owner, ButtonWait);
        if (seconds > before)
            Grow(before, seconds);
    }

    static void Pop(SceneObject it, double after)
    {
        it.LocalScale = new(0);
        it.ScaleTo(1, 0.35).Ease(Ease.OutBack).Delay(after).RealTime();
    }

    /// <summary>The new seconds come flying and melt into the old ones.</summary>
    void Grow(int before, int seconds)
    {
        // The place is kept because the flight ends at (0, 0), and the next growth has to start
        // from the usual place again.
        var (growth, place) = (Growth.Owner, Growth.Owner.Box!.Anchored);
        Growth.Text = $"+{seconds - before}";
        growth.LocalScale = new(0);
        // With 20 before and 30 now, "+10" begins to appear after 0.9 seconds and lands on "+20"
        // after 1.9 (0.9 + 0.35 + 0.35 + 0.3). Then the number counts up to "+30" in 0.4 seconds.
        new Sequence(growth).Wait(0.9).Append(growth.ScaleTo(1, 0.35).Ease(Ease.OutBack)).Wait(0.35)
            .Append(growth.Box!.MoveTo(default, 0.3).Ease(Ease.InBack)).Join(growth.ScaleTo(0.3f, 0.3).Ease(Ease.InQuad))
            .Call(() =>
            {
                Growth.Text = "";
                growth.Box!.Anchored = place;
                SoundManager.instance?.RewardLands();
                Seconds.Owner.PunchScale(0.35f, 0.5).RealTime();
                Tween.Value(before, seconds, 0.4, value => Seconds.Text = $"+{value:0}", Seconds).RealTime();
            }).RealTime();
    }
}
