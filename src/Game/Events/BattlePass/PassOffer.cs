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
        ShowContents(Ui.Grid(parent, 3, 220));
        Ui.Label(parent, "A second prize on every stage, at once for those you have reached.", 44, widest: 760);
    }

    /// <summary>The pass, the lives that come with it, and the stage that it completes.</summary>
    public static void ShowContents(SceneObject parent)
    {
        var look = PassLook.Present;
        Ui.Cell(parent, Icon.Crown, "Pass", tone: look.Frame);
        Ui.Cell(parent, Icon.Heart, $"{HeartControl.WithPass} lives");
        Ui.Cell(parent, look.Key, "1 stage");
    }

    /// <summary>Its card in the shop, which goes as soon as the player has it or its season is over.</summary>
    public static void AddCard(SceneObject parent)
    {
        if (!IsThere)
            return;
        var look = PassLook.Present;
        var card = OfferCard.Bundle(parent, Economy.Product.Find(Product)!, look.Frame);
        card.GetBelow<Label>()!.Text = look.Name;
        var scenery = Ui.Picture(card, look.Scenery).At(0, 5);
        // It stands behind everything else and must not be louder.
        (scenery.Owner.LocalScale, scenery.Owner.SiblingIndex, scenery.Alpha) = (new(1.14f), 0, 0.2f);
        Ui.Time(card, BattlePass.Left).At(-188, -66, 1, 1);
        card.While(() => !BattlePass.IsPremium && BattlePass.Left > TimeSpan.Zero);
    }

    /// <summary>Its page among the offers at a level's end.</summary>
    public static void AddPage(SceneObject place, string source)
    {
        var look = PassLook.Present;
        EndGameCards.Make(place, look.Name, look.Frame, Icons.Of(look.Key, 230), Product, source, ShowContents, kinds: 3);
    }
}
