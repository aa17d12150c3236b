/*
 * Builds the page that asks for a rating, and handles the answer. The number of stars given is a
 * local variable of Open, shared by the star pictures, which light up by it, and by Give, which
 * sets it once. Give then reports the rating, may open the store and closes the page.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>
/// Asks the player to rate the game with one to five stars. A player who gives at least four is led to the game's page in the store, if
/// there is one.
/// </summary>
static class RatePage
{
    const int Stars = 5, GoodRating = 4;

    public static void Open()
    {
        var given = 0;
        var page = Ui.Page("Enjoying the ride?", Tone.Purple, Tone.Orange).PauseLevel(PauseReason.Offer);
        page.IsQuestion = true;
        Cheer(page.PictureArea);
        Ui.Label(page.Body, "How many stars would you give Coach Hop?", maxWidth: 700);
        var row = Ui.Row(page.Body, 12);
        for (var star = 1; star <= Stars; star++)
        {
            // Each star needs its own copy. The loop variable is shared, so all stars would
            // otherwise read its final value, 6.
            var number = star;
            var place = Ui.Element(row, $"{star} stars", 140, 150);
            Ui.Icon(place, Icon.Star, 136).At(0, 0).Alpha = 0.3f;
            // Lies over the faint star. After a tap on the third star, the first three are lit.
            Ui.Icon(place, Icon.Star, 136).At(0, 0).ShowWhile(() => given >= number);
            place.Add<Button>(button =>
            {
                button.Tapped = () => Give(number);
                button.NeedsDeliberateTap = true;
            });
        }
        Ui.Button(page.Body, "Later", Tone.Blue, page.Close);
        page.Open();

        void Give(int stars)
        {
            // The page stays open for half a second after a tap. Further taps in that time must
            // not report a second rating.
            if (given > 0)
                return;
            given = stars;
            // The event counts from 0, so five stars are sent as 4.
            VeskoEvent.Instance?.AndroidRateUs(stars - 1);
            page.After(0.5, () =>
            {
                // An empty address means that there is no store page to open. The page closes in
                // either case.
                if (stars >= GoodRating && RemoteConfig.GetInstance().Get("store_address", "") is { Length: > 0 } address)
                    Links.Open(address);
                page.Close();
            });
        }
    }

    /// <summary>Adds a cheering passenger, who keeps hopping.</summary>
    static void Cheer(SceneObject art)
    {
        Ui.Rays(art, 330, Tone.Yellow.Main);
        var passenger = Ui.Element(art, "Passenger", 0, 0).At(0, -96);
        passenger.LocalScale = new(2.3f);
        var look = Look.ForPassenger(LevelManager.CurrentLevel, 0);
        passenger.Add<UnscaledPicture>(it => it.Picture = People.Of(look, Tone.Green, 2, Pose.Cheer, mood: Mood.Joy));
        // One hop takes 0.56 seconds with its pause, and ends at the height where it began, so the
        // loop has no jump.
        new Sequence(passenger)
            .Append(passenger.MoveLocalYTo(-56, 0.22).Ease(Ease.OutQuad)).Append(passenger.MoveLocalYTo(-96, 0.22).Ease(Ease.InQuad))
            .Wait(0.12).Loop().RealTime();
    }
}
