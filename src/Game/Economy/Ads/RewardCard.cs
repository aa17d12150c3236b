using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// Shows the reward for watching an ad, if no page does so. A card pops up and flies to the counter for this kind of reward. The player can
/// go on with the game meanwhile. The card flies off at the next touch, or automatically after some seconds.
/// </summary>
public sealed class RewardCard : Component
{
    const double MaxSeconds = 5, FlightSeconds = 0.7;

    SceneObject? target;

    /// <param name="target">The counter to which the card flies. If null, the card shrinks where it is.</param>
    public static void Show(AdPrize prize, SceneObject? target)
    {
        var it = Ui.Element(Ui.Canvas("Reward", Layer.Flights), "Card", 360, 360).At(0, 260);
        Ui.Picture(it, WidgetPictures.Halo(230, Tone.Yellow.Light)).At(0, 0);
        if (prize.PlateTone == null)
            Ui.Icon(it, prize.Icon, 230).At(0, 20);
        else
            Ui.Token(it, prize.Icon, prize.PlateTone, 210).At(0, 20);
        Ui.Label(it, prize.Text, style: TextStyles.Prize(84)).At(0, -150);
        it.Add<RewardCard>(card => card.target = target);
        it.PopUp();
        SoundManager.instance?.RewardPops();
    }

    protected override void OnStart() => StartRoutine(Leave());

    IEnumerator<Wait> Leave()
    {
        var end = World.Clock.RealTime + MaxSeconds;
        yield return Wait.RealSeconds(0.6);
        yield return Wait.Until(() => Ui.IsSkipPressed || World.Clock.RealTime >= end);
        if (target is { IsAlive: true } place)
        {
            Owner.MoveXTo(place.Position.X, FlightSeconds).Ease(Ease.InOutSine).RealTime();
            Owner.MoveYTo(place.Position.Y, FlightSeconds).Ease(Ease.InQuad).RealTime();
        }
        Owner.ScaleTo(0.2f, FlightSeconds).Ease(Ease.InQuad).RealTime().OnEnd(() =>
        {
            SoundManager.instance?.RewardLands();
            Owner.Parent!.Destroy();
        });
    }
}
