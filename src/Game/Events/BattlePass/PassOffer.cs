using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Events;

/// <summary>Sells the battle pass and shows what a buyer gets: on the pass's own page, in the shop and among other offers.</summary>
public static class PassOffer
{
    public const string Product = "tramloop_battlepass";

    /// <summary>
    /// Reports of purchases use this name for the page of the battle pass. Reports of the battle pass itself call that page "battle_pass".
    /// </summary>
    public const string Place = "BATTLEPASS";

    /// <summary>Whether the game can sell the battle pass: it is on, and the player doesn't own it yet.</summary>
    public static bool IsThere => BattlePass.IsThere && !BattlePass.IsPremium;

    internal static void Show(SceneObject parent, PassLook look)
    {
        Ui.Icon(Ui.Picture(parent, look.Scenery).Owner, look.Key, 190).At(0, 0).Owner.PopUp(0.3);
        var gives = Contents();
        gives.Show(Ui.Grid(parent, gives.Kinds, 220));
        Ui.Label(parent, "A second prize at every stage, even those you've already completed.", 44, widest: 760);
    }

    /// <summary>Returns what a buyer gets now: the pass, lives, and the first stage unless that is already complete.</summary>
    internal static ProductContents Contents()
    {
        // This is checked before the purchase, which completes the first stage. The page that thanks the player afterwards shows the same
        // contents again.
        var hasStage = BattlePass.IsAtFirstStage;
        return new(new(), parent =>
        {
            var look = PassLook.Current;
            Ui.Cell(parent, Icon.Crown, "Pass", tone: look.Frame);
            Ui.Cell(parent, Icon.Heart, $"{HeartControl.WithPass} lives");
            if (hasStage)
                Ui.Cell(parent, look.Key, "1 stage");
        }, hasStage ? 3 : 2);
    }

    /// <summary>Adds the battle pass to the shop. Its card disappears when the player owns the pass or the season is over.</summary>
    public static void AddCard(SceneObject parent)
    {
        if (!IsThere)
            return;
        var look = PassLook.Current;
        var card = OfferCard.Bundle(parent, Economy.Product.Find(Product)!, look.Frame);
        var scenery = Ui.Picture(card, look.Scenery).At(0, 5);
        // The background picture is pale, so that it doesn't distract from the rest of the card.
        (scenery.Owner.LocalScale, scenery.Owner.SiblingIndex, scenery.Alpha) = (new(1.14f), 0, 0.2f);
        Ui.Time(card, BattlePass.Left).At(-188, -66, 1, 1);
        card.While(() => !BattlePass.IsPremium && BattlePass.Left > TimeSpan.Zero);
    }

    /// <summary>Adds the battle pass to the offers for players who have lost a level or need lives.</summary>
    public static void AddPage(SceneObject place, string source)
    {
        var (look, gives) = (PassLook.Current, Contents());
        var card = EndGameCards.Make(place, look.Name, look.Frame, Icons.Of(look.Key, 230), Product, source, gives.Show, gives.Kinds);
        card.GetBelow<Button>()!.Until(BattlePass.Left);
        Ui.Time(card, BattlePass.Left).At(-164, 90, 1, 0).LocalScale = new(0.92f);
    }
}
