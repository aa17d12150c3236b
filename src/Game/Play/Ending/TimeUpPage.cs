using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>
/// The page that opens when the time is up. It shows passengers who wait beside a stopped clock, and offers more seconds.
/// </summary>
static class TimeUpPage
{
    const float Width = 790, Height = 300;

    /// <summary>With this many waiting passengers or fewer, the level was nearly won.</summary>
    const int Few = 6;

    /// <param name="before">Seconds that were on offer before this loss. If there are more now, the page shows the number growing.</param>
    /// <param name="now">Seconds that "Keep playing" adds now.</param>
    /// <param name="withRocket">Whether the player gets a rocket together with the seconds.</param>
    public static void Open(UIManager level, int before, int now, bool withRocket)
    {
        var page = Ui.Page("Time's up!", level.PageTone, level.PageTone);
        // Makes the page ignore clicks beside it. Such a click could be meant for a seat or a booster, and closing the page means giving up
        // the level.
        page.IsQuestion = true;
        // The page has much to show, so its elements are closer together than usual.
        page.Body.Get<Layout>()!.Spacing = new(26);

        var street = AddStreet(page.Body);
        var offer = Ui.Row(street, 10).At(206, 0);
        var seconds = Ui.Label(offer, $"+{before}", style: TextStyles.Prize(112));
        Ui.Label(offer, "sec", style: TextStyles.Prize(52));
        offer.PopUp(0.25, 0.35);
        if (withRocket)
            Ui.Icon(street, Icon.Rocket, 130).At(320, 96).Owner.PopUp(0.5, 0.35);
        if (now > before)
            Grow(seconds, before, now);

        var words = Ui.Column(page.Body, 10);
        // Tells the player how many passengers are still waiting. The page covers them, but their number shows how much more time is worth.
        var waiting = CustomerControl.instance?.WaitingCount ?? 0;
        if (waiting > 0)
        {
            var only = waiting <= Few ? "Only " : "";
            var people = waiting == 1 ? "passenger" : "passengers";
            Ui.Label(words, $"{only}<color={TextStyles.Strong}>{waiting}</color> {people} left!", 52);
        }
        var rocket = withRocket ? $" and a <color={TextStyles.Strong}>Super Rocket</color>" : "";
        Ui.Label(words, $"Add <color={TextStyles.Strong}>{now}</color> seconds{rocket} to keep playing!", 44, maxWidth: 770);

        level.KeepPlayingButton(page.Body);
        level.KeepPlayingButtonAD(page.Body);
        level.AddOffers(page);
        page.CloseButton!.Tapped += level.ExitButton;
        page.CloseButton.NeedsDeliberateTap = true;
        page.Open();
    }

    /// <summary>Shows how the offer grows: the additional seconds appear, and are then added to the number on the page.</summary>
    static void Grow(Label seconds, int before, int now)
    {
        var it = Ui.Label(seconds.Owner, $"+{now - before}", style: TextStyles.On(Tone.Green, 84)).At(-30, 120).Owner;
        it.LocalScale = default;
        new Sequence(it).Wait(0.9).Append(it.ScaleTo(1, 0.35).Ease(Ease.OutBack)).Wait(0.35)
            .Append(it.Box!.MoveTo(default, 0.3).Ease(Ease.InBack)).Join(it.ScaleTo(0.3f, 0.3).Ease(Ease.InQuad))
            .Call(() =>
            {
                it.Destroy();
                SoundManager.instance?.RewardLands();
                seconds.Owner.PunchScale(0.35f, 0.5).RealTime();
                Tween.Value(before, now, 0.4, value => seconds.Text = $"+{value:0}", seconds).RealTime();
            }).RealTime();
    }

    /// <summary>
    /// Shows the street with up to two waiting passengers beside a stopped clock. The season and the daylight are those of the level.
    /// </summary>
    static SceneObject AddStreet(SceneObject parent)
    {
        var season = SeasonWeather.CurrentSeason;
        var light = GroundSkinManager.LightOf(GroundSkinManager.CurrentDifficulty);
        int? city = ChampionsManager.IsStarted ? ChampionsManager.City : null;
        var picture = Ui.Picture(parent, StoppedClock.Street(Width, Height, Town.PavementColor(season), city));
        picture.Tint = light;
        var street = picture.Owner;
        var waiting = CustomerControl.instance?.Waiting.Take(2) ?? [];
        foreach (var (i, one) in waiting.Index())
            Ui.Element(street, "Passenger", 0, 0).At(i == 0 ? -322 : -64, -Height / 2 + 62)
                .Add<WaitingPassenger>(p =>
                {
                    p.Number = i;
                    p.Person = one.Look.Person;
                    p.Clothes = SeatLook.ToneOf(one.colorNumber);
                    p.Outfit = one.Outfit;
                    p.IsWorried = true;
                });
        // The clock is small enough not to cover the passengers' worried faces.
        var clock = Ui.Picture(street, StoppedClock.Clock).At(-193, -12).Owner;
        clock.LocalScale = new(0.54f);
        clock.ShakeTurn(14, 0.9, 9).Delay(0.35).RealTime();
        return street;
    }
}
