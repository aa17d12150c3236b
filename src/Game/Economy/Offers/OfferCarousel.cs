using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>
/// Shows a few offers, one at a time. The next one comes after some seconds unless the pointer is on the carousel, and the player can swipe
/// between them. After a purchase, the offers are chosen again.
/// </summary>
public sealed class OfferCarousel : Component
{
    const float Width = 896, Height = 536;

    /// <summary>The width inside a page's frame. Offers come out from under one side of the frame and disappear under the other.</summary>
    const float InnerWidth = 906;

    /// <summary>The speed of a swipe, in units a second, above which the offer changes even if the swipe was short.</summary>
    const float FlickSpeed = 250;

    const double StaySeconds = 4, TurnSeconds = 0.3, GoldOfferSeconds = 60;

    readonly List<Bar> dots = [];
    ScrollView view = null!;
    SceneObject row = null!;
    Group touch = null!;
    float? price;
    float offerWidth;
    string source = "";
    int shownIndex;
    double shownSeconds, goldEnd, touchLockedUntil;
    bool isGoldOver, wasHeld;

    /// <summary>Adds a carousel of offers to a page, if there are any offers for the player.</summary>
    /// <param name="price">The price in coins for continuing the lost level. Null if the player needs lives instead.</param>
    /// <param name="source">The name of the page in reports.</param>
    /// <param name="bought">Called with the id of each product that is bought while the page is open.</param>
    public static void Add(Page page, float? price, string source, float scale, Action<string> bought)
    {
        if (EndGameOffers.Choose(price).Count == 0)
            return;
        var place = OfferCard.Scaled(page.Body, scale, parent => Build(parent, price, source, InnerWidth / scale));
        place.Box!.Size = new Vector2(Width, Height) * scale;
        page.OnPurchase(product =>
        {
            page.Body.GetAllBelow<OfferCarousel>().FirstOrDefault()?.Fill();
            bought(product);
        });
    }

    static SceneObject Build(SceneObject parent, float? price, string source, float width)
    {
        var it = Ui.Element(parent, "Offers", width, Height);
        it.Add<Mask>();
        var row = Ui.Row(it, 0);
        var view = it.Add<ScrollView>(view =>
        {
            view.Content = row.Box!;
            view.Horizontal = true;
            view.Vertical = false;
        });
        var carousel = it.Add<OfferCarousel>(offers =>
        {
            offers.view = view;
            offers.row = row;
            offers.touch = row.Add<Group>();
            offers.price = price;
            offers.source = source;
            offers.offerWidth = width;
        });
        carousel.Fill();
        return it;
    }

    /// <summary>Shows the current offers, beginning with the first. If there are none left, removes the carousel.</summary>
    void Fill()
    {
        foreach (var old in row.Children.Concat(dots.Select(dot => dot.Owner)).ToList())
            old.Destroy();
        dots.Clear();
        var chosen = EndGameOffers.Choose(isGoldOver ? 0 : price);
        if (chosen.Count == 0)
        {
            Owner.Parent!.Destroy();
            return;
        }
        foreach (var number in chosen)
        {
            var place = Ui.Element(row, "Offer", offerWidth, Height);
            if (number == EndGameOffers.GoldNumber)
                CountDown(EndGameCards.AddGold(place, source));
            else
                EndGameCards.Add(place, number, source);
        }
        if (chosen.Count > 1)
            AddDots(chosen.Count);
        (shownIndex, shownSeconds) = (0, 0);
        view.Stop();
        view.ScrollOffset = default;
        LeaveTimeToRead();
    }

    void AddDots(int count)
    {
        const float width = 74;
        for (var i = 0; i < count; i++)
            dots.Add(Ui.Bar(Owner, width - 14, 0, Tone.Yellow, 18).At((i - (count - 1) / 2f) * width, 18, 0.5f, 0));
    }

    /// <summary>
    /// Ignores touches for a moment, because another offer takes the place of the one before. Otherwise the player could buy the wrong one
    /// by accident.
    /// </summary>
    void LeaveTimeToRead(double after = 0)
    {
        touch.IsInteractable = false;
        touchLockedUntil = World.Clock.RealTime + after + Page.TouchDelay;
    }

    void CountDown(Bar time)
    {
        var now = World.Clock.RealTime;
        if (goldEnd == 0)
            goldEnd = now + GoldOfferSeconds;
        time.Value = (float)((goldEnd - now) / GoldOfferSeconds);
        time.GoTo(0, goldEnd - now).Ease(Ease.Linear).OnEnd(() =>
        {
            isGoldOver = true;
            Fill();
        });
    }

    protected override void OnFrame()
    {
        touch.IsInteractable = World.Clock.RealTime >= touchLockedUntil;
        if (World.Input.IsPointerHeld)
        {
            wasHeld = true;
            return;
        }
        // If the offers move although the player isn't dragging them, the mouse wheel was turned.
        if (wasHeld || view.IsMoving)
        {
            var target = wasHeld ? SwipeTarget : WheelTarget;
            GoTo(Math.Clamp(target, 0, row.Children.Count - 1));
        }
        wasHeld = false;
        if (dots.Count == 0 || Owner.Box!.Contains(World.Input.Pointer))
            return;
        shownSeconds += World.Clock.RealDelta;
        dots[shownIndex].Value = (float)(shownSeconds / StaySeconds);
        if (shownSeconds >= StaySeconds)
            GoTo((shownIndex + 1) % dots.Count);
    }

    /// <summary>The index of the offer that the player has swiped to.</summary>
    int SwipeTarget => Math.Abs(view.Velocity.X) > FlickSpeed
        ? shownIndex - Math.Sign(view.Velocity.X) : (int)MathF.Round(view.ScrollOffset.X / offerWidth);

    /// <summary>The index of the offer beside the current one, in the direction in which the player has turned the wheel.</summary>
    int WheelTarget => shownIndex + Math.Sign(view.ScrollOffset.X - shownIndex * offerWidth);

    void GoTo(int next)
    {
        if (next != shownIndex)
        {
            dots[shownIndex].Value = 0;
            LeaveTimeToRead(after: TurnSeconds);
            shownIndex = next;
            shownSeconds = 0;
        }
        view.Stop();
        Tween.Value(view.ScrollOffset.X, next * offerWidth, TurnSeconds, x => view.ScrollOffset = new(x, 0), view)
            .Ease(Ease.OutQuad).RealTime();
    }
}
