using CoachHop.Art;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Tests.Play;

/// <summary>Checks that the question for a rating comes only once and doesn't disturb the player.</summary>
public sealed class RatingTests : FingerTests
{
    const string Question = "Enjoying the ride?";

    public RatingTests()
    {
        Stored.SetFlag("RateOk", false);
        Stored.SetInt("LEVEL", 12);
        Lessons.SkipAll();
    }

    /// <param name="seconds">Seconds until the player tries to drag something on the board.</param>
    /// <param name="from">The cell where the drag begins: behind the question, or beside it.</param>
    [Theory]
    [InlineData(0.1, 12)]
    [InlineData(0.6, 12)]
    [InlineData(2, 12)]
    [InlineData(2, 0)]
    public void The_level_does_not_begin_until_the_player_has_answered_the_question_for_a_rating(double seconds, int from)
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
    public void The_question_for_a_rating_does_not_come_in_a_level_that_explains_a_booster()
    {
        Stored.SetInt($"Booster_{Booster.Jump}", 0);
        Open();
        Test.RunUntil(() => Ui.TopPage?.Body.Child("Got it!") != null, 5, "The lesson");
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
