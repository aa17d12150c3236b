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

    public void Dispose()
    {
        game.Dispose();
        storage.Dispose();
    }

    int Reports => storage.Rows("SELECT id FROM events").Count();

    void Tap(params string[] names)
    {
        foreach (var name in names)
        {
            game.Test.Tap(name);
            game.Test.Run(0.6);
        }
    }

    [Fact]
    public void A_no_on_the_privacy_page_ends_the_reports_in_later_runs_too()
    {
        Assert.NotEmpty(EventSink.Current.Last);
        Tap("Settings", "Privacy");
        var copied = "";
        game.Test.World.Input.WriteClipboard = text => copied = text;
        Tap("Copy");
        Assert.Equal(HadrixCore.Instance!.userId, copied);
        foreach (var name in (string[])["Gameplay reports", "Crash reports"])
            game.Test.Tap(game.Test.Find(name).Child("Switch")!);

        game.Test.Run(1);
        var reports = Reports;
        Assert.NotEqual(0, reports);
        foreach (var _ in (string[])["now", "in the next run"])
        {
            // Who allows ads hasn't allowed reports again.
            Consent.SendCcpaStatus(accepted: true);
            Hadrix.Event("something", 1, null);
            HadrixLog.Log("Test", "something");
            Assert.Empty(EventSink.Current.Last);
            Assert.Empty(CrashReport.Current.Breadcrumbs);
            // The progress may get lost, but not the answer.
            game.Stored.DeleteAll();
            game.Test.World.Scenes.Restart("Launch");
            game.Test.Run(3);
            Assert.Equal(reports, Reports);
        }
    }

    [Fact]
    public void Help_answers_and_leads_on_to_the_mail()
    {
        var mail = "";
        game.Test.World.OpenLink = link => (mail = link) != "";
        Tap("Settings", "Help", "Do I need the internet?");
        // The answer stands below its question.
        Assert.Equal(LeftOf("Do I need"), LeftOf("Only for teams"), 1f);
        // The last one comes up into sight.
        Tap("How do I play full screen?");
        Assert.True(game.Test.CentreOf(LabelOf("Press F11")).Y > game.Test.CentreOf("Write to us").Y + 100);
        Tap("Write to us");
        Assert.StartsWith("mailto:", mail);
        Assert.Equal("Help", Ui.OpenPage!.Title!.Text);

        SceneObject LabelOf(string words) =>
            game.Test.World.FindAll<Label>().Single(label => label.IsOnInTree && label.Text.StartsWith(words)).Owner;

        float LeftOf(string words) => game.Test.CentreOf(LabelOf(words)).X - LabelOf(words).Box!.Size.X / 2;
    }
}
