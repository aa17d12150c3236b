using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>Decides whether the player can have a life for watching a rewarded ad. Settings can limit how often a day.</summary>
static class HeartRefill
{
    static RemoteConfig Remote => RemoteConfig.GetInstance();

    static int MaxPerDay =>
        Remote.GetBool("Heart_Refill_Rw_Count_Active", false) ? Remote.GetInt("Heart_Refill_Rw_Count", 3) : int.MaxValue;

    static DailyAllowance Allowance => new("Heart_Refill_Rw_Count", "Heart_Refill_Rw_Date", MaxPerDay);

    public static bool IsAvailable => Remote.GetBool("Heart_Refill_Rw", false) && Allowance.Left > 0;

    public static void Use() => Allowance.Use();
}
