using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>The button of everything that a film pays for. One sign marks them all.</summary>
/// <remarks>
/// From the tap to the pay: the button asks <see cref="AdManager.Event"/>, which stops the level and lets
/// <see cref="TMBAdvertisementManager"/> show an ad. That takes the dearest one that <see cref="AdUnits"/> holds to the network's
/// <see cref="IAdService"/>. The network's news come back the same way, and AdManager tells the button once whether the film was watched
/// to its end: only then it pays.
/// </remarks>
public sealed class FilmOffer : Component
{
    /// <summary>It pays only once.</summary>
    bool hasPaid;

    /// <summary>The same sign for what is no button of its own.</summary>
    public static SceneObject Sign(SceneObject parent, float size)
    {
        var it = Ui.Element(parent, "Film", size, size);
        it.Add<Plate>(plate => plate.Make = (width, height) => WidgetPictures.Badge(width, height, Tone.Blue));
        Ui.Icon(it, Icon.Video, size * 0.66f).At(0, 2);
        return it;
    }

    /// <summary>
    /// Makes the button if a film is ready. It never appears later, when a finger may be aiming at something else, and it keeps its place
    /// while the next film is fetched.
    /// </summary>
    /// <param name="place">The name of this place in the reports.</param>
    /// <param name="pays">What the film says that it pays.</param>
    /// <param name="paid">Gives what was earned, and counts the use in the same frame.</param>
    /// <param name="tapped">Told before the film begins.</param>
    /// <param name="missed">Told when it wasn't watched to its end, or never came.</param>
    public static Button? Button(SceneObject parent, string text, string place, Func<AdPrize> pays, Action paid, Action? tapped = null,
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
                offer.hasPaid = isWatched;
                (isWatched ? paid : missed)?.Invoke();
            }, place, EventState.SeenLevel, category, source, pays());
        }
    }

    protected override void OnFrame() => Get<Button>()!.Interactable = !hasPaid && AdManager.instance!.RwReady();
}
