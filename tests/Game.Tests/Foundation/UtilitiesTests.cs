/*
 * Checks the helpers for saved records, preferences, level files, durations, dates, number
 * formats, shuffling and small animations. Many tests pin down what a helper returns for missing,
 * damaged or borderline input, since its callers get a default value in place of an exception in
 * many of these cases. Some set the culture of the thread or of the test world to show which of
 * the two a result depends on. The tests are independent of each other and share just the world.
 */
using System.Globalization;
using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Tests.Foundation;

public sealed class UtilitiesTests : IDisposable
{
    readonly TestWorld test = new();

    public void Dispose() => test.Dispose();

    /// <summary>
    /// Its initial values are the defaults that a damaged text must fall back to. JsonHelper writes
    /// the two fields and leaves out the property Title, whereas the records stored by Database
    /// include it.
    /// </summary>
    public sealed class Note
    {
        public int count = 3;
        public List<string> lines = ["first"];
        public string Title { get; set; } = "Note";
    }

    /// <summary>
    /// A damaged text is rejected as a whole: in the fourth and fifth rows the readable count of 5
    /// is dropped too. A list that is null is no damage, so the last row keeps the 5 and gets the
    /// default list.
    /// </summary>
    [Theory]
    [InlineData(null, 3, "")]
    [InlineData("  ", 3, "")]
    [InlineData("null", 3, "gave nothing for type Note")]
    [InlineData("""{"count":5,"lines":null""", 3, "failed for type Note")]
    [InlineData("""{"count":5,"lines":[null]}""", 3, "failed for type Note")]
    [InlineData("""{"count":5,"lines":null}""", 5, "")]
    public void A_saved_record_has_its_defaults_when_its_text_is_missing_or_damaged(string? json, int count, string warning)
    {
        var note = VeskoJSON.FromJson<Note>(json);
        Assert.Equal((count, "first", "Note"), (note.count, note.lines[0], note.Title));
        Assert.Equal(warning != "", test.LogLines.Exists(line => line.Contains(warning) && warning != ""));
        Assert.Equal(count, JSON.FromJson<Note>(json).count);
    }

    [Fact]
    public void A_list_is_written_to_JSON_inside_a_record_and_can_be_read_back()
    {
        var json = JsonHelper.ToJson([new Note { count = 1 }, new Note { count = 2 }]);
        Assert.Equal("""{"Items":[{"count":1,"lines":["first"]},{"count":2,"lines":["first"]}]}""", json);
        Assert.Equal([1, 2], JsonHelper.FromJson<Note>(json).Select(note => note.count));
        // An array without the surrounding record gives an empty result, not an exception.
        Assert.Empty(JsonHelper.FromJson<Note>("[1,2]"));
    }

    [Fact]
    public void Preferences_are_stored_and_read_by_the_type_of_the_value()
    {
        // With add, a number is added to the stored one and a text is appended to it, so two calls
        // give 10 and "ab".
        Database.Pref("coins", 5, add: true);
        Database.Pref("coins", 5, add: true);
        Database.Pref("text", "a", add: true);
        Database.Pref("text", "b", add: true);
        Database.Pref("money", 2.5f);
        // The literal is a double, for which nothing is stored that Pref<int> could find; the call
        // doesn't throw either.
        Database.Pref("ignored", 2.5);

        Assert.Equal((10, "ab", 2.5f), (Database.Pref<int>("coins"), Database.Pref<string>("text"), Database.Pref<float>("money")));
        // Without a stored value the caller's default applies, or else 0 for a number and an empty
        // text, not null, for a string.
        Assert.Equal((7, 0, ""), (Database.Pref<int>("none", 7), Database.Pref<int>("none"), Database.Pref<string>("none")));
        Assert.False(Database.Pref<int>("ignored", out _));
        Assert.True(Database.Pref<int>("coins", out int coins) && coins == 10);
    }

    [Fact]
    public void A_long_record_is_stored_in_pieces_and_can_be_read_back()
    {
        var stored = test.World.Preferences;
        Database.SaveJsonToPref("note", new Note { Title = new('x', 20_000) });
        // Pieces hold up to 8192 characters. Two of them cover 16,384, and the rest of the 20,000
        // and the JSON around them go into a third.
        Assert.Equal(3, stored.GetInt("note_totalChunks"));
        Assert.Equal(8192, stored.GetString("note_chunk_0").Length);
        Assert.Equal(20_000, Database.LoadJsonFromPref<Note>("note")?.Title.Length);

        // The short record replaces a long one under the same key. Reading must not join pieces
        // left from the long one, or the text would be damaged.
        Database.SaveJsonToPref("note", new Note());
        Assert.Equal("Note", Database.LoadJsonFromPref<Note>("note")?.Title);
        Assert.Null(Database.LoadJsonFromPref<Note>("never saved"));
    }

    [Fact]
    public void Trimming_a_level_removes_default_values_and_a_second_trim_changes_nothing()
    {
        const string full = """
            {"ID":7,"moveCount":0,"secondDoor":false,"customerSiralistesi":[{"customerSiralistesi":3,"id":0},
            {"customerSiralistesi":0,"id":3}],"coloredGridDatas":[{"colorIndex":1,"seatNumber":0}],"seatAltList":[]}
            """;
        // Zeros, false, empty lists and line breaks disappear at every depth. An entry of a list
        // stays even if it loses a property, because its position in the list counts.
        var trimmed = GameExtensions.TrimJSON(full);
        Assert.Equal(
            """{"ID":7,"customerSiralistesi":[{"customerSiralistesi":3},{"id":3}],"coloredGridDatas":[{"colorIndex":1}]}""",
            trimmed);
        Assert.Equal(trimmed, GameExtensions.TrimJSON(trimmed));
    }

    /// <summary>
    /// The rows sit on the borders between units. Offers change to a larger unit after the border,
    /// so an hour is still "60m 00s", whereas events change exactly on it. Zero is a time for
    /// offers but "Finished" for events.
    /// </summary>
    [Theory]
    // Columns: seconds left, the text on an offer, the text on an event.
    [InlineData(0, "00m 00s", "Finished")]
    [InlineData(59, "00m 59s", "0m 59s")]
    [InlineData(3600, "60m 00s", "1h 0m")]
    [InlineData(3660, "1h 01m", "1h 1m")]
    [InlineData(86400, "24h 00m", "1d 0h")]
    [InlineData(90000, "1d 01h", "1d 1h")]
    public void Offers_and_events_write_the_time_left_in_different_ways(int seconds, string offer, string happening) =>
        Assert.Equal((offer, happening),
            (Helper.FormatTimeLeft(TimeSpan.FromSeconds(seconds)), DateTimeHelper.FormatRemainingTime(TimeSpan.FromSeconds(seconds))));

    [Fact]
    public void Durations_starts_of_weeks_and_progress_are_calculated_correctly()
    {
        // The input is in minutes, and a part that is zero is left out unless the whole time is
        // zero.
        Assert.Equal(["0h", "45m", "1h", "1h 15m"], new[] { 0, 45, 60, 75 }.Select(Helper.ConvertToTime));

        var wednesday = new DateTime(2024, 5, 15, 15, 30, 0);
        // The result is midnight of the latest such weekday, the day itself included. For a
        // Wednesday and weeks that begin on Thursday, that is six days back.
        Assert.Equal(new DateTime(2024, 5, 13), Helper.StartOfWeek(wednesday, DayOfWeek.Monday));
        Assert.Equal(wednesday.Date, Helper.StartOfWeek(wednesday, DayOfWeek.Wednesday));
        Assert.Equal(new DateTime(2024, 5, 9), Helper.StartOfWeek(wednesday, DayOfWeek.Thursday));

        // The span lasts three hours, so one hour gives 33 of 100, rounded down. Times before the
        // start or after the end are held at 0 and 100.
        int Progress(int hours) => DateTimeHelper.CalculateProgress(wednesday, wednesday.AddHours(3), wednesday.AddHours(hours), 100);
        Assert.Equal([0, 0, 33, 100, 100], new[] { -1, 0, 1, 3, 9 }.Select(Progress));
    }

    [Fact]
    public void Numbers_times_and_weekdays_do_not_depend_on_the_culture_of_the_computer()
    {
        // German writes a decimal comma, so a helper that used the current culture would give
        // "1,5K" or misread "0.5".
        CultureInfo.CurrentCulture = new("de-DE");
        Assert.Equal(["999", "1.5K", "1M", "2.3M"], new[] { 999f, 1500, 1_000_000, 2_345_678 }.Select(GameExtensions.FormatNumber));
        // Hours appear from 3600 seconds on and are not split into days: 93,784 seconds are 26
        // hours, 3 minutes and 4 seconds.
        Assert.Equal(["00:45", "05:03", "01:00:00", "26:03:04"],
            new[] { 45, 303, 3600, 93784 }.Select(seconds => GameExtensions.ConvertTimeSpanAsHoursToText(TimeSpan.FromSeconds(seconds))));
        // A year counts as 365 days and a month as 30, so 400 days are 1 year, 1 month and 5 days.
        Assert.Equal(new(1, 1, 5, 5, 0, 0), TimeControl.GetDateDifference(new(400, 5, 0, 0)));
        Assert.Equal([3, -1, 20], RemoteValues.GetIntSplit(GameExtensions.GetSaveString([3, -1, 20]), ','));
        Assert.Equal([0.5f, 2], RemoteValues.GetFloatSplit("0.5;2", ';'));
        Assert.Throws<FormatException>(() => RemoteValues.GetIntSplit("1;x", ';'));

        // If the day already is the wanted weekday, both methods return it unchanged. The time of
        // day is kept in all cases.
        var monday = new DateTime(2024, 5, 13, 15, 30, 0);
        Assert.Equal((monday, monday.AddDays(2)),
            (GameExtensions.GetNextWeekday(monday, DayOfWeek.Monday), GameExtensions.GetNextWeekday(monday, DayOfWeek.Wednesday)));
        Assert.Equal((monday, monday.AddDays(-5)),
            (GameExtensions.GetPreviousWeekday(monday, DayOfWeek.Monday), GameExtensions.GetPreviousWeekday(monday, DayOfWeek.Wednesday)));

        test.World.Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("here", TimeSpan.FromHours(3), "here", "here");
        Assert.Equal((new(2024, 5, 13, 15, 30, 0), new(2024, 5, 13, 18, 30, 0)),
            (Helper.UnixSecondsToDateTime(1715614200), Helper.UnixSecondsToDateTime(1715614200, local: true)));
    }

    [Fact]
    public void Shuffling_a_list_can_give_every_order_and_loses_nothing()
    {
        var orders = new HashSet<string>();
        // A fair shuffle misses one of the six orders in 300 attempts with a chance far below one
        // in a billion, so the test is random but stable.
        for (var i = 0; i < 300; i++)
        {
            List<int> list = [1, 2, 3];
            VeskoUtils.ShuffleList(list);
            orders.Add(string.Concat(list));
        }
        Assert.Equal(["123", "132", "213", "231", "312", "321"], orders.Order());
    }

    /// <summary>
    /// The first two rows are in the computer's own format, where the culture decides whether the
    /// day or the month comes first. The last has an offset: 12:00 at +02:00 is 10:00 UTC.
    /// </summary>
    [Theory]
    [InlineData("en-US", "5/1/2024 10:00:00 AM")]
    [InlineData("tr-TR", "1.05.2024 10:00:00")]
    [InlineData("tr-TR", "2024-05-01 10:00:00")]
    [InlineData("de-DE", "2024-05-01T12:00:00.0000000+02:00")]
    public void Stored_dates_can_be_read_in_the_format_of_the_game_or_of_the_computer(string culture, string text)
    {
        test.World.Culture = new(culture);
        Assert.Equal(new(2024, 5, 1, 10, 0, 0), DateTimeHelper.ParseCached(text));
        // An unreadable text gives a date in 2099 and no exception.
        Assert.Equal(2099, DateTimeHelper.ParseCached("soon").Year);
        Assert.Equal("2024-05-01 10:00:00", DateTimeHelper.ToText(new(2024, 5, 1, 10, 0, 0)));
    }

    [Fact]
    public void Names_of_countries_do_not_depend_on_the_language_of_the_computer()
    {
        // In Turkish, the capital of "i" is "İ". A conversion to capitals that followed the
        // culture would turn "in" into a code that matches no country.
        CultureInfo.CurrentCulture = new("tr-TR");
        Assert.Equal(["Türkiye", "Germany", "India", "Local", "Local", "Local"],
            new[] { "tr", "de", "in", "", "ZZ", null }.Select(CountryCodeConverter.ConvertCodeToCountry));

        test.World.Culture = new("de-AT");
        // The code comes from the region of the culture, not from its language.
        Assert.Equal("AT", CountryCodeConverter.HomeCode);
    }

    [Fact]
    public void A_reward_flies_in_an_arc_and_a_waiting_action_runs_when_it_has_landed()
    {
        var icon = new SceneObject("Icon");
        var host = icon.Add<Camera>();
        var landed = false;
        VeskoUtils.WaitFor(host, () => icon.Position.X >= 2, () => landed = true);

        Helper.DOVectorJump(icon, new(2, 0, 0), new(0, 5, 0), jumpheight: 3, duration: 1);
        var highest = 0f;
        for (var i = 0; i < 60; i++)
        {
            // Checked before every frame, so the waiting action may not run early. The short run
            // after the loop gives the wait time to notice the landing.
            Assert.False(landed);
            test.RunFrame();
            highest = Math.Max(highest, icon.Position.Y);
        }
        test.Run(0.1);

        // The peak follows jumpheight, not the length of the vector, which is 5. A frame may miss
        // the exact top, hence the small margin.
        Assert.InRange(highest, 2.9f, 3);
        Assert.Equal((new Vector3(2, 0, 0), true), (icon.Position, landed));
        // With a zero vector there is no arc, and halfway lies the middle of the straight line.
        Assert.Equal(new(1, 0, 0), Helper.CalcJumpVector(default, new(2, 0, 0), 0.5f, default, 3));
        Assert.Equal((15, 75), (VeskoUtils.ChangeRange(0.5f, 1, 0, 20, 10), GameExtensions.Remap(0.5f, 0, 1, 50, 100)));
    }
}
