/*
 * Tests two ways between objects and JSON. RecordJson works on public fields, and either
 * overwrites a record completely as told or leaves it untouched; ObjectJson works on properties
 * and calls their setters. The record tests compare the written text with Defaults, so a change of
 * any field shows up there.
 */
using Newtonsoft.Json;

namespace CoachHop.Engine.Tests.Data;

public class JsonTests
{
    public enum Kind { Seats, Holes }

    public class Base
    {
        public int level = 1;
    }

    public class Prize
    {
        public int coins;
        public float bonus = 1.5f;
    }

    /// <summary>
    /// Its fields cover the kinds of values a record may hold. The two properties must not appear
    /// in the JSON, and the inherited level comes first.
    /// </summary>
    public sealed class Settings : Base
    {
        public string name = "Default";
        public bool isActive;
        public Kind kind = Kind.Holes;
        public float speed = 1;
        public List<int> days = [1, 2];
        public Prize prize = new() { coins = 10 };
        public Prize[] prizes = [];
        /// <summary>
        /// Holes come first although their number is higher, which shows that the order of
        /// insertion is kept.
        /// </summary>
        public OrderedDictionary<Kind, int> counts = new() { [Kind.Holes] = 3, [Kind.Seats] = 4 };
        public int Doubled => level * 2;
        public int Property { get; set; }
    }

    /// <summary>
    /// Enums are written as numbers, whole floats with ".0", and the dictionary as a list of pairs
    /// inside an object.
    /// </summary>
    const string Defaults =
        """{"level":1,"name":"Default","isActive":false,"kind":1,"speed":1.0,"days":[1,2],"prize":{"coins":10,"bonus":1.5},"prizes":[]""" +
        ""","counts":{"_serializedList":[{"Key":1,"Value":3},{"Key":0,"Value":4}]}}""";

    [Fact]
    public void A_record_is_written_field_by_field_in_declared_order_and_reads_back_equal()
    {
        Assert.Equal(Defaults, RecordJson.Write(new Settings()));
        Assert.Equal(Defaults, RecordJson.Write(RecordJson.Read<Settings>("{}")!));
        Assert.Equal(Defaults, RecordJson.Write(RecordJson.Read<Settings>(Defaults)!));
        // Reading an empty text gives null, whereas overwriting from one throws.
        Assert.Null(RecordJson.Read<Settings>(""));
    }

    [Fact]
    public void Overwriting_a_record_changes_only_fields_that_the_text_names()
    {
        var settings = new Settings();
        var prize = settings.prize;

        // The prize is filled in place, so its bonus stays 1.5, while the list and the dictionary
        // are replaced, not added to. A null leaves the name as it was, and the unknown "new" is
        // ignored.
        RecordJson.Overwrite(
            """{"prize":{"coins":99},"days":[7],"counts":{"_serializedList":[{"Key":0,"Value":1}]},"name":null,"new":1}""", settings);

        Assert.Same(prize, settings.prize);
        Assert.Equal(
            Defaults.Replace(":10,", ":99,").Replace("[1,2]", "[7]")
                .Replace("""{"Key":1,"Value":3},{"Key":0,"Value":4}""", """{"Key":0,"Value":1}"""),
            RecordJson.Write(settings));
    }

    /// <summary>
    /// Many of these texts begin with a valid level of 5 before the flaw. A reader that wrote
    /// straight into the record would leave that 5 behind, and the comparison with Defaults would
    /// fail.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("junk")]
    [InlineData("[1]")]
    [InlineData("""{"level":5,"name":"Half""")]
    [InlineData("""{"level":5,"speed":"fast"}""")]
    [InlineData("""{"level":5,"counts":{"_serializedList":[{"Key":0}]}}""")]
    [InlineData("""{"level":5,"counts":[3]}""")]
    [InlineData("""{"level":5,"prizes":[{"coins":1},null]}""")]
    [InlineData("""{"level":5} and more""")]
    public void A_text_that_cannot_be_read_leaves_the_record_as_it_was(string text)
    {
        var settings = new Settings();

        Assert.ThrowsAny<JsonException>(() => RecordJson.Overwrite(text, settings));

        Assert.Equal(Defaults, RecordJson.Write(settings));
    }

    /// <summary>
    /// The getters give fixed values and the setters just take notes, so a call can't be hidden by
    /// a value that happens to be equal.
    /// </summary>
    sealed class Save
    {
        public List<string> Calls { get; } = [];
        public int Level { get => 3; set => Calls.Add($"Level {value}"); }
        public int Coins { get => 4; set => Calls.Add($"Coins {value}"); }
        public List<int> Days { get => [1, 2]; set => Calls.Add($"Days {string.Join(' ', value)}"); }
    }

    [Fact]
    public void Filling_an_object_calls_only_the_setters_of_members_that_the_text_names()
    {
        var save = new Save();
        ObjectJson.Fill("""{"Days":[5],"Level":8}""", save);

        // The setters run in the order of the text, not of declaration. Days receives 5 alone, so
        // the list from the getter isn't extended to 1 2 5.
        Assert.Equal(["Days 5", "Level 8"], save.Calls);
        Assert.Equal("""{"Calls":[],"Level":3,"Coins":4,"Days":[1,2]}""", ObjectJson.Write(new Save()));
    }
}
