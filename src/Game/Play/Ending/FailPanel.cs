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

    SceneObject clock = null!, offer = null!, rocket = null!;
    Label seconds = null!, growth = null!, text = null!;

    public Page Panel { get; private set; } = null!;
    public PriceButton KeepPlaying { get; private set; } = null!;

    public static FailPanel Build(SceneObject canvas, Tone ribbon) => canvas.Add<FailPanel>(it => it.Build(ribbon));

    /// <param name="before">The seconds of the last offer, from which they grow.</param>
    /// <param name="now">What a continue adds now.</param>
    /// <param name="price">In coins.</param>
    /// <param name="withRocket">A rocket comes with it.</param>
    public void Open(int before, int now, int price, bool withRocket)
    {
        const string yellow = "<color=#E07A00>";
        text.Text = withRocket
            ? $"Add {yellow}{now}</color> seconds and a {yellow}Super Rocket</color> to keep playing!"
            : $"Add {yellow}{now}</color> seconds to keep playing!";
        rocket.On = withRocket;
        KeepPlaying.Price = price;
        seconds.Text = $"+{before}";
        growth.Text = "";
        Panel.Open();

        clock.ShakeTurn(14, 0.9, 9).Delay(0.35).RealTime();
        offer.PopUp(0.25, 0.35);
        KeepPlaying.Owner.PopUp(ButtonWait, 0.35);
        if (now > before)
            Grow(before, now);
    }

    /// <summary>The new seconds come flying and melt into the old ones.</summary>
    void Grow(int before, int now)
    {
        var (it, place) = (growth.Owner, growth.Owner.Box!.Anchored);
        growth.Text = $"+{now - before}";
        it.LocalScale = default;
        new Sequence(it).Wait(0.9).Append(it.ScaleTo(1, 0.35).Ease(Ease.OutBack)).Wait(0.35)
            .Append(it.Box!.MoveTo(default, 0.3).Ease(Ease.InBack)).Join(it.ScaleTo(0.3f, 0.3).Ease(Ease.InQuad))
            .Call(() =>
            {
                growth.Text = "";
                it.Box!.Anchored = place;
                SoundManager.instance?.RewardLands();
                seconds.Owner.PunchScale(0.35f, 0.5).RealTime();
                Tween.Value(before, now, 0.4, value => seconds.Text = $"+{value:0}", seconds).RealTime();
            }).RealTime();
    }

    void Build(Tone ribbon)
    {
        Panel = Ui.Panel(Owner, "Time's up!", ribbon, closes: false);
        var scene = Ui.Picture(Panel.Body, StoppedClock.Street(Width, Height)).Owner;
        foreach (var (i, x) in new[] { -190, 190, -298, 298 }.Index())
            Ui.Element(scene, "Passenger", 0, 0).At(x, -Height / 2 + (i < 2 ? 96 : 74))
                .Add<WaitingPassenger>(p => (p.Number, p.Clothes) = (i + 2, Tone.Passengers[(i * 2 + 1) % 7]));
        clock = Ui.Picture(scene, StoppedClock.Clock).At(0, 10).Owner;

        offer = Ui.Row(Panel.Body, 20);
        seconds = Ui.Label(offer, "+20", style: Letters.On(Tone.Orange, 150));
        Ui.Label(offer, "sec", style: Letters.On(Tone.Orange, 72));
        growth = Ui.Label(seconds.Owner, "", style: Letters.On(Tone.Green, 84)).In(240, 100).At(340, 84);
        text = Ui.Label(Panel.Body, "", 44, widest: 770);
        rocket = Ui.Icon(offer, Icon.Rocket, 130).Owner;
        KeepPlaying = PriceButton.Build(Panel.Body, "Keep playing", () => UIManager.instance!.KeepPlayingButton());
        Ui.Button(Panel.Body, Icon.Close, Tone.Red, () => UIManager.instance!.ExitButton(), 116).At(10, 60, 1, 1).Owner.Name = "Close";
    }
}
