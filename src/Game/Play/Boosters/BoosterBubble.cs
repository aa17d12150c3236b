using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>
/// A bubble that offers a booster for watching a rewarded ad. It floats over the level if the player has tried several times without a win.
/// It appears some time after the first move, if an ad is ready, and bursts after a while. Seats behind it can still be dragged.
/// </summary>
public sealed class BoosterBubble : Component
{
    const float Size = 230, ReachX = 330, ReachY = 420;

    SceneObject? bubble;
    int slot;
    double timeLeft;
    bool isTapped;

    public static void Build(SceneObject display)
    {
        if (BubbleOffer.TryOffer())
            Ui.Element(display, "Bubble area", 0, 0).At(0, 40).Add<BoosterBubble>();
    }

    protected override void OnStart()
    {
        StartRoutine(Come());
        if (VeskoPurchasing.Instance is { } shop)
            shop.OnPurchaseEvent += Dismiss;
    }

    protected override void OnDestroy()
    {
        if (VeskoPurchasing.Instance is { } shop)
            shop.OnPurchaseEvent -= Dismiss;
    }

    protected override void OnFrame()
    {
        // The bubble's time doesn't run while its ad is shown. Otherwise the bubble could burst before the player gets the booster.
        if (bubble == null || isTapped || Manager.instance is not { gamePaused: false } level)
            return;
        timeLeft -= World.Clock.Delta;
        var isLastVehicle = StagedLevelControl.instance is not { gameIdList.Count: > 0 };
        var isLevelOver = isLastVehicle && (level.gameEnd || level.readyEnding);
        if (timeLeft <= 0 || isLevelOver)
            BurstUnused();
    }

    void Dismiss(string product, string source) => Dismiss();

    /// <summary>
    /// Removes the bubble after a purchase, as the player no longer needs its help. If its ad is being shown, the bubble stays until the ad
    /// is over, so that the player can still earn the booster.
    /// </summary>
    public void Dismiss()
    {
        StopRoutines();
        timeLeft = 0;
        if (bubble != null && !isTapped)
            BurstUnused();
    }

    IEnumerator<Wait> Come()
    {
        var settings = RewardedBoosterSettings.Get();
        yield return Wait.Until(() => UIManager.instance is { oyunBasladi: true });
        yield return Wait.Seconds(settings.animationStartTime);
        yield return Wait.Until(() => !World.Input.IsPointerHeld);
        if (AdManager.instance?.RwReady() != true || BubbleOffer.Choose() is not { } chosen)
            yield break;
        slot = chosen;
        timeLeft = settings.animationLifeTime;
        Appear();
    }

    void Appear()
    {
        var info = BoosterInfo.Of(slot);
        bubble = Ui.Element(Owner, "Bubble", Size, Size);
        Ui.Picture(bubble, WidgetPictures.Halo(Size / 2 + 20, Tone.Blue.Light)).At(0, 0);
        Ui.Token(bubble, info.Icon, info.Tone, 130).At(0, 0);
        FilmOffer.AddIcon(bubble, 78).At(62, -62);
        bubble.PopUp();
        // A tap in the bubble's first moment is meant for a seat behind the bubble. So the bubble ignores it.
        After(Page.TouchDelay, AcceptTaps);
        Float();
        EventManager.instance?.BoosterOfferAppeared(slot);
    }

    /// <summary>
    /// Lets the player tap the bubble, except while they have to choose a seat for a booster. Then a tap is meant for a seat behind it.
    /// </summary>
    void AcceptTaps() => bubble?
        .Add<Button>(button =>
        {
            button.Tapped = Watch;
            button.NeedsDeliberateTap = true;
            button.LetsThrough = true;
        })
        .EnableWhile(() => Manager.instance is { ArmedBooster: < 0 });

    void Float()
    {
        if (bubble == null)
            return;
        var x = (World.Random.NextSingle() - 0.5f) * 2 * ReachX;
        var y = (World.Random.NextSingle() - 0.5f) * 2 * ReachY;
        bubble.Box!.MoveTo(new(x, y), 2.6).Ease(Ease.InOutSine).OnEnd(Float);
    }

    void Watch()
    {
        if (isTapped)
            return;
        isTapped = true;
        EventManager.instance?.BoosterOfferClicked(slot);
        var info = BoosterInfo.Of(slot);
        AdManager.instance!.Event(OnAdEnded, "RewardedBooster", LevelManager.CurrentLevel, RewardedAdCategory.Booster,
            RewardedAdSource.NormalLevel, new(info.Icon, info.Name, info.Tone));
    }

    void OnAdEnded(bool isSuccessful)
    {
        isTapped = false;
        if (!isSuccessful || bubble == null)
            return;
        BubbleOffer.CountWatchedAd();
        BoosterButtonControl.instance!.OpenRewardedBoosterIcon(slot);
        Pop();
        Claim();
    }

    void Claim()
    {
        var info = BoosterInfo.Of(slot);
        EventManager.instance?.BoosterClaimPopupShown(slot);
        var page = Ui.Page("For you!", info.Tone, canClose: false).PauseLevel(PauseReason.Offer).AddRays(Tone.Yellow.Light);
        Ui.Token(page.Body, info.Icon, info.Tone, 260);
        Ui.Label(page.Body, $"{info.Effect}. It's free in this level!", maxWidth: 700);
        Ui.Button(page.Body, "Claim", Tone.Green, () =>
        {
            page.Close();
            EventManager.instance?.ClaimClicked(slot);
        }, 560, 168);
        page.Open();
    }

    void BurstUnused()
    {
        Pop();
        EventManager.instance?.BoosterOfferGone(slot);
    }

    void Pop()
    {
        Art.Burst.ThrowStars(Owner, bubble!.Position);
        bubble.Destroy();
        bubble = null;
    }
}
