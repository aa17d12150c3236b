using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>The button with which the player watches a rewarded ad. All such buttons have the same icon.</summary>
/// <remarks>
/// From the tap to the reward: the button calls <see cref="AdManager.Event"/>, which pauses the level and tells
/// <see cref="TMBAdvertisementManager"/> to show an ad. TMBAdvertisementManager takes the loaded ad with the highest minimum price from
/// <see cref="AdUnits"/>, and tells the <see cref="IAdService"/> to show it. The service's news comes back the same way. At the end,
/// AdManager tells the button once whether the player has earned the reward. If so, the button gives it.
/// </remarks>
public sealed class FilmOffer : Component
{
    bool isRewardGiven;

    /// <summary>Makes the icon that marks rewarded ads, for use without this button.</summary>
    public static SceneObject AddIcon(SceneObject parent, float size)
    {
        var it = Ui.Element(parent, "Film", size, size);
        it.Add<Plate>(plate => plate.Make = (width, height) => WidgetPictures.Badge(width, height, Tone.Blue));
        Ui.Icon(it, Icon.Video, size * 0.66f).At(0, 2);
        return it;
    }

    /// <summary>
    /// Makes the button, or returns null if no rewarded ad is ready. The button doesn't appear later instead, because it could then get a
    /// tap that was meant for something else. While the next ad is being loaded, the button stays in its place, but can't be used.
    /// </summary>
    /// <param name="place">The name that reports use for the place of this button in the game.</param>
    /// <param name="getPrize">Returns the reward as the ad shows it.</param>
    /// <param name="paid">
    /// Called when the player has earned the reward. It must give the reward and, if the number of uses is limited, count this one in the
    /// same frame, so that both are stored together.
    /// </param>
    /// <param name="tapped">Called before the ad begins.</param>
    /// <param name="missed">Called if the ad never came, or the player closed it too early.</param>
    public static Button? Button(SceneObject parent, string text, string place, Func<AdPrize> getPrize, Action paid, Action? tapped = null,
        Action? missed = null, RewardedAdCategory category = RewardedAdCategory.Other, RewardedAdSource source = RewardedAdSource.Other)
    {
        if (AdManager.instance?.RwReady() != true)
            return null;
        var button = Ui.Button(parent, text, Tone.Blue, () => { }, 640, 150, Icon.Video);
        var offer = button.Owner.Add<FilmOffer>();
        button.NeedsDeliberateTap = true;
        button.Tapped = Watch;
        return button;

        void Watch()
        {
            tapped?.Invoke();
            AdManager.instance!.Event(isWatched =>
            {
                offer.isRewardGiven = isWatched;
                (isWatched ? paid : missed)?.Invoke();
            }, place, EventState.ShownLevel, category, source, getPrize());
        }
    }

    protected override void OnFrame() => Get<Button>()!.IsInteractable = !isRewardGiven && AdManager.instance!.RwReady();
}
