namespace CoachHop.Game.Economy;

/// <summary>
/// What products give besides their contents in Products.json. A feature that sells something of its own has a line for each product: the
/// action runs in the frame in which the purchase is stored, in whatever scene, and gets the place at which it was asked for. It stores and
/// shows nothing.
/// </summary>
/// <example>
/// <code>
/// ["tramloop_battlepass"] = BattlePass.Unlock,
/// </code>
/// </example>
public static class ProductExtras
{
    public static IReadOnlyDictionary<string, Action<string>> All { get; } = new Dictionary<string, Action<string>>
    {
    };
}
