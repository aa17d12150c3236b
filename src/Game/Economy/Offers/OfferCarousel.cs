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
    const float Field = 906;

    /// <summary>The speed of a swipe, in units a second, above which the offer changes even if the swipe was short.</summary>
    const float Flick = 250;

    /// <summary>
    /// `Stay`: Seconds for which an offer is shown. `Turn`: Seconds that the change to the next offer takes. `GoldStay`: Seconds for which
    /// the pack of coins is on offer.
    /// </summary>
    const double Stay = 4, Turn = 0.3, GoldStay = 60;

    readonly List<Bar> dots = [];
    ScrollView view = null!;
    SceneObject row = null!;
    Group touch = null!;
    float? price;
    float step;
    string source = "";
    int shown;
    double stayed, goldEnd, deafUntil;
    bool isGoldOver, wasHeld;

    /// <summary>Adds a carousel of offers to a page, if there are any offers for the player.</summary>
    /// <param name="price">The price in coins for continuing the lost level. Null if the player needs lives instead.</param>
    /// <param name="source">The name of the page in reports.</param>
    /// <param name="bought">Called with the id of each product that is bought while the page is open.</param>
    public static void Add(Page page, float? price, string source, float scale, Action<string> bought)
    {
        if (EndGameOffers.Choose(price).Count == 0)
            return;
        var place = OfferCard.Scaled(page.Body, scale, place =>
        {
            var it = Ui.Element(place, "Offers", Field / scale, Height);
            it.Add<Mask>();
            var row = Ui.Row(it, 0);
            var view = it.Add<ScrollView>(view => (view.Content, view.Horizontal, view.Vertical) = (row.Box!, true, false));
            it.Add<OfferCarousel>(offers => (offers.view, offers.row, offers.touch, offers.price, offers.source, offers.step) =
                (view, row, row.Add<Group>(), price, source, Field / scale)).Fill();
            return it;
        });
        place.Box!.Size = new Vector2(Width, Height) * scale;
        page.OnPurchase(product =>
        {
            page.Body.AllBelow<OfferCarousel>().FirstOrDefault()?.Fill();
            bought(product);
        });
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
            var place = Ui.Element(row, "Offer", step, Height);
            if (number == EndGameOffers.Gold)
                CountDown(EndGameCards.AddGold(place, source));
            else
                EndGameCards.Add(place, number, source);
        }
        const float width = 74;
        for (var i = 0; chosen.Count > 1 && i < chosen.Count; i++)
            dots.Add(Ui.Bar(Owner, width - 14, 0, Tone.Yellow, 18).At((i - (chosen.Count - 1) / 2f) * width, 18, 0.5f, 0));
        (shown, stayed) = (0, 0);
        view.Stop();
        view.Scrolled = default;
        LeaveTimeToRead();
    }

    /// <summary>
    /// Ignores touches for a moment, because another offer takes the place of the one before. Otherwise the player could buy the wrong one
    /// by accident.
    /// </summary>
    void LeaveTimeToRead(double after = 0) =>
        (touch.Interactable, deafUntil) = (false, World.Clock.RealTime + after + Page.Deaf);

    void CountDown(Bar time)
    {
        var now = World.Clock.RealTime;
        if (goldEnd == 0)
            goldEnd = now + GoldStay;
        time.Value = (float)((goldEnd - now) / GoldStay);
        time.GoTo(0, goldEnd - now).Ease(Ease.Linear).OnEnd(() =>
        {
            isGoldOver = true;
            Fill();
        });
    }

    protected override void OnFrame()
    {
        touch.Interactable = World.Clock.RealTime >= deafUntil;
        if (World.Input.IsHeld)
        {
            wasHeld = true;
            return;
        }
        // If the offers move although the player isn't dragging them, the mouse wheel was turned.
        if (wasHeld || view.IsMoving)
            GoTo(Math.Clamp(wasHeld ? Wanted : shown + Math.Sign(view.Scrolled.X - shown * step), 0, row.Children.Count - 1));
        wasHeld = false;
        if (dots.Count == 0 || Owner.Box!.Contains(World.Input.Pointer))
            return;
        stayed += World.Clock.RealDelta;
        dots[shown].Value = (float)(stayed / Stay);
        if (stayed >= Stay)
            GoTo((shown + 1) % dots.Count);
    }

    /// <summary>The index of the offer that the player has swiped to.</summary>
    int Wanted => Math.Abs(view.Velocity.X) > Flick ? shown - Math.Sign(view.Velocity.X) : (int)MathF.Round(view.Scrolled.X / step);

    void GoTo(int next)
    {
        if (next != shown)
        {
            dots[shown].Value = 0;
            LeaveTimeToRead(after: Turn);
        }
        (shown, stayed) = (next, next == shown ? stayed : 0);
        view.Stop();
        Tween.Value(view.Scrolled.X, next * step, Turn, x => view.Scrolled = new(x, 0), view).Ease(Ease.OutQuad).RealTime();
    }
}
