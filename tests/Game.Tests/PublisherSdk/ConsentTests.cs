/*
 * Taps through the privacy and help pages of a running menu and checks what the player sees and
 * what the services receive. The services are connected to a storage, so a test can count the
 * reports that arrived with a query. The constructor connects them before it opens the menu, then
 * waits until the menu accepts touches. Clipboard and links are replaced by functions that record
 * what they get.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;
using CoachHop.Services;

namespace CoachHop.Game.Tests.PublisherSdk;

public sealed class ConsentTests : IDisposable
{
    readonly MenuWorld game = new();
    readonly Storage storage = new();

    public ConsentTests()
    {
        TestServices.Connect(game.Test, storage);
        game.OpenMenu();
        game.WaitForTouch();
        game.Test.Run(1);
    }

    /// <summary>
    /// The game goes first, while the storage that it reports to still exists.
    /// </summary>
    public void Dispose()
    {
        game.Dispose();
        storage.Dispose();
    }

    int Reports => storage.Rows("SELECT id FROM events").Count();

    /// <summary>
    /// Taps one name after another. The pause lets a page open before the next name is looked for
    /// on it.
    /// </summary>
    void Tap(params string[] names)
    {
        foreach (var name in names)
        {
            game.Test.Tap(name);
            game.Test.Run(0.6);
        }
    }

    [Fact]
    public void A_refusal_on_the_privacy_page_stops_reports_in_later_runs_too()
    {
        // There must be events before the refusal, or the empty list checked later would prove
        // nothing.
        Assert.NotEmpty(EventSink.Current.RecentEvents);
        Tap("Settings", "Privacy");
        var copied = "";
        game.Test.World.Input.WriteClipboard = text => copied = text;
        Tap("Copy");
        Assert.Equal(HadrixCore.Instance!.userId, copied);
        foreach (var name in (string[])["Gameplay reports", "Crash reports"])
            game.Test.Tap(game.Test.Find(name).Child("Switch")!);

        // Reports that are still on their way get a second to arrive, so that the number counted
        // next is final.
        game.Test.Run(1);
        var reports = Reports;
        Assert.NotEqual(0, reports);
        // The first round checks the current run and ends with a restart. The second repeats the
        // checks in that new run, whose preferences were deleted.
        foreach (var _ in (string[])["now", "in the next run"])
        {
            // Allowing the sale of data doesn't allow reports again.
            Consent.SendCcpaStatus(accepted: true);
            Hadrix.Event("something", 1, null);
            HadrixLog.Log("Test", "something");
            Assert.Empty(EventSink.Current.RecentEvents);
            Assert.Empty(CrashReport.Current.Breadcrumbs);
            // Even if the progress is lost, the refusal stays, because it's also stored in a separate file.
            game.Stored.DeleteAll();
            game.Test.World.Scenes.Restart("Launch");
            game.Test.Run(3);
            Assert.Equal(reports, Reports);
        }
    }

    [Fact]
    public void The_help_page_shows_answers_and_opens_a_mail_to_support()
    {
        var mail = "";
        game.Test.World.OpenLink = link => (mail = link) != "";
        Tap("Settings", "Help", "Do I need the internet?");
        // The answer begins at the same left edge as its question.
        Assert.Equal(LeftOf("Do I need"), LeftOf("Only for teams"), 1f);
        // The last answer opens below the visible part of the list, so the list scrolls to it.
        Tap("How do I play full screen?");
        // The answer's centre must lie more than 100 units above the button below the list, which
        // it reaches only by scrolling.
        Assert.True(game.Test.CentreOf(LabelOf("Press F11")).Y > game.Test.CentreOf("Write to us").Y + 100);
        Tap("Write to us");
        Assert.StartsWith("mailto:", mail);
        Assert.Equal("Help", Ui.TopPage!.Title!.Text);

        // Single fails unless exactly one visible label begins with these words, so they must be
        // unique on the page.
        SceneObject LabelOf(string words) =>
            game.Test.World.FindAll<Label>().Single(label => label.IsActiveInTree && label.Text.StartsWith(words)).Owner;

        // Half the width is taken from the centre: a label 40 wide with its centre at 10 begins at
        // -10.
        float LeftOf(string words) => game.Test.CentreOf(LabelOf(words)).X - LabelOf(words).Box!.Size.X / 2;
    }
}
