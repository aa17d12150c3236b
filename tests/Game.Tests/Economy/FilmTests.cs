using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;
using CoachHop.Game.Tests.Play;

namespace CoachHop.Game.Tests.Economy;

/// <summary>Films that pay in the menu: whatever becomes of one, the player gets one answer, and the game goes on.</summary>
public sealed class FilmTests : IDisposable
{
    readonly MenuWorld game = new();

    public void Dispose() => game.Dispose();

    void OpenMenu(int level = 12)
    {
        game.OpenMenu(level);
        game.WaitForTouch();
        game.Test.RunUntil(() => AdManager.instance!.RwReady(), 10, "A film");
    }

    [Theory]
    [InlineData(AdMood.Usual, true)]
    [InlineData(AdMood.Late, false)]
    [InlineData(AdMood.Fails, false)]
    [InlineData(AdMood.Silent, false)]
    [InlineData(AdMood.Offline, false)]
    public void Whatever_the_service_does_there_is_one_answer(AdMood mood, bool isWatched)
    {
        OpenMenu();
        game.Test.World.Find<HouseAds>()!.Mood = mood;
        List<bool> answers = [];
        AdManager.instance!.Event(answers.Add, "Test", 12);
        game.Test.Run(15);
        Assert.Equal([isWatched], answers);
        Assert.Null(game.Test.World.Find<AdFilm>() is { } film && film.Owner.IsOnInTree ? film : null);

        // The next one works as if nothing had been.
        game.Test.World.Find<HouseAds>()!.Mood = AdMood.Usual;
        game.Test.RunUntil(() => AdManager.instance.RwReady(), 40, "The next film");
        AdManager.instance.Event(answers.Add, "Test", 12);
        game.Test.Run(6);
        Assert.Equal([isWatched, true], answers);
    }

    [Fact]
    public void A_life_is_paid_by_the_end_of_a_film_three_times_a_day()
    {
        OpenMenu();
        game.Stored.SetInt("Heart", 0);
        LivesPage.Open();
        // Whoever closes it early gets nothing, and loses nothing.
        foreach (var close in (Action[])[TapCross, () => game.Test.Hit(Key.Escape)])
        {
            game.Test.RunUntil(() => AdManager.instance!.RwReady(), 10, "A film");
            game.Test.Run(1);
            game.Test.Tap("One life");
            game.Test.Run(2);
            close();
            game.Test.Run(1);
            Assert.Equal((null, 0, true), (game.Test.World.Foreground, game.Hearts.Count, game.Test.Shows("One life")));
        }

        foreach (var lives in (int[])[1, 2, 3])
        {
            game.Test.RunUntil(() => AdManager.instance!.RwReady(), 10, "A film");
            if (!game.Test.Shows("One life"))
                LivesPage.Open();
            game.Test.Run(1);
            game.Test.Tap("One life");
            // A life and its use are stored in the same frame, whenever the program is killed.
            for (var frame = 0; frame < 400; frame++)
            {
                game.Test.Frame();
                Assert.Equal(3, game.Hearts.Count + game.Stored.GetInt("Heart_Refill_Rw_Count", 3));
            }
            Assert.Equal(lives, game.Hearts.Count);
        }
        LivesPage.Open();
        game.Test.Run(1);
        Assert.False(game.Test.Shows("One life"));
        Ui.OpenPage!.Close();
        game.MoveTo("2026-03-03 08:00");
        game.Test.Run(1);
        game.Stored.SetInt("Heart", 0);
        LivesPage.Open();
        game.Test.Run(1);
        Assert.True(game.Test.Shows("One life"));

        void TapCross() => game.Test.Tap(game.Test.World.Foreground!.AllBelow<Button>().Single().Owner);
    }
}

/// <summary>Films in a level, for which everything waits.</summary>
public sealed class FilmInLevelTests : FingerTests
{
    [Fact]
    public void A_lost_level_goes_on_for_a_film_and_only_once()
    {
        (Assets.TimeoutContinue.isActive, Assets.TimeoutContinue.maxCount) = (true, 3);
        Stored.SetInt("LEVEL", 30);
        MoveOnce();
        RunOutOfTime();
        Test.Tap("+30 sec");
        Test.Run(0.5);
        Assert.Contains(Test.World.FindAll<SoundSource>(), source => source is { PlaysOn: true, IsPlaying: true });
        var real = Test.World.Clock.Time;
        Test.Run(4);
        Assert.Equal(real, Test.World.Clock.Time);
        Test.Run(2);
        Assert.Equal((30, false, 1000f), (Display.totalSeconds, Level.gamePaused, GameManager.instance!.money));
        finger.Move(17, 16);
        RunOutOfTime();
        Assert.False(Test.Shows("+30 sec"));
    }

    [Theory]
    [InlineData("3", 30, true)]
    [InlineData("0", 0, false)]
    [InlineData("-3", -30, false)]
    public void Nobody_watches_a_film_for_nothing(string boosters, int seconds, bool isOffered)
    {
        finger.Dispose();
        finger = new(remote: [("non_buyer_booster_rewarded_active", "true"), ("non_buyer_booster_gain_amount", boosters)]);
        (Assets.TimeoutContinue.isActive, Assets.TimeoutContinue.maxCount, Assets.TimeoutContinue.rewardedTime) = (true, 3, seconds);
        Stored.SetInt("LEVEL", 60);
        MoveOnce();
        Test.RunUntil(() => AdManager.instance!.RwReady(), 10, "A film");
        Test.Tap("Jump");
        Test.Run(1);
        Assert.Equal(("Jump", isOffered), (Page, Ui.OpenPage!.Body.AllBelow<FilmOffer>().Any()));
        Test.Tap("Close");
        RunOutOfTime();
        Assert.Equal(isOffered, Ui.OpenPage!.Body.AllBelow<FilmOffer>().Any());
    }

    [Theory]
    [InlineData("12", 12, "12")]
    [InlineData("2147483647", 1_000_000, "1M")]
    public void Of_very_many_boosters_for_a_film_ten_fly_and_all_are_given(string promised, int count, string shown)
    {
        finger.Dispose();
        finger = new(remote: [("non_buyer_booster_rewarded_active", "true"), ("non_buyer_booster_gain_amount", promised)]);
        Stored.SetInt("LEVEL", 60);
        MoveOnce();
        Test.RunUntil(() => AdManager.instance!.RwReady(), 10, "A film");
        Test.Tap("Jump");
        Test.Run(1);
        Test.Tap($"Get {count} free");
        Test.RunUntil(() => NoADSControl.instance!.BoosterCount(Booster.Jump) > 0, 10, "The boosters");
        Assert.Equal(count, NoADSControl.instance!.BoosterCount(Booster.Jump));
        Assert.Equal(10, Test.Find("Flights").Children.Count());
        Test.Run(3);
        Assert.True(Test.Reads(shown));
    }

    /// <summary>The player finds the game again, and for a moment it doesn't know that.</summary>
    [Fact]
    public void A_level_goes_on_though_nobody_says_that_the_film_is_over()
    {
        RemoteConfig.GetInstance().Set("is_rewarded_fail_continue_active", "true");
        Stored.SetInt(HouseAds.MoodKey, (int)AdMood.Forgetful);
        MoveOnce();
        RunOutOfTime();
        Test.Tap("Keep playing");
        Test.Run(7);
        Assert.Equal(("Time's up!", false), (Page, Test.Shows("Sign")));
        Test.Tap("Keep playing");
        Test.Run(1);
        Assert.True(Test.Shows("Sign"));
        Test.Run(5);
        Assert.Equal((20, false, null, false), (Display.totalSeconds, Level.gamePaused, Page, Test.Shows("Sign")));
    }

    [Fact]
    public void A_film_can_take_the_place_of_the_coins_for_a_lost_level()
    {
        RemoteConfig.GetInstance().Set("is_rewarded_fail_continue_active", "true");
        MoveOnce();
        RunOutOfTime();
        Test.Tap("Keep playing");
        Test.Run(7);
        Assert.Equal((20, false, 1000f), (Display.totalSeconds, Level.gamePaused, GameManager.instance!.money));
    }

    /// <summary>He sits down when the time has just run out.</summary>
    [Fact]
    public void An_important_passenger_pays_before_the_loss()
    {
        var design = OneMove();
        RemoteConfig.GetInstance().Set("Vip", "true");
        RemoteConfig.GetInstance().Set("VipIdList", $"{design.ID}");
        LevelManager.instance!.Add(design);
        finger.Play(design.ID, 30);
        finger.Move(16, 17);
        Test.RunUntil(() => Display.IsOver, 50, "The end of the time");
        EventHooks.Seated(Test.World.FindAll<Customer>().First(passenger => passenger.vip));
        Test.Run(3);
        Assert.Equal("Thank you!", Page);
        Test.Tap("+25 coins");
        Test.RunUntil(() => Page == "Time's up!", 5, "The way back into the level");
        Assert.Equal((1025f, 1), (GameManager.instance!.money, Test.World.FindAll<Page>().Count(page => page.IsOpen)));
    }

    /// <summary>He is the last to sit down.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_important_passenger_pays_before_the_win(bool withFilm)
    {
        var design = OneMove();
        RemoteConfig.GetInstance().Set("Vip", "true");
        RemoteConfig.GetInstance().Set("VipIdList", $"{design.ID}");
        Test.RunUntil(() => AdManager.instance!.RwReady(), 10, "A film");
        finger.Play(design);
        finger.Move(2, 7);
        Test.RunUntil(() => Page == "Thank you!", 10, "The thanks");
        Test.Run(2);
        Assert.Equal((1000f, false), (GameManager.instance!.money, GameManager.instance.fin));

        var more = Ui.OpenPage!.Body.AllBelow<FilmOffer>().Single().Owner;
        Test.Tap(withFilm ? more : Test.Find("+25 coins"));
        // What the eye has seen is what counts, however long the film takes.
        var promised = withFilm ? int.Parse(more.Get<ButtonLook>()!.Text!.Text.Split('+', ' ')[1]) : 25;
        Test.RunUntil(() => GameManager.instance.money > 1000, 8, "The coins");
        Assert.Equal((1000f + promised, withFilm),
            (GameManager.instance.money, EventSink.Current.Last.Any(sent => sent.Name == "VIP_Clicked")));
        Test.RunUntil(() => GameManager.instance.fin, 3, "The win");
    }

    [Fact]
    public void Who_has_lost_a_level_three_times_gets_a_booster_for_a_film()
    {
        Lessons.LearnAll();
        (string Key, int Value)[] known = [("LEVEL", 30), ("RewardedBooster_Count", 3), ("RewardedBooster_Frequency", 3)];
        foreach (var (key, value) in known)
            Stored.SetInt(key, value);
        RemoteConfig.GetInstance().InitShipped();
        finger.Play(Design("red red", "2 red", "12 green"));
        finger.Move(12, 13);
        Test.RunUntil(() => Test.Shows("Bubble"), 30, "The bubble");
        Test.Run(0.5);
        Test.Tap("Bubble");
        Test.Run(6);
        var bar = BoosterButtonControl.instance!;
        Assert.Equal(("For you!", BoosterState.Free, 1), (Page, bar.StateOf(bar.rewardedBoosterID), Stored.GetInt("RewardedBooster_DailyCount")));
    }

    /// <summary>Some pages open by themselves.</summary>
    [Fact]
    public void A_seat_in_the_hand_goes_back_when_a_page_opens()
    {
        finger.Play(Design("red", "12 red", "22 green"));
        Test.Press(finger.PointOf(22));
        Test.MoveTo(finger.PointOf(23));
        var page = Ui.Page("For you!").Holding(PauseReason.Vip);
        page.Open();
        Test.Run(1);
        Test.Release();
        Test.Tap(finger.PointOf(21));
        page.Close();
        Test.Run(1);
        Assert.Equal((22, -1), (finger.Board.Seat(1).Cell, finger.Board.Held));
    }

    /// <summary>The first move starts the clock.</summary>
    void MoveOnce()
    {
        Lessons.LearnAll();
        LevelManager.instance!.Add(OneMove());
        finger.Play(lastId, 30);
        finger.Move(16, 17);
    }

    void RunOutOfTime()
    {
        Test.RunUntil(() => Page == "Time's up!", 70, "The end of the time");
        Test.Run(1.5);
    }
}
