using System.Globalization;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.PublisherSdk;

public class ExpressionParserTests
{
    static readonly Dictionary<string, object?> context = new()
    {
        ["level"] = 10, ["minutes"] = 61L, ["ltv"] = 0.5f, ["newSession"] = false, ["name"] = "abc def", ["five"] = "5", ["nothing"] = null,
    };

    [Theory]
    [InlineData("level >= 10 && minutes > 60", true)]
    [InlineData("ltv >= 0.5 || (level > 30 && !newSession)", true)]
    [InlineData("newSession&&level<30||level==10", true)]
    [InlineData("newSession && (level < 30 || level == 10)", false)]
    [InlineData("!newSession == true", true)]
    [InlineData("level!=10", false)]
    [InlineData("name == \"abc def\"", true)]
    [InlineData("five == 5", false)]
    [InlineData("nothing < 1", true)]
    [InlineData("(level > 1", true)]
    [InlineData("1", true)]
    [InlineData("0", false)]
    // What can't be understood doesn't hold.
    [InlineData("", false)]
    [InlineData("!", false)]
    [InlineData("!!newSession", false)]
    [InlineData("coins > 5", false)]
    [InlineData("level = 10", false)]
    [InlineData("level = 10 || true", false)]
    [InlineData("(level = 10) || true", true)]
    [InlineData("level 10", false)]
    [InlineData("name || true", false)]
    public void Conditions_mean_the_same_on_every_computer(string condition, bool holds)
    {
        CultureInfo.CurrentCulture = new("tr-TR");
        Assert.Equal(holds, ExpressionParser.EvaluateExpression(context, condition));
    }
}
