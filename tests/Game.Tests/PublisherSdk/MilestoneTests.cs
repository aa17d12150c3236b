/*
 * Checks which milestones go to the attribution service, both by rules that the services send and
 * by fixed thresholds. The constructor connects the services and starts a real session, which the
 * "newSession" rule depends on. The tests compare the whole sequence of tokens, so a missing,
 * repeated or extra milestone fails them.
 */
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.PublisherSdk;
using CoachHop.Services;
using static CoachHop.Game.PublisherSdk.AttributionTokens;

namespace CoachHop.Game.Tests.PublisherSdk;

public sealed class MilestoneTests : IDisposable
{
    readonly TestWorld test = new();
    readonly Storage storage = new();

    public MilestoneTests()
    {
        TestServices.Connect(test, storage);
        new SceneObject("Core").Add<HadrixCore>().StartRealSession();
    }

    public void Dispose()
    {
        test.Dispose();
        storage.Dispose();
    }

    static string Sent => string.Join(' ', Attribution.Current.RecentMilestones.Select(sent => sent.Token));

    [Fact]
    public void A_milestone_is_sent_when_its_condition_is_true_and_a_unique_one_only_once()
    {
        // The reply has to be in place before the routine requests it. The condition "((" can't be
        // evaluated and must not stop the other rules.
        test.World.Web.Trouble.SetNext("/v3/event/retrieve", new Reply(200, """
            {"events":[{"token":"once","condition":"level >= 5","unique":true},{"token":"new","condition":"newSession"},
            {"token":"rich","condition":"ltv > 4.5 && level > 1"},{"token":"junk","condition":"((","unique":true}]}
            """));
        HadrixCore.Instance!.StartRoutine(TamberEventUtils.GetInstance().FetchTokenLogicsFromEndpoint());
        test.Run(0.1);
        Assert.Equal("new", Sent);

        // Level 5 meets "level >= 5" and sends "once". Level 20 meets it too, but adds only its
        // fixed milestone because the rule is unique.
        Hadrix.LevelStarted(5, "7", Params.New());
        Hadrix.LevelStarted(20, "7", Params.New());
        Assert.Equal($"new once {Level_20}", Sent);
        LtvManager.GetInstance().UpdateRevenue(5);
        Assert.Equal($"new once {Level_20} {Revenue_5} rich", Sent);
    }

    [Fact]
    public void The_tenth_rewarded_ad_and_half_an_hour_of_play_are_milestones()
    {
        // The eleventh ad shows that the milestone isn't repeated.
        for (var ad = 1; ad <= 11; ad++)
            TamberEventUtils.GetInstance().SendRewardedEvents();
        Assert.Equal(RewardedWatched_10, Sent);

        // Only one milestone for play time is sent at a time. The next one follows when the player leaves the game again.
        foreach (var minutes in (ReadOnlySpan<int>)[29, 250, 250])
            TamberEventUtils.GetInstance().SendTimeSpendEvents(minutes);
        Assert.Equal($"{RewardedWatched_10} {Timespend_30} {Timespend_60}", Sent);
    }
}
