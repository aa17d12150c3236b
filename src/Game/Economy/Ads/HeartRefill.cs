using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>A life for watching an ad, some times a day.</summary>
static class HeartRefill
{
    static RemoteConfig Remote => RemoteConfig.GetInstance();

    static Daily Today => new("Heart_Refill_Rw_Count", "Heart_Refill_Rw_Date",
        Remote.GetBool("Heart_Refill_Rw_Count_Active", false) ? Remote.GetInt("Heart_Refill_Rw_Count", 3) : int.MaxValue);

    public static bool IsThere => Remote.GetBool("Heart_Refill_Rw", false) && Today.Left > 0;

    public static void Use() => Today.Use();
}
