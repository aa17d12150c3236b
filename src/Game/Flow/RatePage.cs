using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>Asks how the player likes the game. Who likes it much is led to the store's page, where there is one.</summary>
static class RatePage
{
    const int Stars = 5, Much = 4;

    public static void Open()
    {
        var given = 0;
        var page = Ui.Page("Do you like it?", Tone.Purple, Tone.Orange).Holding(PauseReason.Offer);
        Ui.Label(page.Body, "How many stars do you give to Coach Hop?", widest: 700);
        var row = Ui.Row(page.Body, 12);
        for (var star = 1; star <= Stars; star++)
        {
            var number = star;
            var place = Ui.Element(row, $"{star} stars", 140, 150);
            Ui.Icon(place, Icon.Star, 136).At(0, 0).Alpha = 0.3f;
            Ui.Icon(place, Icon.Star, 136).At(0, 0).While(() => given >= number);
            place.Add<Button>(button => button.Tapped = () => Give(number));
        }
        Ui.Button(page.Body, "Later", Tone.Blue, page.Close);
        page.Open();

        void Give(int stars)
        {
            if (given > 0)
                return;
            given = stars;
            VeskoEvent.Instance?.AndroidRateUs(stars - 1);
            page.After(0.5, () =>
            {
                if (stars >= Much && RemoteConfig.GetInstance().Get("store_address", "") is { Length: > 0 } address)
                    Links.Open(address);
                page.Close();
            });
        }
    }
}
