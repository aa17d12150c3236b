using CoachHop.Engine;
using CoachHop.Game.EventsProgression;

namespace CoachHop.Game.Economy;

/// <summary>
/// What products give besides their contents in Products.json. A feature that sells something of its own has a line for each product: the
/// action runs in the frame in which the purchase is stored, in whatever scene, and gets the place at which it was asked for.
/// </summary>
/// <example>
/// <code>
/// ["tramloop_battlepass"] = new(BattlePass.Unlock, PassOffer.ShowContents, Kinds: 3),
/// </code>
/// </example>
public static class ProductExtras
{
    public static IReadOnlyDictionary<string, ProductExtra> All { get; } = new Dictionary<string, ProductExtra>
    {
        [PassOffer.Product] = new(BattlePass.Unlock, PassOffer.ShowContents, Kinds: 3),
    };
}

/// <param name="Give">Stores it, and shows nothing.</param>
/// <param name="Show">Puts cells for it into a row.</param>
/// <param name="Kinds">How many cells that are.</param>
public sealed record ProductExtra(Action<string> Give, Action<SceneObject> Show, int Kinds);
