/*
 * Checks which questions a launch asks, what the answers change and which reports about them reach
 * the services. A test calls Start, sets the reply to the opening call with Trouble, taps through
 * the questions and calls Wait, which returns when the launch is over. Another Start imitates the
 * next launch with the files and preferences of the previous one. SetNext affects a single call,
 * SetAlways the calls from then on.
 */
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.PublisherSdk;

// Questions that the player is asked during the launch or right after it.
partial class LaunchTests
{
    /// <param name="compliance">The consents that the services require, as JSON.</param>
    /// <param name="taps">The title of each page, with the button to tap there.</param>
    /// <param name="heard">The types of the reports about accepted consents that the services get.</param>
    [Theory]
    [InlineData("\"tos\":{\"required\":true,\"content\":\"Read {{terms}}\"}", "Welcome aboard!/Agree to Terms", "tos_accept")]
    [InlineData("\"vppa\":{\"required\":true}", "About videos/Accept", "vppa_accept")]
    [InlineData("\"tos\":{\"required\":true},\"vppa\":{\"required\":true}",
        "Welcome aboard!/Agree to Terms, About videos/Accept", "tos_accept, vppa_accept")]
    [InlineData("\"tos\":null", "", "")]
    public void The_launch_asks_for_required_consents_and_reports_them(string compliance, string taps, string heard)
    {
        // The reply must be set after Start but before time passes, or the opening call would
        // already have its usual answer.
        Start();
        Trouble.SetNext(Open, Answer(compliance));
        Tap(taps);
        Wait();
        test.Run(1);
        // Sorted by type, so the result doesn't depend on the order in which the reports arrived.
        Assert.Equal(heard, string.Join(", ",
            storage.Rows("SELECT type FROM events WHERE type LIKE '%_accept' ORDER BY type").Select(row => row["type"])));
    }

    /// <summary>The next launch doesn't ask again, so the player's answer must not get lost.</summary>
    [Fact]
    public void The_services_hear_of_accepted_terms_even_if_the_game_is_killed()
    {
        Start();
        Trouble.SetNext(Open, Answer("\"tos\":{\"required\":true},\"vppa\":{\"required\":true}"));
        Tap("Welcome aboard!/Agree to Terms");
        // The second question is on screen and unanswered when the next Start cuts this launch
        // off.
        test.RunUntil(() => Title == "About videos", 5, "The next question");
        Start();
        // Without an answer from the services, the second launch has to know from stored data that
        // the question about videos is still open.
        Trouble.SetNext(Open, CallOutcome.Offline);
        Tap("About videos/Accept");
        Wait();
        test.Run(5);
        // One report comes from each launch. A lost one would give 1, and one sent twice would
        // give 3.
        Assert.Equal(2, storage.Rows("SELECT type FROM events WHERE type LIKE '%_accept'").Count);
    }

    [Fact]
    public void Both_questions_about_ads_appear_in_front_of_the_running_game()
    {
        Start();
        Trouble.SetNext(Open, Answer("\"ccpa\":{\"required\":true,\"title\":\"West\"},\"gdpr_ad_consent\":{\"required\":true,\"title\":\"East\"}"));
        // The launch finishes without an answer, so these questions don't hold it up.
        Wait();
        test.Run(3);
        Assert.Equal("West", Title);
        // Only the switch on the first page is changed. The sale of data is therefore refused,
        // while the second page is submitted as it stands and allows personal ads.
        test.Tap(test.Find("Ads that suit me").Child("Switch")!);
        Tap("West/Submit, East/Submit");
        Assert.Equal((false, true, null), (Consent.AllowsDataSale, Consent.AllowsPersonalAds, Title));
        Assert.False(Consent.AllowsAnalytics);
    }

    [Fact]
    public void The_question_about_push_messages_appears_only_if_the_remote_settings_say_so()
    {
        Start();
        Wait();
        test.Run(1);
        // The first launch fixes the time to count from. The next two take place 300 days later,
        // so any short delay has passed.
        var later = test.StartTime.AddDays(300);

        Start();
        // Set after Start and before Wait, so that the launch already runs at the later time.
        test.StartTime = later;
        Wait();
        test.Run(1);
        Assert.Null(Title);

        Start();
        test.StartTime = later;
        // The settings are JSON inside a JSON text, hence the escaped quotes. Keys and values are
        // paired by place, so push_delay_hour is 24, and 300 days are far beyond that.
        Trouble.SetNext(Open,
            new Reply(200, """{"remote_config_json":"{\"data\":{\"keys\":[\"push_delay_hour\"],\"values\":[\"24\"]}}"}"""));
        Wait();
        Tap("News for you?/Yes");
        test.Run(3);
        Assert.Equal("device_token, hadrix_send_device_token, push_notification_permission", string.Join(", ", storage.Rows(
            "SELECT type FROM events WHERE type LIKE 'push%' OR type LIKE '%device_token' ORDER BY type").Select(row => row["type"])));
    }

    [Fact]
    public void Accepted_terms_do_not_appear_again_at_a_launch_without_the_services()
    {
        const string terms = """{"tos":{"required":true,"title":"Terms","content":"Be kind."}}""";
        Start();
        Trouble.SetNext(Open, new Reply(200, $$"""{"user_id":"anna","compliance":{{terms}}}"""));
        Tap("Terms/Agree to Terms");
        Wait();

        Start();
        // The services stay out of reach for the whole launch, so it depends on what the previous
        // one stored. That includes the fact that the terms were accepted.
        Trouble.SetAlways(Open, CallOutcome.Offline);
        Wait();
        Assert.Null(Title);
    }

    /// <summary>
    /// Saving with one switch turned off keeps only crash reports and settles the question. Closing
    /// the page leaves both on, but the question stays open. After an earlier "denied", the page
    /// doesn't appear and both are off.
    /// </summary>
    [Theory]
    [InlineData("NotDetermined", "Save", true, "analytics=0&crash_reports=1", false)]
    [InlineData("NotDetermined", "Close", true, "analytics=1&crash_reports=1", true)]
    [InlineData("denied", "", false, "analytics=0&crash_reports=0", false)]
    public void The_player_chooses_the_reports_to_keep_unless_tracking_was_refused_before(
        string status, string button, bool isAsked, string consent, bool isAskedAgain)
    {
        Start();
        Trouble.SetNext(Open, new Reply(200, new JObject
        {
            ["user_country"] = "DE",
            ["remote_config_json"] = """{"data":{"keys":["cmp_collects","cmp_delay_hour"],"values":["true","-1"]}}"""
        }.ToString()));
        // One frame creates HadrixCore. The status must be set right after it, before the launch
        // decides whether to ask.
        test.RunFrame();
        HadrixCore.Instance!.consentStatus = status;
        test.Run(1);
        Assert.Equal(isAsked ? "Your choice" : null, Title);
        if (button == "Save")
            test.Tap(test.Find("Gameplay reports").Child("Switch")!);
        if (isAsked)
            test.Tap(button);
        Wait();
        Assert.Equal(consent, files.ReadText("HADRIX_TC_STRING"));
        // The question returns only if it was asked and no answer was stored. In the "denied" case
        // isAsked is false, so the flag doesn't matter.
        Assert.Equal(isAskedAgain, !test.World.Preferences.GetFlag("consent_answered") && isAsked);
    }
}
