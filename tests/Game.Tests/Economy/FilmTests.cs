/*
 * Checks rewarded ads from the request to the reward, first in the menu and then in a running
 * level. Tests wait until AdManager has an ad ready, tap an offer or call Event, and let enough
 * simulated time pass for the ad to end. FilmTests builds a MenuWorld, while FilmInLevelTests
 * plays through the finger of its base class and usually starts with MoveOnce and RunOutOfTime.
 * Remote settings and stored values decide which offers appear, so they are set before the page
 * that shows them opens.
 */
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

/// <summary>
/// Rewarded ads in the menu. Whatever happens to an ad, the code that asked for it gets one answer, and the game goes on.
/// </summary>
public sealed class FilmTests : IDisposable
{
    readonly MenuWorld game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Returns only when a rewarded ad is ready, so that a test can ask for one immediately.
    /// </summary>
    void OpenMenu(int level = 12)
    {
        game.OpenMenu(level);
        game.WaitForTouch();
        game.Test.RunUntil(() => AdManager.instance!.RwReady(), 10, "A film");
    }

    [Theory]
    [InlineData(AdBehaviour.Usual, true)]
    [InlineData(AdBehaviour.Late, false)]
    [InlineData(AdBehaviour.Fails, false)]
    [InlineData(AdBehaviour.Silent, false)]
    [InlineData(AdBehaviour.Offline, false)]
    public void The_caller_gets_one_answer_for_a_rewarded_ad_whatever_the_ad_service_does(AdBehaviour behaviour, bool isWatched)
    {
        OpenMenu();
        // The behaviour changes after an ad has become ready. The request is therefore accepted
        // first, and the trouble comes afterwards.
        game.Test.World.Find<HouseAds>()!.Behaviour = behaviour;
        List<bool> answers = [];
        AdManager.instance!.Event(answers.Add, "Test", 12);
        // Waits much longer than a usual ad takes, so that a second answer to the same request
        // would also be in the list.
        game.Test.Run(15);
        Assert.Equal([isWatched], answers);
        // The film object may stay in the world after the ad, but it must not be active.
        Assert.Null(game.Test.World.Find<AdFilm>() is { } film && film.Owner.IsActiveInTree ? film : null);

        // The next ad works as usual.
        game.Test.World.Find<HouseAds>()!.Behaviour = AdBehaviour.Usual;
        game.Test.RunUntil(() => AdManager.instance.RwReady(), 40, "The next film");
        AdManager.instance.Event(answers.Add, "Test", 12);
        game.Test.Run(6);
        // The list still holds the first answer. A belated answer to the first ad would appear
        // here as an additional entry.
        Assert.Equal([isWatched, true], answers);
    }

    [Fact]
    public void A_rewarded_ad_that_is_watched_to_its_end_brings_a_life_three_times_a_day()
    {
        OpenMenu();
        game.Stored.SetInt("Heart", 0);
        LivesPage.Open();
        // A player who closes the ad early gets no life, but can watch another ad.
        foreach (var close in (Action[])[TapCross, () => game.Test.Hit(Key.Escape)])
        {
            // The ad that was closed is used up, so the second way of closing needs another one.
            game.Test.RunUntil(() => AdManager.instance!.RwReady(), 10, "A film");
            game.Test.Run(1);
            game.Test.Tap("One life");
            game.Test.Run(2);
            close();
            game.Test.Run(1);
            // Nothing covers the menu any more, no life was given, and the offer is still there.
            Assert.Equal((null, 0, true), (game.Test.World.Foreground, game.Hearts.Count, game.Test.Shows("One life")));
        }

        foreach (var lives in (int[])[1, 2, 3])
        {
            game.Test.RunUntil(() => AdManager.instance!.RwReady(), 10, "A film");
            // The page may still be open from the round before, and a second one must not be
            // opened on top of it.
            if (!game.Test.Shows("One life"))
                LivesPage.Open();
            game.Test.Run(1);
            game.Test.Tap("One life");
            // The life and the number of ads left must change in the same frame. Otherwise, they wouldn't match if the game was killed in
            // between.
            for (var frame = 0; frame < 400; frame++)
            {
                game.Test.RunFrame();
                // Lives and remaining ads always add up to 3: 0 + 3 before the first ad, 1 + 2
                // after it and 0 left with 3 lives at the end. The default of 3 applies as long as
                // no count is stored.
                Assert.Equal(3, game.Hearts.Count + game.Stored.GetInt("Heart_Refill_Rw_Count", 3));
            }
            Assert.Equal(lives, game.Hearts.Count);
        }
        // With 3 lives the player could still use another one, so it is the used-up number of ads
        // that hides the offer.
        LivesPage.Open();
        game.Test.Run(1);
        Assert.False(game.Test.Shows("One life"));
        Ui.TopPage!.Close();
        game.MoveTo("2026-03-03 08:00");
        game.Test.Run(1);
        // Lives also come back with time, and a player with full lives needs no offer. The count
        // is therefore set to 0 again after the change of date.
        game.Stored.SetInt("Heart", 0);
        LivesPage.Open();
        game.Test.Run(1);
        Assert.True(game.Test.Shows("One life"));

        // Single demands that the ad has exactly one button, so the tap can't hit anything but the
        // cross.
        void TapCross() => game.Test.Tap(game.Test.World.Foreground!.GetAllBelow<Button>().Single().Owner);
    }
}

/// <summary>Rewarded ads in a level, which waits until they are over.</summary>
public sealed class FilmInLevelTests : FingerTests
{
    [Fact]
    public void A_lost_level_can_be_continued_once_for_a_rewarded_ad()
    {
        (Assets.TimeoutContinue.isActive, Assets.TimeoutContinue.maxCount) = (true, 3);
        // A stored level must be set before MoveOnce starts playing.
        Stored.SetInt("LEVEL", 30);
        MoveOnce();
        RunOutOfTime();
        Test.Tap("+30 sec");
        Test.Run(0.5);
        Assert.Contains(Test.World.FindAll<SoundSource>(), source => source is { PlaysWhileWaiting: true, IsPlaying: true });
        // This is the time of the game world, which must stand still during the ad. Four seconds
        // of running leave it unchanged, while the sound found above goes on because it plays
        // while the world waits.
        var real = Test.World.Clock.Time;
        Test.Run(4);
        Assert.Equal(real, Test.World.Clock.Time);
        Test.Run(2);
        // The ad gives the full 30 seconds, the level is no longer paused, and the 1000 coins are
        // untouched.
        Assert.Equal((30, false, 1000f), (Display.totalSeconds, Level.gamePaused, GameManager.instance!.money));
        // MoveOnce took the seat from 16 to 17, so this move takes it back and starts the clock
        // again. The next loss brings no second offer, although maxCount is 3.
        finger.Move(17, 16);
        RunOutOfTime();
        Assert.False(Test.Shows("+30 sec"));
    }

    [Theory]
    [InlineData("3", 30, true)]
    [InlineData("0", 0, false)]
    [InlineData("-3", -30, false)]
    public void A_rewarded_ad_is_offered_only_if_it_gives_the_player_something(string boosters, int seconds, bool isOffered)
    {
        // The base class has already made a finger without these remote settings. It is disposed
        // of first and then replaced by one that gets them from the start.
        finger.Dispose();
        finger = new(remote: [("non_buyer_booster_rewarded_active", "true"), ("non_buyer_booster_gain_amount", boosters)]);
        (Assets.TimeoutContinue.isActive, Assets.TimeoutContinue.maxCount, Assets.TimeoutContinue.rewardedTime) = (true, 3, seconds);
        Stored.SetInt("LEVEL", 60);
        MoveOnce();
        Test.RunUntil(() => AdManager.instance!.RwReady(), 10, "A film");
        Test.Tap("Jump");
        Test.Run(1);
        // The booster page opens in any case. With 0 or -3 promised boosters, it merely lacks the
        // offer.
        Assert.Equal(("Jump", isOffered), (Page, Ui.TopPage!.Body.GetAllBelow<FilmOffer>().Any()));
        Test.Tap("Close");
        RunOutOfTime();
        Assert.Equal(isOffered, Ui.TopPage!.Body.GetAllBelow<FilmOffer>().Any());
    }

    /// <summary>
    /// The second row promises the largest int. The amount is limited to a million, and the label
    /// shortens it to 1M.
    /// </summary>
    [Theory]
    [InlineData("12", 12, "12")]
    [InlineData("2147483647", 1_000_000, "1M")]
    public void All_boosters_promised_for_an_ad_are_given_but_only_ten_are_seen_flying(string promised, int count, string shown)
    {
        finger.Dispose();
        finger = new(remote: [("non_buyer_booster_rewarded_active", "true"), ("non_buyer_booster_gain_amount", promised)]);
        Stored.SetInt("LEVEL", 60);
        MoveOnce();
        Test.RunUntil(() => AdManager.instance!.RwReady(), 10, "A film");
        Test.Tap("Jump");
        Test.Run(1);
        // The button must already name the limited amount, so 1000000 and not 2147483647.
        Test.Tap($"Get {count} free");
        // Stops as soon as the count leaves 0. The whole amount must be stored by then, while the
        // ten boosters are still flying, so that nothing depends on the end of the animation.
        Test.RunUntil(() => NoADSControl.instance!.BoosterCount(Booster.Jump) > 0, 10, "The boosters");
        Assert.Equal(count, NoADSControl.instance!.BoosterCount(Booster.Jump));
        Assert.Equal(10, Test.Find("Flights").Children.Count());
        Test.Run(3);
        Assert.True(Test.ShowsText(shown));
    }

    /// <summary>The player is back in the game, but the ad service never reports that the ad is over.</summary>
    [Fact]
    public void A_level_goes_on_even_if_the_end_of_a_rewarded_ad_is_never_reported()
    {
        RemoteConfig.GetInstance().Set("is_rewarded_fail_continue_active", "true");
        Stored.SetInt(HouseAds.BehaviourKey, (int)AdBehaviour.Forgetful);
        MoveOnce();
        RunOutOfTime();
        Test.Tap("Keep playing");
        // In this time a usual ad would have let the level go on. Here the player is back on the
        // page of the lost level and has to tap again.
        Test.Run(7);
        Assert.Equal(("Time's up!", false), (Page, Test.Shows("Sign")));
        Test.Tap("Keep playing");
        Test.Run(1);
        Assert.True(Test.Shows("Sign"));
        // After the second tap the sign appears, and a few seconds later the level goes on with 20
        // seconds, although no end of an ad was reported.
        Test.Run(5);
        Assert.Equal((20, false, null, false), (Display.totalSeconds, Level.gamePaused, Page, Test.Shows("Sign")));
    }

    [Fact]
    public void A_lost_level_can_be_continued_for_an_ad_instead_of_coins()
    {
        RemoteConfig.GetInstance().Set("is_rewarded_fail_continue_active", "true");
        MoveOnce();
        RunOutOfTime();
        Test.Tap("Keep playing");
        Test.Run(7);
        // The continuation gives 20 seconds, and the 1000 coins show that the ad has replaced the
        // price.
        Assert.Equal((20, false, 1000f), (Display.totalSeconds, Level.gamePaused, GameManager.instance!.money));
    }

    /// <summary>The important passenger sits down just after the level's time has run out.</summary>
    [Fact]
    public void An_important_passenger_pays_before_the_player_reads_that_the_level_is_lost()
    {
        var design = OneMove();
        RemoteConfig.GetInstance().Set("Vip", "true");
        RemoteConfig.GetInstance().Set("VipIdList", $"{design.ID}");
        // The design must be known to LevelManager before it is played by its ID. The same ID in
        // VipIdList gives this level its important passenger.
        LevelManager.instance!.Add(design);
        finger.Play(design.ID, 30);
        finger.Move(16, 17);
        // Waits for the end of the time and not for the page, because the passenger must sit down
        // in the short gap before the page opens.
        Test.RunUntil(() => Display.IsOver, 50, "The end of the time");
        EventHooks.OnPassengerSeated(Test.World.FindAll<Customer>().First(passenger => passenger.vip));
        Test.Run(3);
        Assert.Equal("Thank you!", Page);
        Test.Tap("+25 coins");
        Test.RunUntil(() => Page == "Time's up!", 5, "The way back into the level");
        // The 25 coins are added to 1000, and only the page of the lost level is open, with no
        // thanks left beneath it.
        Assert.Equal((1025f, 1), (GameManager.instance!.money, Test.World.FindAll<Page>().Count(page => page.IsOpen)));
    }

    /// <summary>The important passenger is the last one to sit down.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_important_passenger_pays_before_the_level_counts_as_won(bool withFilm)
    {
        var design = OneMove();
        RemoteConfig.GetInstance().Set("Vip", "true");
        RemoteConfig.GetInstance().Set("VipIdList", $"{design.ID}");
        // An ad must be ready before the thanks appear, since the page is expected to contain a
        // film offer.
        Test.RunUntil(() => AdManager.instance!.RwReady(), 10, "A film");
        finger.Play(design);
        finger.Move(2, 7);
        Test.RunUntil(() => Page == "Thank you!", 10, "The thanks");
        Test.Run(2);
        // While the thanks are open, neither the coins nor the win may have been counted.
        Assert.Equal((1000f, false), (GameManager.instance!.money, GameManager.instance.fin));

        // The amount on this button is read from its text and not assumed. A text such as "+25
        // coins" splits into an empty part, 25 and coins, so the number has index 1.
        var more = Ui.TopPage!.Body.GetAllBelow<FilmOffer>().Single().Owner;
        Test.Tap(withFilm ? more : Test.Find("+25 coins"));
        // The player must get as many coins as the button promised, however long the ad takes.
        var promised = withFilm ? int.Parse(more.Get<ButtonLook>()!.Text!.Text.Split('+', ' ')[1]) : 25;
        Test.RunUntil(() => GameManager.instance.money > 1000, 8, "The coins");
        Assert.Equal((1000f + promised, withFilm),
            (GameManager.instance.money, EventSink.Current.RecentEvents.Any(sent => sent.Name == "VIP_Clicked")));
        Test.RunUntil(() => GameManager.instance.fin, 3, "The win");
    }

    [Fact]
    public void After_three_tries_without_a_win_a_rewarded_ad_brings_a_booster()
    {
        Lessons.SkipAll();
        (string Key, int Value)[] known = [("LEVEL", 30), ("RewardedBooster_Count", 3), ("RewardedBooster_Frequency", 3)];
        // The count of tries equals the frequency, both 3, which makes the offer due in this
        // level.
        foreach (var (key, value) in known)
            Stored.SetInt(key, value);
        finger.Play(Design("red red", "2 red", "12 green"));
        finger.Move(12, 13);
        Test.RunUntil(() => Test.Shows("Bubble"), 30, "The bubble");
        Test.Run(0.5);
        Test.Tap("Bubble");
        Test.Run(6);
        var bar = BoosterButtonControl.instance!;
        // The game chooses the booster, so the test asks the bar which one it is. It must be free
        // to use, and the ad counts towards the day's number.
        Assert.Equal(("For you!", BoosterState.Free, 1), (Page, bar.StateOf(bar.rewardedBoosterID), Stored.GetInt("RewardedBooster_DailyCount")));
    }

    /// <summary>Some pages open by themselves, possibly while the player is dragging a seat.</summary>
    [Fact]
    public void A_dragged_seat_returns_to_its_cell_when_a_page_opens()
    {
        finger.Play(Design("red", "12 red", "22 green"));
        // The seat is held halfway through a move when the page opens. Neither the release nor the
        // tap on 21 may move it while the level is paused, so it ends on 22, and -1 says that no
        // seat is held.
        Test.Press(finger.PointOf(22));
        Test.MoveTo(finger.PointOf(23));
        var page = Ui.Page("For you!").PauseLevel(PauseReason.Vip);
        page.Open();
        Test.Run(1);
        Test.Release();
        Test.Tap(finger.PointOf(21));
        page.Close();
        Test.Run(1);
        Assert.Equal((22, -1), (finger.Board.Seat(1).AnchorCell, finger.Board.HeldSeat));
    }

    /// <summary>Starts a level and makes the first move, which starts the clock.</summary>
    void MoveOnce()
    {
        Lessons.SkipAll();
        LevelManager.instance!.Add(OneMove());
        finger.Play(lastId, 30);
        finger.Move(16, 17);
    }

    /// <summary>
    /// Waits for the page of the lost level and then a little longer, so that callers can tap its
    /// buttons or look for offers at once.
    /// </summary>
    void RunOutOfTime()
    {
        Test.RunUntil(() => Page == "Time's up!", 70, "The end of the time");
        Test.Run(1.5);
    }
}
