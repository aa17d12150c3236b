/*
 * Evaluates conditions against a fixed set of named values and compares each result with the
 * expected one. The values have different types, among them a whole number, a fraction, a text and
 * null, so the cases also show how types are compared.
 */
using System.Globalization;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.PublisherSdk;

public class ExpressionParserTests
{
    static readonly Dictionary<string, object?> context = new()
    {
        ["level"] = 10, ["minutes"] = 61L, ["ltv"] = 0.5f, ["newSession"] = false, ["name"] = "abc def", ["five"] = "5", ["nothing"] = null,
    };

    /// <summary>
    /// "&amp;&amp;" binds more strongly than "||": false &amp;&amp; x || true is true, while the
    /// same with parentheses around the "||" is false. The text "5" doesn't equal the number 5,
    /// null counts as less than 1, and a missing closing parenthesis is tolerated.
    /// </summary>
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
    // A condition that can't be understood is false. In "(level = 10) || true", that applies only to the part in parentheses.
    [InlineData("", false)]
    [InlineData("!", false)]
    [InlineData("!!newSession", false)]
    [InlineData("coins > 5", false)]
    [InlineData("level = 10", false)]
    [InlineData("level = 10 || true", false)]
    [InlineData("(level = 10) || true", true)]
    [InlineData("level 10", false)]
    [InlineData("name || true", false)]
    public void Conditions_are_evaluated_correctly_even_on_a_Turkish_computer(string condition, bool isTrue)
    {
        // Turkish writes fractions with a comma, so reading "0.5" by the computer's own rules
        // would go wrong.
        CultureInfo.CurrentCulture = new("tr-TR");
        Assert.Equal(isTrue, ExpressionParser.EvaluateExpression(context, condition));
    }
}
