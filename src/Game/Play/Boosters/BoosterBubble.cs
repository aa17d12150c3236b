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
    const float Size = 230, Reach = 330, Height = 420;

    SceneObject? bubble;
    int slot;
    double left;
    bool isTapped;

    public static void Build(SceneObject display)
    {
        if (BubbleOffer.Offer())
            Ui.Element(display, "Bubble area", 0, 0).At(0, 40).Add<BoosterBubble>();
    }

    protected override void OnStart()
    {
        Start(Come());
        if (VeskoPurchasing.Instance is { } shop)
            shop.OnPurchaseEvent += Leave;
    }

    protected override void OnDestroy()
    {
        if (VeskoPurchasing.Instance is { } shop)
            shop.OnPurchaseEvent -= Leave;
    }

    protected override void OnFrame()
    {
        // The bubble's time doesn't run while its ad is shown. Otherwise the bubble could burst before the player gets the booster.
        if (bubble == null || isTapped || Manager.instance is not { gamePaused: false })
            return;
        left -= World.Clock.Delta;
        var isLast = StagedLevelControl.instance is not { gameIdList.Count: > 0 };
        if (left <= 0 || isLast && Manager.instance is { gameEnd: true } or { readyEnding: true })
            Burst();
    }

    void Leave(string product, string source) => Leave();

    /// <summary>
    /// Removes the bubble after a purchase, as the player no longer needs its help. If its ad is being shown, the bubble stays until the ad
    /// is over, so that the player can still earn the booster.
    /// </summary>
    public void Leave()
    {
        StopRoutines();
        left = 0;
        if (bubble != null && !isTapped)
            Burst();
    }

    IEnumerator<Wait> Come()
    {
        var settings = RewardedBoosterSettings.Get();
        yield return Wait.Until(() => UIManager.instance is { oyunBasladi: true });
        yield return Wait.Seconds(settings.animationStartTime);
        yield return Wait.Until(() => !World.Input.IsHeld);
        if (AdManager.instance?.RwReady() != true || BubbleOffer.Choose() is not { } chosen)
            yield break;
        (slot, left) = (chosen, settings.animationLifeTime);
        Appear();
    }

    void Appear()
    {
        var info = BoosterInfo.Of(slot);
        bubble = Ui.Element(Owner, "Bubble", Size, Size);
        Ui.Picture(bubble, WidgetPictures.Halo(Size / 2 + 20, Tone.Blue.Light)).At(0, 0);
        Ui.Token(bubble, info.Icon, info.Tone, 130).At(0, 0);
        FilmOffer.Sign(bubble, 78).At(62, -62);
        bubble.PopUp();
        // A tap in the bubble's first moment, or while the player has to choose a seat for a booster, is meant for a seat behind the
        // bubble. So the bubble ignores it.
        After(Page.Deaf, () => bubble?
            .Add<Button>(button => (button.Tapped, button.NeedsDeliberateTap, button.LetsThrough) = (Watch, true, true))
            .UsableWhile(() => Manager.instance is { ArmedBooster: < 0 }));
        Float();
        EventManager.instance?.BoosterOfferAppeared(slot);
    }

    void Float()
    {
        if (bubble == null)
            return;
        var (x, y) = ((World.Random.NextSingle() - 0.5f) * 2 * Reach, (World.Random.NextSingle() - 0.5f) * 2 * Height);
        bubble.Box!.MoveTo(new(x, y), 2.6).Ease(Ease.InOutSine).OnEnd(Float);
    }

    void Watch()
    {
        if (isTapped)
            return;
        isTapped = true;
        EventManager.instance?.BoosterOfferClicked(slot);
        var info = BoosterInfo.Of(slot);
        AdManager.instance!.Event(Watched, "RewardedBooster", LevelManager.CurrentLevel, RewardedAdCategory.Booster,
            RewardedAdSource.NormalLevel, new(info.Icon, info.Name, info.Tone));
    }

    void Watched(bool isSuccessful)
    {
        isTapped = false;
        if (!isSuccessful || bubble == null)
            return;
        BubbleOffer.Watched();
        BoosterButtonControl.instance!.OpenRewardedBoosterIcon(slot);
        Pop();
        Claim();
    }

    void Claim()
    {
        var info = BoosterInfo.Of(slot);
        EventManager.instance?.BoosterClaimPopupShown(slot);
        var page = Ui.Page("For you!", info.Tone, closes: false).Holding(PauseReason.Offer).Shine(Tone.Yellow.Light);
        Ui.Token(page.Body, info.Icon, info.Tone, 260);
        Ui.Label(page.Body, $"{info.Effect}. It's free in this level!", widest: 700);
        Ui.Button(page.Body, "Claim", Tone.Green, () =>
        {
            page.Close();
            EventManager.instance?.ClaimClicked(slot);
        }, 560, 168);
        page.Open();
    }

    void Burst()
    {
        Pop();
        EventManager.instance?.BoosterOfferGone(slot);
    }

    void Pop()
    {
        Art.Burst.Play(Owner, bubble!.Position);
        bubble.Destroy();
        bubble = null;
    }
}
