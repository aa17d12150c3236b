using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Events;

/// <summary>The pass for sale: what belongs to it, wherever it is offered.</summary>
public static class PassOffer
{
    public const string Product = "tramloop_battlepass";

    /// <summary>The pass's own page, as reports of purchases call it. Those of the pass have another name for it.</summary>
    public const string Place = "BATTLEPASS";

    /// <summary>It runs, and the player doesn't have it yet.</summary>
    public static bool IsThere => BattlePass.IsThere && !BattlePass.IsPremium;

    internal static void Show(SceneObject parent, PassLook look)
    {
        Ui.Icon(Ui.Picture(parent, look.Scenery).Owner, look.Key, 190).At(0, 0).Owner.PopUp(0.3);
        var gives = Contents();
        gives.Show(Ui.Grid(parent, gives.Kinds, 220));
        Ui.Label(parent, "A second prize at every stage, even those you've already completed.", 44, widest: 760);
    }

    /// <summary>The pass, the lives that come with it, and the stage that it completes, unless the player has done that.</summary>
    internal static ProductContents Contents()
    {
        // The thanks tell the same, and by then it is complete.
        var hasStage = BattlePass.IsAtFirstStage;
        return new(new(), parent =>
        {
            var look = PassLook.Present;
            Ui.Cell(parent, Icon.Crown, "Pass", tone: look.Frame);
            Ui.Cell(parent, Icon.Heart, $"{HeartControl.WithPass} lives");
            if (hasStage)
                Ui.Cell(parent, look.Key, "1 stage");
        }, hasStage ? 3 : 2);
    }

    /// <summary>Its card in the shop, which goes as soon as the player has it or its season is over.</summary>
    public static void AddCard(SceneObject parent)
    {
        if (!IsThere)
            return;
        var look = PassLook.Present;
        var card = OfferCard.Bundle(parent, Economy.Product.Find(Product)!, look.Frame);
        var scenery = Ui.Picture(card, look.Scenery).At(0, 5);
        // It stands behind everything else and must not be louder.
        (scenery.Owner.LocalScale, scenery.Owner.SiblingIndex, scenery.Alpha) = (new(1.14f), 0, 0.2f);
        Ui.Time(card, BattlePass.Left).At(-188, -66, 1, 1);
        card.While(() => !BattlePass.IsPremium && BattlePass.Left > TimeSpan.Zero);
    }

    /// <summary>Its page among the offers at a level's end.</summary>
    public static void AddPage(SceneObject place, string source)
    {
        var (look, gives) = (PassLook.Present, Contents());
        var card = EndGameCards.Make(place, look.Name, look.Frame, Icons.Of(look.Key, 230), Product, source, gives.Show, gives.Kinds);
        card.GetBelow<Button>()!.Until(BattlePass.Left);
        Ui.Time(card, BattlePass.Left).At(-164, 90, 1, 0).LocalScale = new(0.92f);
    }
}
