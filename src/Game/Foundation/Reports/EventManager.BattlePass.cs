using CoachHop.Game.Events;
using CoachHop.Game.PublisherSdk;
using static CoachHop.Game.Foundation.EventState;

namespace CoachHop.Game.Foundation;

public sealed partial class EventManager
{
    const int BattlePassSteps = 31;

    public enum BattlepassRewardType { free, paid, bank }

    static int Tier => BattlePass.CurrentStage;
    static int GoldenTicketFlag => BattlePass.IsPremium ? 1 : 0;

    /// <summary>The number of the current battle pass: how many months have passed since March 2024.</summary>
    int BattlePassNumber => 12 * (World.Clock.Now.Year - 2024) + World.Clock.Now.Month - 3;

    /// <summary>Reports that a stage of the battle pass is complete.</summary>
    public void BattlePassTier(int tier)
    {
        ReportPass("battle_pass_tier_unlocked", tier, Params.New().Set("golden_ticket_activated", GoldenTicketFlag));
        SendToAnalyticsService("battle_pass_get_reward", ("tier", tier));
    }

    public void BattlePassBonusBankComplete()
    {
        ReportPass("battle_pass_bank_completed", Tier, Params.New().Set("golden_ticket_activated", GoldenTicketFlag));
        SendToAnalyticsService("battle_pass_bank_completed", ("golden_ticket_activated", GoldenTicketFlag));
    }

    public void BattlePassBonusBankClaimed(float amount)
    {
        ReportPass("battlepass_bank_claimed", Tier,
            Params.New().Set("golden_ticket_activated", GoldenTicketFlag).Set("amount", (double)amount));
        SendToAnalyticsService("battlepass_bank_claimed", ("golden_ticket_activated", GoldenTicketFlag));
    }

    public void BattlePassRewardClaim(int tier, BattlepassRewardType rewardType)
    {
        ReportPass("battle_pass_reward_claimed", tier, Params.New().Set("reward_type", rewardType.ToString()));
        SendToAnalyticsService("battle_pass_reward_claimed", ("tier", tier));
    }

    public void BattlePassFinish() => ReportPass("battle_pass_deactivated", Tier, Params.New());

    public void BattlePassActivated()
    {
        ReportPass("battle_pass_activated", Tier, AddPeriod(Params.New()));
        SendToAnalyticsService("battle_pass_activated");
    }

    /// <param name="source">Where the player bought the golden ticket.</param>
    public void BattlePassPurchase(string source)
    {
        ReportPass("battle_pass_golden_ticket_activated", Tier,
            AddPeriod(Params.New()).Set("consecutive_battle_pass_purchase", BattlePass.WasPremium.ToString()).Set("source", source));
        SendToAnalyticsService("battle_pass_golden_ticket_activated", ("tier", Tier));
    }

    void ReportPass(string name, int tier, Params parameters) =>
        Hadrix.Event(name, ReportedLevel(StoredLevel), parameters.Set("tier", tier).Set("battle_pass_no", BattlePassNumber), LevelId);

    /// <summary>
    /// Adds the number of steps, the start and the end of the battle pass to a report. The start is given as the current time, and the end
    /// as the end of the month.
    /// </summary>
    Params AddPeriod(Params parameters)
    {
        var now = World.Clock.Now;
        var firstDay = now.Date.AddDays(1 - now.Day);
        var end = firstDay.AddMonths(1).AddTicks(-1);
        return parameters.Set("total_steps", BattlePassSteps)
            .Set("battle_pass_start_date", DateTimeHelper.ToText(now)).Set("battle_pass_finish_date", DateTimeHelper.ToText(end));
    }
}
