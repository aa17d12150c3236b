using CoachHop.Art;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Play;

/// <summary>The question for a rating comes once, and disturbs nobody.</summary>
public sealed class RatingTests : FingerTests
{
    const string Question = "Enjoying the ride?";

    public RatingTests()
    {
        RemoteConfig.GetInstance().Set("RateUs_Active", "true");
        VeskoEvent.Instance!.ApplyAnalyticsReady();
        Stored.SetInt("LEVEL", 12);
        Lessons.LearnAll();
    }

    /// <param name="seconds">Until a finger reaches for the seat that it sees first.</param>
    /// <param name="from">Where that is: behind the question, or beside it.</param>
    [Theory]
    [InlineData(0.1, 12)]
    [InlineData(0.6, 12)]
    [InlineData(2, 12)]
    [InlineData(2, 0)]
    public void The_level_waits_for_the_answer_as_if_it_had_not_begun(double seconds, int from)
    {
        Open();
        Test.Run(seconds);
        Test.Press(finger.PointOf(from));
        Test.MoveTo(finger.PointOf(from + 1), 0.3);
        Test.Release();
        Test.Run(3);
        Assert.Equal((Question, 0, false), (Page, finger.Board.SentCount, Display.oyunBasladi));

        Test.Tap("Later");
        Test.Run(4);
        Assert.Equal((null, 2, false), (Page, finger.Board.SeatedCount, Level.gamePaused));
        Open();
        Test.Run(4);
        Assert.Equal((null, 2), (Page, finger.Board.SeatedCount));
    }

    [Fact]
    public void It_leaves_a_level_with_a_lesson_alone()
    {
        Stored.SetInt($"Booster_{Booster.Jump}", 0);
        Open();
        Test.RunUntil(() => Ui.OpenPage?.Body.Child("Got it!") != null, 5, "The lesson");
        finger.Listen();
        Test.Run(5);
        Assert.Equal((null, 2), (Page, finger.Board.SeatedCount));
        Open();
        Test.Run(2);
        Assert.Equal(Question, Page);
    }

    void Open()
    {
        LevelManager.instance!.Add(Design("red green blue", "12 red", "22 green", "17 yellow"));
        StagedLevelControl.instance!.SetGameData([lastId], 60);
        Test.Open("Game");
    }
}
