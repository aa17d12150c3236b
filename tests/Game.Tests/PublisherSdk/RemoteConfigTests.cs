/*
 * Checks how remote settings are merged and converted, and covers the helpers for logging, file
 * storage, languages and countries. The field initialisers run in order, so the world exists
 * before the config is fetched. Most tests put a text in under a key and read it back through a
 * typed getter, whose default shows that the text was refused.
 */
using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Pipes;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.PublisherSdk;

public sealed class RemoteConfigTests : IDisposable
{
    readonly TestWorld test = new();
    readonly RemoteConfig config = RemoteConfig.GetInstance();

    public void Dispose() => test.Dispose();

    [Fact]
    public void New_remote_settings_change_only_the_keys_that_they_name_even_if_damaged()
    {
        Assert.Equal((7, "NOT_TAGGED"), (config.GetInt("a", 7), config.UserTag));

        // Keys and values are paired by position. The null counts as no value, and of the two
        // entries for "b" the later one wins, which gives "3".
        config.Init("""{"tag":"A","data":{"keys":["a","empty","b","b"],"values":["1",null,"2","3"]}}""");
        Assert.Equal("x", config.Get("empty", "x"));
        // There is one value for two keys: "a" becomes "9", "c" stays unset, and "b" keeps its "3"
        // because it isn't named.
        config.Init("""{"tag":"B","data":{"keys":["a","c"],"values":["9"]}}""");
        foreach (var junk in (string[])["", "null", "junk", "[]", """{"data":{"keys":[null],"values":["1"]}}"""])
            config.Init(junk);

        Assert.Equal(("9", "3", "none"), (config.Get("a", ""), config.Get("b", ""), config.Get("c", "none")));
        Assert.Contains(test.LogLines, line => line.Contains("can't be read"));
    }

    [Fact]
    public void Values_do_not_depend_on_the_culture_and_unsuitable_ones_give_the_default()
    {
        // Turkish writes decimals with a comma and has its own casing of the letter i, so parsing
        // by the current culture would show up here.
        CultureInfo.CurrentCulture = new CultureInfo("tr-TR");
        string? Value(string text, Func<object> read)
        {
            config.Set("k", text);
            // The invariant culture keeps the result comparable; the Turkish one would write 2.5
            // as "2,5".
            return Convert.ToString(read(), CultureInfo.InvariantCulture);
        }

        Assert.Equal("False", Value(" False ", () => config.GetBool("k", true)));
        Assert.Equal("True", Value("0", () => config.GetBool("k", true)));
        Assert.Equal("42", Value(" 42 ", () => config.GetInt("k", -1)));
        Assert.Equal("-1", Value("42.0", () => config.GetInt("k", -1)));
        // This exceeds the largest int, 2147483647, and must give the default instead of wrapping
        // round. GetLong can hold it.
        Assert.Equal("-1", Value("3000000000", () => config.GetInt("k", -1)));
        Assert.Equal("3000000000", Value("3000000000", () => config.GetLong("k", -1)));
        Assert.Equal("2.5", Value("2.5", () => config.GetFloat("k", 0)));
        Assert.Equal("7", Value("NaN", () => config.GetFloat("k", 7)));
        Assert.Equal("1000.5", Value("1,000.5", () => config.GetDouble("k", 0)));
        Assert.Equal("", Value("", () => config.Get("k", "default")));
    }

    /// <summary>
    /// An unreadable list entry discards the whole record, even its valid maxLevel, and the
    /// defaults give 45. A null list leaves the record readable: maxLevel stays 3 and the default
    /// multiplier 3 applies, which gives 9.
    /// </summary>
    [Theory]
    [InlineData("", 45)]
    [InlineData("null", 45)]
    [InlineData("junk", 45)]
    [InlineData("""{"maxLevel":3,"multiplierList":[1,"x"]}""", 45)]
    [InlineData("""{"maxLevel":3,"multiplierList":null}""", 9)]
    public void A_record_that_cannot_be_read_has_its_defaults(string text, int sum)
    {
        config.Set("k", text);
        var settings = config.GetRecord<MiniGameRemoteSettings>("k");
        Assert.Equal(sum, settings.maxLevel * settings.Multipliers[1]);
    }

    [Fact]
    public void Messages_reach_the_crash_report_at_each_log_level_but_the_log_only_at_debug()
    {
        HadrixLog.Log("Init", "quiet");
        HadrixLog.UpdateLogLevel(HadrixLogLevel.Debug);
        HadrixLog.Log("Init", "loud");

        Assert.DoesNotContain(test.LogLines, line => line.Contains("quiet"));
        Assert.Contains("<Init> loud", test.LogLines);
        // The change of level leaves a breadcrumb of its own between the two messages.
        Assert.Equal(["INFO|Init|quiet", "CONFIG|HadrixLog|Log level updated from Prod to: Debug", "INFO|Init|loud"],
            CrashReport.Current.Breadcrumbs);

        CrashReport.Current.SetKey("level", "12");
        // Both errors are announced before the call that causes them. The second is an earlier
        // breadcrumb, which the critical error brings along.
        test.ExpectError("<Storage> lost");
        test.ExpectError("INFO|Init|quiet");
        HadrixLog.LogError("Storage", "lost", isCritical: true);
    }

    [Fact]
    public void Texts_and_numbers_can_be_stored_in_a_file_that_is_named_after_an_address()
    {
        // The first address has characters that file names can't contain, and the second is far
        // too long for one.
        var names = new[] { "https://a.example/??>?", "https://a.example/" + new string('x', 5000) }.Select(Utils.GetFileNameFromUrl).ToArray();
        Assert.All(names, name => Assert.Matches("^[A-Za-z0-9_-]{1,120}$", name));

        Utils.SaveToFile(names[0], " 1712 ");
        Assert.Equal((" 1712 ", 1712), (Utils.ReadFromFile(names[0]), Utils.ReadLongFromFile(names[0], 5)));
        Utils.SaveToFile(names[0], "abc");
        // Text that isn't a number and a missing file both give the default.
        Assert.Equal((5, 5), (Utils.ReadLongFromFile(names[0], 5), Utils.ReadLongFromFile("missing", 5)));
    }

    /// <summary>
    /// The code isn't simply the culture's language part: Hebrew has the older IW, "be" gives BY,
    /// "nb" gives NO, and Chinese falls back to EN.
    /// </summary>
    [Theory]
    [InlineData("he-IL", "IW")]
    [InlineData("be-BY", "BY")]
    [InlineData("zh-CN", "EN")]
    [InlineData("tr-TR", "TR")]
    [InlineData("nb-NO", "NO")]
    public void Languages_have_the_codes_that_the_services_know(string culture, string code) =>
        Assert.Equal(code, Utils.GetISOCODE(new CultureInfo(culture)));

    [Fact]
    public void Lower_case_codes_of_European_countries_are_recognised_on_a_Turkish_computer()
    {
        // In this culture "it" gets a dotted capital İ in upper case, which wouldn't match "IT".
        CultureInfo.CurrentCulture = new CultureInfo("tr-TR");
        Assert.Equal([true, true, false, false], new[] { "gb", "it", "", "US" }.Select(Utils.IsEeaCountry));
    }
}
