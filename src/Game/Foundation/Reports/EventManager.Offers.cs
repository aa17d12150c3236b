/*
 * Reports what the player does with offers to continue, lives, coins and boosters. Most methods
 * hand a name, a level and two parameter sets to a shared helper, one set for `Hadrix` and one for
 * the analytics service. Those that call the receivers directly send them different names or
 * levels, or leave one out. Nothing here changes a balance: callers pass prices and amounts, and
 * must pass the values that belong to the event.
 */
using CoachHop.Game.Economy;
using CoachHop.Game.PublisherSdk;
using static CoachHop.Game.Foundation.EventState;

namespace CoachHop.Game.Foundation;

// Reports about continues, lives, coins and boosters.
public sealed partial class EventManager
{
    public void KeepPlaying_Clicked(int level, int stage) =>
        Report("keepplaying_clicked", level, Params.New().Set("stage_level", stage), ("LEVEL", level));

    public void KeepPlaying_Purchased(int level, int failCount, int stage) =>
        Report("keepplaying_purchased", level, Params.New().Set("fail_count", failCount).Set("stage_level", stage),
            ("LEVEL", level), ("fail_count", failCount));

    public void Keepplaying_Cantafford(int level, int stage) =>
        Report("keepplaying_cantafford", level, Params.New().Set("stage_level", stage), ("LEVEL", level));

    public void AddHeart_Clicked(int level) => ReportLevel("AddHeart_clicked", level);
    public void X2Claim_Clicked(int level) => ReportLevel("X2Claim_clicked", level);
    public void X2Claim_Purchased(int level) => ReportLevel("X2Claim_purchased", level);
    public void Giveup_Clicked(int level) => ReportLevel("giveup_clicked", level);
    public void Level_Refresh(int level) => ReportLevel("level_refresh", level);

    /// <summary>
    /// `Buffer_Level` goes only to `Hadrix`; the analytics service gets just the level.
    /// </summary>
    public void AddHeart_Purchased(int level)
    {
        Hadrix.Event("AddHeart_purchased", level, Params.New().Set("Buffer_Level", BufferMode));
        SendToAnalyticsService("AddHeart_purchased", ("LEVEL", level));
    }

    /// <summary>
    /// The caller gives no level, so `Hadrix` gets the stored one and the analytics service gets
    /// none.
    /// </summary>
    public void Combo(int comboCount)
    {
        Hadrix.Event("combo", StoredLevel, Params.New().Set("combo", comboCount).Set("Buffer_Level", BufferMode));
        SendToAnalyticsService("combo", ("combo", comboCount));
    }

    /// <param name="description">The name of the booster. It is also the name of the parameter that contains the price.</param>
    public void Booster_Cantafford(int level, string description, long price, long money) =>
        Report("booster_cantafford", level, Params.New().Set(description, Text(price)).Set("Total_Money_Amount", (double)money),
            (description, Text(price)), ("Total_Money_Amount", money), ("LEVEL", level));

    /// <inheritdoc cref="Booster_Cantafford"/>
    public void Booster_Used(int level, string description, long price, long money)
    {
        // The booster's name becomes a key: a description of "Jump" and a price of 750 give the
        // parameter "Jump" with the text "750".
        var parameters = Params.New().Set(description, Text(price)).Set("Total_Money_Amount", (double)money).AddLeague();
        Hadrix.Event("booster_used", ReportedLevel(level), AddDifficulty(parameters), LevelId);
        // The event name is capitalised differently for the two receivers, and the player's money
        // isn't sent here.
        SendToAnalyticsService("Booster_Used", (description, Text(price)), ("LEVEL", level));
    }

    public void LifeRefill() => ReportWithLevel("life_refill");

    /// <param name="amount">Coins that the player gets; negative if the player spends them.</param>
    /// <param name="afterAmount">Coins that the player has afterwards.</param>
    public void TransactionEvent(string item, int level, long amount, long afterAmount, string description)
    {
        // Spending 900 of 1200 coins is an amount of -900 and an `afterAmount` of 300. Both
        // receivers get the sign unchanged, so `SpendGold` also covers coins gained, with a
        // positive `ItemPrice`. The level and the description go only to `Hadrix`.
        Hadrix.Transaction(item, level, amount, afterAmount, description);
        SendToAnalyticsService("SpendGold", ("ItemName", item), ("ItemPrice", amount), ("MoneyLeft", afterAmount));
    }

    /// <summary>
    /// Uses the same `Hadrix` call as coins, but counts boosters. The analytics service isn't told.
    /// </summary>
    public void Booster_Transaction(string booster, int level, int count, int afterCount, string source) =>
        Hadrix.Transaction(booster, level, count, afterCount, source);

    public void BoosterOfferAppeared(int id) => ReportBooster("booster_offer_appeared", id);
    public void BoosterOfferGone(int id) => ReportBooster("booster_offer_gone", id);
    public void BoosterOfferClicked(int id) => ReportBooster("booster_offer_clicked", id);
    public void BoosterClaimPopupShown(int id) => ReportBooster("booster_earned_popup", id);
    public void ClaimClicked(int id) => ReportBooster("booster_offer_claimed", id);
    public void FreeBoosterUsed(int id) => ReportBooster("booster_offer_used", id);

    /// <summary>
    /// Turns the id into the booster's name, so the reports don't contain the number. No level is
    /// passed.
    /// </summary>
    static void ReportBooster(string name, int id) => ReportPlain(name, Params.New().Set("booster", Booster.NameOf(id)));

    /// <summary>
    /// Takes the level from the caller, whereas `ReportWithLevel` uses the stored one.
    /// </summary>
    void ReportLevel(string name, int level) => Report(name, level, Params.New(), ("LEVEL", level));
}
