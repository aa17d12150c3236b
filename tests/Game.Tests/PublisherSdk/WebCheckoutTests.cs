/*
 * Plays a purchase from the debug panel through the checkout to the delivery of the coins, with
 * the services running inside the process. OpenShop and Tap drive the pages, while Coins, IsPaid
 * and Events show the state of the game, the services and the analytics. Start replaces the world
 * but hands on its preferences, and the storage stays the same, so a payment can be delivered or
 * confirmed in a later run.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;
using CoachHop.Game.Tools;
using CoachHop.Services;

namespace CoachHop.Game.Tests.PublisherSdk;

/// <summary>Checks the publisher's web shop. A player with 1,000 coins opens it in the debug panel, and buys 5,000 more.</summary>
public sealed class WebCheckoutTests : IDisposable
{
    const string Goods = "Buy 5,000 coins";

    readonly Storage storage = new();
    MenuWorld game = null!;

    public WebCheckoutTests() => Start();

    public void Dispose()
    {
        game.Dispose();
        storage.Dispose();
    }

    float Coins => game.Stored.GetFloat("Player_Money");
    /// <summary>
    /// True only between the payment and the confirmation of its delivery: before and after, no
    /// checkout has a transaction id.
    /// </summary>
    bool IsPaid => storage.Rows("SELECT * FROM checkouts WHERE transaction_id IS NOT NULL").Count > 0;
    /// <summary>
    /// Cuts off the ten characters of "hadrix_ds_", so "hadrix_ds_payment_checking" becomes
    /// "payment_checking".
    /// </summary>
    static string[] Events => [.. EventSink.Current.RecentEvents.Where(sent => sent.Name.StartsWith("hadrix_ds", StringComparison.Ordinal)).Select(sent => sent.Name[10..])];

    /// <summary>Starts the program. If it's already running, it is killed first, and the new run continues with its progress.</summary>
    void Start()
    {
        // Copied before the old world is disposed; the first run has nothing to copy and starts
        // with an empty set.
        var before = game?.Stored.All.ToDictionary();
        game?.Dispose();
        game = new();
        MenuWorld.Fill(game.Stored, before ?? []);
        RemoteValues.EnableDebugPanel();
        TestServices.Connect(game.Test, storage);
        game.OpenMenu();
        game.WaitForTouch();
    }

    void OpenShop(int way = 0)
    {
        SpecialBuild.instance!.Open();
        game.Test.Run(1);
        while (!game.Test.Shows("Open the web shop"))
            game.Test.Tap("Next");
        // Each tap moves on to the next way of paying, so the number of taps selects it.
        for (; way > 0; way--)
            game.Test.Tap("Pays in a");
        Tap("Open the web shop");
    }

    void Tap(string name)
    {
        game.Test.Tap(name);
        game.Test.Run(1);
    }

    [Theory]
    [InlineData(0, "plumeset_webview", "&auto_redirect=true&success_path=/checkout-completed-successfully", "paid")]
    [InlineData(1, "plumeset_direct", "", "focus")]
    [InlineData(2, "plumeset_direct", "", "focus")]
    public void A_paid_product_arrives_however_the_checkout_was_opened(int way, string context, string rest, string reason)
    {
        // The "&" would end the parameter early if it weren't escaped, so the address below must
        // contain "a%26b/c".
        RemoteConfig.GetInstance().Set("ds_checkout_var", "a&b/c");
        OpenShop(way);
        Tap(Goods);
        var sent = EventSink.Current.RecentEvents.Last(sent => sent.Name == "hadrix_ds_checkout_started").Parameters.ToDictionary();
        Assert.Matches($"^https://[a-z.-]+/checkout-v3\\?code=[0-9a-f]{{32}}&expiry=[0-9]+&checkout_context={context}&checkout_var=a%26b/c&client_id=3{rest}$",
            (string)sent["url"]);
        // Ways 1 and 2 have the same context in the address; this parameter tells them apart.
        Assert.Equal(way == 1, sent.ContainsKey("method"));
        Assert.Equal("Web checkout", Ui.TopPage!.Title!.Text);

        Tap("Pay");
        // 1,000 + 5,000 coins, and the delivery is already confirmed, before the player taps
        // "Collect".
        Assert.Equal((6000, false), (Coins, IsPaid));
        Assert.Equal(reason, EventSink.Current.RecentEvents.Last(sent => sent.Name == "hadrix_ds_checkout_completed").Parameters.ToDictionary()["reason"]);
        Assert.Equal(["payment_pending", "payment_completed"], Events[^2..]);
        Tap("Collect");
        Assert.Null(Ui.TopPage);
        // Split at "=" and "&", the address has everything up to "code" as piece 0 and the code
        // itself as piece 1.
        var code = ((string)sent["url"]).Split('=', '&')[1];
        Assert.DoesNotContain(CrashReport.Current.Breadcrumbs, line => line.Contains(code));
        // Shows that the request does leave a trace, so the check above doesn't pass merely
        // because nothing was recorded.
        Assert.Contains(CrashReport.Current.Breadcrumbs, line => line.Contains("escrow_code"));
    }

    [Fact]
    public void The_game_checks_eight_times_for_a_payment_after_the_checkout_is_closed()
    {
        OpenShop();
        Tap(Goods);
        Tap("Close");
        Assert.Null(Ui.TopPage);
        var began = game.Test.World.Clock.RealTime;
        var asked = Events.Count(name => name == "payment_checking");
        var times = new List<double>();
        // 140 seconds at 60 frames a second. The waits between checks double from 2 to 32 seconds
        // and then stay at 32, so a ninth check would come at about 127 seconds and be noticed.
        for (var frames = 0; frames < 60 * 140; frames++)
        {
            game.Test.RunFrame();
            if (Events.Count(name => name == "payment_checking") is var now && now > asked)
                times.Add(game.Test.World.Clock.RealTime - began);
            asked = now;
        }
        // The first check for a payment isn't in this list: it came as soon as the checkout was closed, a second before the measurement
        // began.
        Assert.Equal([1, 3, 7, 15, 31, 63, 95], times.Select(time => Math.Round(time + 1)));
        Assert.Equal(1000, Coins);
    }

    /// <summary>
    /// The game is killed after the payment, after the delivery of the coins, or after the services have heard of the delivery.
    /// </summary>
    [Theory]
    [InlineData("paid")]
    [InlineData("given")]
    [InlineData("confirmed")]
    public void A_paid_product_arrives_once_even_if_the_game_is_killed(string moment)
    {
        OpenShop();
        Tap(Goods);
        // Not the Tap of this class, which would run on for a second and miss the moment of the
        // kill.
        game.Test.Tap("Pay");
        game.Test.RunUntil(() => moment switch { "paid" => IsPaid, "given" => Coins == 6000, _ => Coins == 6000 && !IsPaid }, 3);
        // For "given", this makes sure that the kill comes before the confirmation.
        Assert.Equal(moment != "confirmed", IsPaid);
        Start();
        OpenShop();
        // A second delivery would make it 11,000 coins.
        Assert.Equal((6000, false), (Coins, IsPaid));
    }

    [Fact]
    public void A_paid_product_arrives_once_even_if_requests_fail_and_answers_get_lost()
    {
        var trouble = game.Test.World.Web.Trouble;
        // One for each failure below that the game reports: the start of the checkout, two checks
        // and the confirmation.
        foreach (var error in (string[])["starting checkout", "check pending", "check pending", "confirm purchase"])
            game.Test.ExpectError(error);
        OpenShop();
        trouble.SetNext("/v3/direct_store/start_checkout", CallOutcome.Fails);
        Tap(Goods);
        Assert.Null(Ui.TopPage);
        Assert.Equal("escrow_failed", Events[^1]);

        OpenShop();
        Tap(Goods);
        // The payment is made but the page doesn't hear of it, so the game has to find it by
        // asking. The first two checks go wrong as well.
        trouble.SetNext("/checkout-v3/pay", CallOutcome.Lost);
        trouble.SetNext("/v3/direct_store/list_ds_payments", CallOutcome.Offline, CallOutcome.Lost);
        trouble.SetNext("/v3/direct_store/mark_ds_payment_processed", CallOutcome.Lost);
        Tap("Pay");
        game.Test.Run(8);
        Assert.Equal(6000, Coins);
        // The services' answer to the confirmation was lost, so the next run confirms again. All it knows is the payment's id.
        Start();
        OpenShop();
        Assert.Equal("[]", game.Stored.GetString("HADRIX_CONFIRM_QUEUE"));
        Assert.Equal(6000, Coins);
    }
}
