/*
 * Stores a made-up history of tries, opens a level and reads how many seconds the clock starts
 * with. The history is a JSON list under "TryToPassData" with the newest level first, and it must
 * be stored before finger.Play, which sets the time. Other tests win levels to see how that list
 * is written, and set the difficulty group to see when a change is reported.
 */
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Play;

/// <summary>Checks how much time levels give to players of different skill.</summary>
public sealed class DifficultyTests
{
    /// <summary>
    /// Levels 33 and 31 have both tries and global figures. Their mean p30, p50 and p80 are 1.5, 2
    /// and 3. The tries in "1 1 2 2 2" average 1.5 there and give segment 2, and those in "1 1 2 3
    /// 4" average 2 and give segment 3, so these rows sit right on the limits.
    /// </summary>
    [Theory]
    [InlineData("1 1 1 1", true, 123, 125, 1)]
    [InlineData("1 1 1 1 1", true, 120, 110, 1)]
    [InlineData("1 1 1 1 1", true, 30, 30, 1)]
    [InlineData("1 1 2 2 2", true, 120, 115, 2)]
    [InlineData("1 1 2 3 4", true, 120, 125, 3)]
    [InlineData("4 4 4 4 4", true, 120, 130, 4)]
    [InlineData("1 1 1 1 2", false, 120, 130, 4)]
    public void Time_depends_on_the_tries_that_recent_levels_took(string attempts, bool isCompared, int seconds, int expected, int segment)
    {
        using var finger = new Finger();
        var stored = finger.Test.World.Preferences;
        RemoteManager.instance!.levelSegmentationSettings = new() { isActive = true };
        stored.SetInt("LEVEL", 40);
        // The first number belongs to level 34, the next to 33 and so on. The null at the end
        // imitates the empty places of a stored list.
        stored.SetString("TryToPassData", $$"""
            {"list":[{{string.Join(',', attempts.Split(' ').Select((tries, i) => $$"""{"level":{{34 - i}},"tryToPass":{{tries}}}"""))}},null]}
            """);
        // The entry for level 35 is ignored, as the player hasn't won that level lately.
        RemoteConfig.GetInstance().Set("TryToPassGlobalData", isCompared
            ? """{"list":[{"level":31,"p30":1.4,"p50":1.8,"p80":2},{"level":33,"p30":1.6,"p50":2.2,"p80":4},{"level":35,"p30":9,"p50":9,"p80":9}]}"""
            : null);
        finger.Play(411, seconds);
        // The segment defaults to 1 when nothing is stored, so an expected 1 doesn't show that a
        // value was written.
        Assert.Equal((expected, segment), (UIManager.instance!.totalSeconds, stored.GetInt("DynamicDifficultySegment", 1)));
    }

    /// <summary>
    /// Uses the settings that the game ships with. Players who haven't lost lately get a little less time than usual, and those who have
    /// often lost get more.
    /// </summary>
    [Theory]
    [InlineData(30, 0, 180)]
    [InlineData(30, 1, 200)]
    [InlineData(30, 2, 210)]
    [InlineData(30, 20, 220)]
    [InlineData(100, 1, 200)]
    [InlineData(300, 0, 180)]
    [InlineData(300, 1, 200)]
    [InlineData(300, 4, 200)]
    [InlineData(300, 20, 220)]
    public void Players_who_lost_in_the_last_ten_levels_get_the_usual_time_or_more(int level, int lost, int expected)
    {
        using var finger = new Finger();
        var stored = finger.Test.World.Preferences;
        stored.SetInt("LEVEL", level);
        // The integer division spreads the losses so that the last ten levels add up to exactly
        // the given number. For 4, levels 7 to 10 back took two tries and the six after them one;
        // for 20, all ten took three.
        stored.SetString("TryToPassData", $$"""
            {"list":[{{string.Join(',', Enumerable.Range(1, 20).Select(i => $$"""{"level":{{level - i}},"tryToPass":{{1 + (lost + i - 1) / 10}}}"""))}}]}
            """);
        finger.Play(411, 200);
        Assert.Equal(expected, UIManager.instance!.totalSeconds);
    }

    /// <summary>The whole list of won levels is stored again with every win, so it mustn't grow without a limit.</summary>
    [Theory]
    [InlineData(20, 20)]
    [InlineData(1000, 100)]
    public void The_last_won_levels_are_remembered_but_at_most_100_of_them(int wanted, int count)
    {
        using var finger = new Finger();
        var stored = finger.Test.World.Preferences;
        RemoteManager.instance!.levelSegmentationSettings = new() { isActive = true, segmentationInterval = wanted };
        for (var level = 40; level < 43; level++)
        {
            stored.SetInt("LEVEL", level);
            finger.Play(411);
            // Ends the level as won without any moves, so each of the three levels is recorded
            // with one try.
            GameManager.instance!.CheckEndGame();
        }
        var won = stored.GetString("TryToPassData");
        Assert.StartsWith("""{"list":[{"level":42,"tryToPass":1},{"level":41,"tryToPass":1},{"level":40,"tryToPass":1},null,""", won);
        // Counts entries of both sorts: the three wins split into 3 pieces, and 17 nulls into 18,
        // so 3 + 18 - 1 = 20.
        Assert.Equal(count, won.Split("},{").Length + won.Split("null").Length - 1);
    }

    [Fact]
    public void A_change_of_the_players_difficulty_group_is_reported_once()
    {
        using var finger = new Finger();
        finger.Play(411);
        var sent = new List<string>();
        // Listens only after the level has started, so that events from the start aren't counted.
        // Setting 1 changes nothing, the first 3 is the one change, and the second 3 repeats it.
        EventSink.Current.Sent += it => sent.Add(it.Name);
        foreach (var segment in (int[])[1, 3, 3])
            GameManager.instance!.DynamicDifficultySegment = segment;
        Assert.Equal((3, 1), (GameManager.instance!.DynamicDifficultySegment, sent.Count(name => name == "DynamicDifficultySegmentChanged")));
    }
}
