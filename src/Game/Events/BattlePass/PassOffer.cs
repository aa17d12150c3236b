using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Events;

/// <summary>Sells the battle pass and shows what a buyer gets: on the pass's own page, in the shop and among other offers.</summary>
public static class PassOffer
{
    public const string ProductId = "tramloop_battlepass";

    /// <summary>
    /// Reports of purchases use this name for the page of the battle pass. Reports of the battle pass itself call that page "battle_pass".
    /// </summary>
    public const string ReportName = "BATTLEPASS";

    public static bool IsForSale => BattlePass.HasStages && !BattlePass.IsPremium;

    internal static void Show(SceneObject parent, PassLook look)
    {
        var scenery = Ui.Picture(parent, look.Scenery).Owner;
        Ui.Icon(scenery, look.KeyIcon, 190).At(0, 0).Owner.PopUp(0.3);
        var gives = Contents();
        gives.Show(Ui.Grid(parent, gives.CellCount, 220));
        Ui.Label(parent, "A second prize at every stage, even those you've already completed.", 44, maxWidth: 760);
    }

    /// <summary>Returns what a buyer gets now: the pass, lives, and the first stage unless that is already complete.</summary>
    internal static ProductContents Contents()
    {
        // This is checked before the purchase, which completes the first stage. The page that thanks the player afterwards shows the same
        // contents again.
        var hasStage = BattlePass.IsAtFirstStage;
        return new(new(), ShowCells, OtherCellCount: hasStage ? 3 : 2);

        void ShowCells(SceneObject parent)
        {
            var look = PassLook.Current;
            Ui.PrizeCell(parent, Icon.Crown, "Pass", tone: look.FrameTone);
            Ui.PrizeCell(parent, Icon.Heart, $"{HeartControl.MaxWithPass} lives");
            if (hasStage)
                Ui.PrizeCell(parent, look.KeyIcon, "1 stage");
        }
    }

    /// <summary>Adds the battle pass to the shop. Its card disappears when the player owns the pass or the season is over.</summary>
    public static void AddCard(SceneObject parent)
    {
        if (!IsForSale)
            return;
        var look = PassLook.Current;
        var card = OfferCard.Bundle(parent, Economy.Product.Find(ProductId)!, look.FrameTone);
        var scenery = Ui.Picture(card, look.Scenery).At(0, 5);
        scenery.Owner.LocalScale = new(1.14f);
        scenery.Owner.SiblingIndex = 0;
        // The background picture is pale, so that it doesn't distract from the rest of the card.
        scenery.Alpha = 0.2f;
        Ui.Countdown(card, BattlePass.TimeLeft).At(-188, -66, 1, 1);
        card.ShowWhile(() => !BattlePass.IsPremium && BattlePass.TimeLeft > TimeSpan.Zero);
    }

    /// <summary>Adds the battle pass to the offers for players who have lost a level or need lives.</summary>
    public static void AddEndGameCard(SceneObject place, string source)
    {
        var look = PassLook.Current;
        var gives = Contents();
        var card = EndGameCards.Make(place, look.Name, look.FrameTone, Icons.Of(look.KeyIcon, 230), ProductId, source,
            gives.Show, gives.CellCount);
        card.GetBelow<Button>()!.DisableAfter(BattlePass.TimeLeft);
        Ui.Countdown(card, BattlePass.TimeLeft).At(-164, 90, 1, 0).LocalScale = new(0.92f);
    }
}
