using System.Numerics;
using System.Threading;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;
using CoachHop.Game.Tools;
using CoachHop.Services;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.PublisherSdk;

/// <summary>Checks offers that the publisher designs outside the game, with the samples of the debug panel.</summary>
public sealed class OfferTests : IDisposable
{
    const string Trip = "Road trip", Break = "Coffee break", Night = "Night line";

    static readonly string[] samples = [Trip, Break, Night];

    readonly MenuWorld game = new();
    readonly Storage storage = new();

    public OfferTests()
    {
        RemoteValues.EnableDebugPanel();
        TestServices.Connect(game.Test, storage);
        game.OpenMenu();
        game.WaitForTouch();
        game.Test.Run(1);
    }

    public void Dispose()
    {
        game.Dispose();
        storage.Dispose();
    }

    bool IsShown => game.Test.Shows("UIContainer");
    static string Last => EventSink.Current.RecentEvents.Last(sent => sent.Name.Contains("offer")).Name;

    /// <summary>
    /// Requests a sample offer in the debug panel, and waits for an event. Other threads load the offer's pictures, which takes real time.
    /// </summary>
    /// <param name="trouble">The index of a problem in the debug panel's list; 0 for none.</param>
    /// <param name="ends">The event to wait for, or "nothing" to run for 20 seconds instead.</param>
    void Make(string offer, int trouble = 0, string ends = "hadrix_offer_shown", double andWait = 1)
    {
        game.Stored.SetInt("debug_offer", Array.IndexOf(samples, offer));
        game.Stored.SetInt("debug_offer_trouble", trouble);
        SpecialBuild.instance!.Open();
        game.Test.Run(1);
        while (!game.Test.Shows("Make the offer"))
            game.Test.Tap("Next");
        var before = EventSink.Current.RecentEvents.Count(sent => sent.Name == ends);
        game.Test.Tap("Make the offer");
        if (ends == "nothing")
        {
            game.Test.Run(20);
            return;
        }
        game.Test.WaitUntil(() => EventSink.Current.RecentEvents.Count(sent => sent.Name == ends) > before, offer);
        game.Test.Run(andWait);
    }

    [Fact]
    public void An_offer_keeps_its_layout_in_windows_of_different_shapes()
    {
        Make(Trip);
        Check(Trip, 540, 960, 0.5f, 0.5f);
        Check(Trip, 400, 960, 400 / 1080f, 400 / 1080f);
        Check(Trip, 800, 800, 800 / 1080f, 800 / 1920f);
        Check(Trip, 1280, 720, 1280 / 1080f, 720 / 1920f);
        game.Test.Tap("close");
        game.Test.Run(1);
        Make(Night);
        Check(Night, 540, 960, 0.5f, 0.5f);
        // This window has 200 pixels from its middle to its side. The offer needs 500 units there, up to its close button: 200 / 500 = 0.4.
        Check(Night, 400, 960, 0.4f, 0.4f);
        Check(Night, 1280, 720, 720 / 1920f, 720 / 1920f);
    }

    void Check(string offer, int width, int height, float across, float down)
    {
        game.Test.World.View.Resize(width, height);
        game.Test.Run(0.1);
        var layout = JObject.Parse(game.Test.World.Content.ReadText("services/Offers")!)["offers"]!.First(one => (string?)one["offer_name"] == offer)["template"]!;
        var design = new Vector2((float)layout["container"]!["width"]!, (float)layout["container"]!["height"]!);
        foreach (var part in layout["components"]!)
        {
            float Number(string name) => (float)part[name]!;
            var middle = new Vector2(Number("x") + Number("width") / 2, Number("y") + Number("height") / 2);
            var half = new Vector2(Number("width"), Number("height")) / 2;
            var it = game.Test.Find((string)part["name"]!);
            var turned = part["rotation"] != null;
            foreach (var corner in (Vector2[])[default, turned ? default : half, turned ? default : -half])
            {
                var wanted = new Vector2(width, height) / 2 + (middle + corner - design / 2) * new Vector2(across, down);
                var found = game.Test.World.View.ToPixel(it.ToWorld(new(corner.X, -corner.Y, 0)).AsVector2());
                Assert.True(Vector2.Distance(wanted, found) < 0.6f, $"{it.Name}: {found} and not {wanted}");
            }
            Assert.True(it.Get<Button>() != null || it.Box!.Size == 2 * half);
        }
    }

    /// <summary>
    /// The button stays hidden until the player has stopped tapping. The price is a separate text in front of the button, and must stay
    /// hidden as long.
    /// </summary>
    [Fact]
    public void A_price_appears_together_with_its_button()
    {
        Make(Trip, andWait: 0.1);
        Assert.Equal((0, 0), (SizeOf("buy"), SizeOf("price@price")));
        game.Test.Run(1);
        Assert.True(SizeOf("buy") > 0 && SizeOf("buy") == SizeOf("price@price"));

        float SizeOf(string name) => game.Test.Find(name).WorldScale.X;
    }

    [Fact]
    public void An_offer_is_shown_completely_or_not_at_all()
    {
        foreach (var trouble in (int[])[1, 2, 3])
        {
            Make(Trip, trouble, "offerui_not_shown");
            Assert.False(IsShown);
            Assert.Null(Ui.TopPage);
        }
        Make(Trip, 4, "nothing");
        Assert.Null(Ui.TopPage);
        // A damaged picture prevents the offer once. It's deleted then, so the next attempt downloads it again.
        game.Test.World.Files.Write("OfferAssets/" + Utils.GetFileNameFromUrl(HadrixThirdPartyIds.Current.LiveOpsAddress + "/pictures/trip.png"), [1, 2, 3]);
        Make(Trip, ends: "offerui_not_shown");
        Make(Trip);
        game.Test.Tap("close");
        game.Test.Run(1);

        // A second offer that arrives while the first one is open isn't shown, and the button still buys the first one.
        Make(Break, 5);
        game.Test.Run(1);
        game.Test.Tap("buy");
        game.Test.Run(1);
        Assert.Equal((100, 2), (IAPController.Instance!.Money, game.Stored.GetInt("Booster_Free_1")));
        Assert.False(IsShown);
    }

    [Fact]
    public void A_player_whose_purchase_fails_can_try_again_in_the_same_offer()
    {
        IAPController.Instance!.AddMoney(-500, animActive: false);
        Make(Break);
        foreach (var _ in (string[])["once", "twice"])
        {
            game.Test.Tap("buy");
            game.Test.Run(1);
            Assert.Equal("hadrix_offer_canceled", Last);
            Assert.NotEqual("Offer", Ui.TopPage!.Owner.Name);
            Ui.TopPage.Close();
            game.Test.Run(1);
        }
        game.Test.Tap("close");
        game.Test.Run(1);
        Assert.Equal((false, "hadrix_offer_closed"), (IsShown, Last));

        Make(Trip);
        game.Test.Tap("buy");
        game.Test.Run(1);
        game.Test.Tap("Close");
        game.Test.Run(2);
        Assert.Equal((true, "hadrix_offer_canceled"), (IsShown, Last));
    }

    /// <summary>
    /// A designer may leave out the close button. Then the purchase button is the only one, but keys still must not press it.
    /// </summary>
    [Fact]
    public void The_escape_and_enter_keys_do_not_buy_an_offer()
    {
        Make(Break);
        game.Test.Find("close").Destroy();
        Ui.TopPage!.CloseButton = null;
        foreach (var key in (Key[])[Key.Escape, Key.Enter])
            game.Test.Hit(key);
        game.Test.Run(1);
        Assert.Equal((1000, true), (IAPController.Instance!.Money, IsShown));
    }

    [Fact]
    public void An_offer_that_costs_two_rewarded_ads_is_given_after_the_second_one()
    {
        var coins = IAPController.Instance!.Money;
        Make(Night);
        game.Test.Tap("watch");
        game.Test.RunUntil(() => game.Test.World.Find<AdFilm>() != null, 15, "The first film");
        game.Test.Run(5.5);
        Assert.Equal((true, coins), (IsShown, IAPController.Instance.Money));
        game.Test.RunUntil(() => !IsShown, 30, "The end of the second film");
        Assert.Equal(coins + 300, IAPController.Instance.Money);
        Assert.Contains(EventSink.Current.RecentEvents, sent => sent.Name == "hadrix_offer_purchased");
    }

    [Fact]
    public void The_request_for_an_offer_describes_the_player()
    {
        Hadrix.LevelStarted(12, "7", Params.New());
        Hadrix.LevelCompleted(12, "7", Params.New());
        Hadrix.LevelStarted(13, "8", Params.New());
        Hadrix.LevelFailed(13, "8", Params.New());
        var product = Product.Find("tramloop_5kgold")!;
        VeskoPurchasing.Instance!.Deliver(product, "1", "Test", () => { });
        Make(Break);
        game.Test.Tap("close");
        game.Test.Run(1);

        var handler = new Listening(game.Test.World.Web.Handler!);
        game.Test.World.Web.Handler = handler;
        Make(Trip);
        var sent = JObject.Parse((string)JObject.Parse(handler.Bodies["/api/v2/offers"])["data"]!);
        var time = (long)sent["offers"]![0]!["timestamp"]!;
        JObject expected = JObject.Parse($$"""
            {
              "level": { "current": 13, "last_played": 13, "state": "FAILED", "status": "WF", "current_id": "8", "last_id": "8" },
              "total_stats": { "iap_count": 1, "iap_ltv": {{product.price}}, "level_start_count": 2, "level_complete_count": 1, "session_count": 1 },
              "session_stats": { "level_start_count": 2, "level_complete_count": 1, "fail_count": 1, "recurring_fail_count": 1 },
              "currency_amount": { "coin": 6000, "health": 5 },
              "trigger_point": "Road trip",
              "offer_counts": [ { "key": "Coffee break", "count": 1 } ],
              "purchased_offers": []
            }
            """);
        foreach (var (name, value) in expected)
            foreach (var field in value is JObject fields ? fields.Properties() : [new JProperty(name, value)])
                Assert.Equal(field.Value.ToString(), (value is JObject ? sent[name]![field.Name] : sent[name])!.ToString());
        Assert.Equal(("Coffee break", JTokenType.Null), ((string?)sent["offers"]![0]!["offer_name"], sent["session_stats"]!["list_of_offers"]![0]!["template"]!.Type));
        // While other threads load the pictures, the game's clock goes on: on a busy computer, by minutes.
        Assert.InRange((long)sent["first_offer_timestamps"]![0]!["timestamp"]! - time, 0, 3_600_000);
        Assert.InRange((long)sent["session_stats"]!["playtime"]!, 1000, (long)sent["total_stats"]!["playtime"]!);
    }

    /// <summary>Keeps the body of the last request to each path, and passes all requests on.</summary>
    sealed class Listening(HttpMessageHandler inner) : DelegatingHandler(inner)
    {
        public readonly Dictionary<string, string> Bodies = [];

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            Bodies[request.RequestUri!.AbsolutePath] = request.Content == null ? "" : await request.Content.ReadAsStringAsync(cancellation);
            return await base.SendAsync(request, cancellation);
        }
    }
}
