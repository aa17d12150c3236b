/*
 * Shows the waiting gifts one at a time, as a loop through the menu's popups. `OnMenuBuilt` cleans
 * the queue and registers `Open`, which shows the oldest gift. Its button closes the page, claims
 * the gift and calls `OnMenuBuilt` again, until no gift is left. `Show` itself changes no
 * progress; that is left to its callback.
 */
using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Hands over the publisher's gifts, each on a page of its own.</summary>
public static class GiftPage
{
    static HadrixStorageManager Storage => HadrixStorageManager.GetInstance();

    public static void OnMenuBuilt()
    {
        // This must precede the check, which also counts gifts that were claimed already or can't
        // be applied.
        Storage.SkipUselessCollectibles();
        if (Storage.HasPendingCollectibles())
            MainAnimation.instance!.AddFunction(Open, PopupOrder.Gift);
    }

    static void Open()
    {
        if (Storage.NextCollectible is { } gift)
            Show(gift, () =>
            {
                // Claiming takes the gift off the queue, so it has to come before the next round,
                // which would otherwise offer the same gift again.
                Storage.ClaimNextCollectible();
                OnMenuBuilt();
            });
    }

    public static void Show(Collectible gift, Action taken)
    {
        var page = Ui.Page("A gift!", Tone.Purple, Tone.Orange, canClose: false).AddRays(Tone.Yellow.Light);
        Ui.Icon(page.PictureArea, Icon.Gift, 320).At(0, -10).Owner.PopUp(0.2);
        Ui.Label(page.Body, gift.message, maxWidth: 740);
        var contents = ContentsOf(gift);
        var kinds = Rewards.CountKinds(contents);
        // Two kinds make two columns, five make three.
        if (kinds > 0)
            Rewards.Show(Ui.Grid(page.Body, Math.Min(kinds, 3), cell: 220), contents);
        Ui.Button(page.Body, Dialogs.TextOrDefault(gift.button_name, "Collect"), Tone.Green, () =>
        {
            page.Close();
            taken();
        }, 560, 168);
        page.Open();
    }

    /// <summary>Returns the rewards in a gift that can be shown as icons. The gift's message has to explain all other contents.</summary>
    static AnimationElement ContentsOf(Collectible gift)
    {
        // Changes with the same key add up: 100 and 50 coins show as 150. A "set" is left out
        // because its value is a new total, not a gain.
        var contents = new AnimationElement();
        foreach (var change in gift.payload)
            if (change.operation != "set")
                _ = change.key switch
                {
                    "Stats/Money" => contents.money += (int)change.value,
                    "Stats/AreaBooster" => contents.area += (int)change.value,
                    "Stats/JumpBooster" => contents.jump += (int)change.value,
                    "Stats/FreezeBooster" => contents.freeze += (int)change.value,
                    "Stats/BrushBooster" => contents.brush += (int)change.value,
                    "Stats/BadgePoint" => contents.badge += (int)change.value,
                    "Heart/BonusHeartTime" => contents.heartTime += (int)change.value,
                    _ => 0
                };
        return contents;
    }
}
