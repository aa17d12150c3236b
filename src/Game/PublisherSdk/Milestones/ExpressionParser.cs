/*
 * Decides whether a written condition holds for the values in a context, which TamberEventUtils
 * fills with the player's numbers. Tokenize cuts the text into tokens, ShuntingYard puts operators
 * behind their operands, and EvaluateRPN works through that order with a stack of values.
 * ApplyOperator computes one operator at a time, with helpers that read values as truths or
 * numbers. No state is kept between calls.
 */
using System.Globalization;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Evaluates conditions that the publisher writes, such as <c>level &gt;= 10 &amp;&amp; !newSession</c>. A condition is false if it
/// contains an unknown name or if an operator lacks a value.
/// </summary>
public static class ExpressionParser
{
    enum TokenType { Number, String, Boolean, Identifier, Operator, LeftParen, RightParen }

    readonly record struct Token(TokenType Type, string Value);

    /// <summary>Operators with a higher number are applied first.</summary>
    static readonly Dictionary<string, int> OperatorPrecedence = new()
    {
        ["||"] = 1, ["&&"] = 2, ["=="] = 3, ["!="] = 3, ["<"] = 4, [">"] = 4, ["<="] = 4, [">="] = 4, ["!"] = 5,
    };

    /// <param name="context">The names that the condition can use, with their values.</param>
    public static bool EvaluateExpression(IReadOnlyDictionary<string, object?> context, string expression) =>
        ShuntingYard(Tokenize(expression)) is { } ordered && EvaluateRPN(context, ordered);

    /// <summary>
    /// Collects letters in a word until a space, parenthesis or operator ends it. Signs and points
    /// don't end it, so -5 and 0.5 are single numbers, and level-5 is a single name.
    /// </summary>
    static List<Token> Tokenize(string expression)
    {
        var tokens = new List<Token>();
        var word = "";
        var isText = false;
        for (var i = 0; i < expression.Length; i++)
        {
            var letter = expression[i];
            if (letter == '"')
            {
                // A text is added here and not by EndWord, so that "" still counts as a value and
                // "10" stays a text instead of becoming a number.
                if (isText)
                    tokens.Add(new(TokenType.String, word.Trim('"')));
                // The opening quote stays in the word, so a text that is never closed ends up as a
                // name with a quote in it.
                word = isText ? "" : word + letter;
                isText = !isText;
            }
            else if (isText || !IsWordEnd(letter))
                word += letter;
            else
            {
                EndWord();
                if (letter is '(' or ')')
                    tokens.Add(new(letter == '(' ? TokenType.LeftParen : TokenType.RightParen, ""));
                else if (IsOperatorChar(letter))
                {
                    // Two neighbouring operator characters are taken as one operator, known or
                    // not: "&&!" gives && and !, but ">!" is a single unknown operator, so "a >
                    // !b" needs its space.
                    var length = i + 1 < expression.Length && IsOperatorChar(expression[i + 1]) ? 2 : 1;
                    tokens.Add(new(TokenType.Operator, expression.Substring(i, length)));
                    i += length - 1;
                }
            }
        }
        EndWord();
        return tokens;

        void EndWord()
        {
            if (word != "")
                tokens.Add(new(TypeOf(word), word));
            word = "";
        }
    }

    static TokenType TypeOf(string word)
    {
        if (word is "true" or "false")
            return TokenType.Boolean;
        return IsNumber(word) ? TokenType.Number : TokenType.Identifier;
    }

    static bool IsWordEnd(char letter) => char.IsWhiteSpace(letter) || letter is '(' or ')' || IsOperatorChar(letter);

    static bool IsOperatorChar(char letter) => letter is '!' or '&' or '<' or '=' or '>' or '|';
    static bool IsNumber(string word) => double.TryParse(word, CultureInfo.InvariantCulture, out _);

    /// <summary>
    /// Moves each operator behind its operands, in the order in which operators are applied. Returns null if this depends on the precedence
    /// of an unknown operator.
    /// </summary>
    static List<Token>? ShuntingYard(List<Token> tokens)
    {
        var ordered = new List<Token>();
        var waiting = new Stack<Token>();
        foreach (var token in tokens)
            switch (token.Type)
            {
                case TokenType.Operator:
                    while (waiting.TryPeek(out var before) && before.Type == TokenType.Operator)
                    {
                        if (!OperatorPrecedence.TryGetValue(before.Value, out var its)
                            || !OperatorPrecedence.TryGetValue(token.Value, out var own))
                            return null;
                        // Operators of equal rank are moved out too, so they group from the left.
                        // In level >= 10 && !newSession, && (2) moves >= (4) out, but ! (5) waits
                        // on top of &&. The result is level 10 >= newSession ! &&.
                        if (its < own)
                            break;
                        ordered.Add(waiting.Pop());
                    }
                    waiting.Push(token);
                    break;
                case TokenType.LeftParen:
                    waiting.Push(token);
                    break;
                case TokenType.RightParen:
                    // TryPop also removes the opening parenthesis, so parentheses never reach the
                    // result. A closing one without a partner moves out all waiting operators.
                    while (waiting.TryPop(out var inside) && inside.Type != TokenType.LeftParen)
                        ordered.Add(inside);
                    break;
                default:
                    ordered.Add(token);
                    break;
            }
        // A stack is listed from the top, in the same order as popping. The filter drops
        // parentheses that were never closed, so they act as if closed at the end.
        ordered.AddRange(waiting.Where(token => token.Type == TokenType.Operator));
        return ordered;
    }

    static bool EvaluateRPN(IReadOnlyDictionary<string, object?> context, List<Token> ordered)
    {
        var values = new Stack<object?>();
        foreach (var (type, text) in ordered)
        {
            object? value = text;
            switch (type)
            {
                case TokenType.Number:
                    value = double.Parse(text, CultureInfo.InvariantCulture);
                    break;
                case TokenType.Boolean:
                    value = text == "true";
                    break;
                case TokenType.Identifier:
                    // Both sides of an operator are evaluated, so an unknown name makes even "true
                    // || name" false.
                    if (!context.TryGetValue(text, out value))
                        return false;
                    break;
                case TokenType.Operator:
                    if (!values.TryPop(out var right))
                        return false;
                    object? left = null;
                    if (text != "!" && !values.TryPop(out left))
                        return false;
                    value = ApplyOperator(text, left, right);
                    break;
            }
            values.Push(value);
        }
        // Exactly one value must remain: "a b" without an operator leaves two and gives false.
        return values.Count == 1 && AsBoolean(values.Pop()) == true;
    }

    /// <summary>
    /// A text that can't be read as a truth makes !, &amp;&amp; and || false: both !"abc" and true
    /// || "abc" are false.
    /// </summary>
    static bool ApplyOperator(string sign, object? left, object? right) => sign switch
    {
        "!" => AsBoolean(right) == false,
        "&&" => AsBoolean(left) is { } a && AsBoolean(right) is { } b && a && b,
        "||" => AsBoolean(left) is { } a && AsBoolean(right) is { } b && (a || b),
        "==" => AreEqual(left, right),
        "!=" => !AreEqual(left, right),
        "<" => Compare(left, right) < 0,
        ">" => Compare(left, right) > 0,
        "<=" => Compare(left, right) <= 0,
        ">=" => Compare(left, right) >= 0,
        _ => false,
    };

    /// <summary>Returns null for a text that is neither "true" nor "false".</summary>
    static bool? AsBoolean(object? value) => value switch
    {
        null => false,
        bool truth => truth,
        string text => bool.TryParse(text, out var truth) ? truth : null,
        _ => AsNumber(value) != 0,
    };

    /// <summary>
    /// Brings number types to double, so that an int 10 from the context equals a written 10.
    /// Truths and texts give null, even "10".
    /// </summary>
    static double? AsNumber(object? value) => value is int or long or float or double or decimal ? Convert.ToDouble(value) : null;

    /// <summary>
    /// Unless both values are numbers, type and content must match: "10" == 10 and true == 1 are
    /// false.
    /// </summary>
    static bool AreEqual(object? left, object? right) =>
        AsNumber(left) is { } a && AsNumber(right) is { } b ? a == b : Equals(left, right);

    /// <summary>
    /// Null sorts before other values, and false before true. A number and a text are compared as
    /// texts: 10 &lt; "9" is true, because the character 1 sorts before 9.
    /// </summary>
    static int Compare(object? left, object? right) => (left, right) switch
    {
        (null, null) => 0,
        (null, _) => -1,
        (_, null) => 1,
        (bool a, bool b) => a.CompareTo(b),
        _ when AsNumber(left) is { } a && AsNumber(right) is { } b => a.CompareTo(b),
        _ => string.CompareOrdinal(AsText(left), AsText(right)),
    };

    static string? AsText(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture);
}
