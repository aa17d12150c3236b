using static CoachHop.Game.Foundation.Saved.SavedValues;

namespace CoachHop.Game.Foundation.Saved;

/// <summary>The player's levels, coins and boosters.</summary>
public sealed class Player
{
    public int Level { get => Number("LEVEL", 1); set => Store("LEVEL", value, 1); }

    /// <summary>The next row of the level table, counted from 1, or -1 if it hasn't been set.</summary>
    public int NewLevel { get => Number("NEW_LEVEL", -1); set => Store("NEW_LEVEL", value, -1); }

    public int NormalLevelIndex { get => Number("Normal_Level_Index", -1); set => Store("Normal_Level_Index", value, -1); }
    public int BufferLevelActive { get => Number("buffer_level"); set => Store("buffer_level", value); }

    // If no coins are stored, this property returns 1,000, but the rest of the game reads 0. So 1,000 coins must be stored, although they
    // are the default here. The same goes for one life in `HeartCount`.
    /// <summary>The player's coins, stored as a floating-point number.</summary>
    public int Money { get => (int)Real("Player_Money", 1000); set => Store("Player_Money", (float)value); }

    public int FreezeBooster { get => Number("Booster_Free_3"); set => Store("Booster_Free_3", value); }
    public int JumpBooster { get => Number("Booster_Free_1"); set => Store("Booster_Free_1", value); }
    public int AreaBooster { get => Number("Booster_Free_0"); set => Store("Booster_Free_0", value); }
    public int BrushBooster { get => Number("Booster_Free_4"); set => Store("Booster_Free_4", value); }
    public int BadgePoint { get => Number("BadgePoints"); set => Store("BadgePoints", value); }
    public string FirstDate { get => Text("FirstDate"); set => Store("FirstDate", value); }
    public string ProfileData { get => Text("UserProfileData"); set => Store("UserProfileData", value); }
    public string SegmentData { get => Text("User_Segment_Save_Data"); set => Store("User_Segment_Save_Data", value); }
    public string TryToPassData { get => Text("TryToPassData"); set => Store("TryToPassData", value); }
}

/// <summary>The player's lives.</summary>
public sealed class PlayerHeart
{
    public string HeartTime { get => Text("heartTime"); set => Store("heartTime", value); }
    public int HeartCount { get => Number("Heart", 1); set => Store("Heart", value); }
    public string HeartTimeUnlimited { get => Text("heartTimeLimited"); set => Store("heartTimeLimited", value); }
    public int HeartUnlimited { get => Number("HeartUnlimited"); set => Store("HeartUnlimited", value); }
    public int HeartStarted { get => Number("firstHeartStart"); set => Store("firstHeartStart", value); }

    /// <summary>Minutes of unlimited lives that the services have given to the player, but that haven't been granted yet.</summary>
    public int BonusHeartTime { get; set; }
}

/// <summary>What the player has bought.</summary>
public sealed class IAPData
{
    public int NoAds { get => Number("PlayerNoAds"); set => Store("PlayerNoAds", value); }

    /// <summary>Whether ads are off only for a limited time, which ends at <see cref="NoAdsEnd"/>.</summary>
    public int NoAdsTimed { get => Number("timed_ADS"); set => Store("timed_ADS", value); }

    public string NoAdsEnd { get => Text("time_88"); set => Store("time_88", value); }
    public int StarterPackOld { get => Number("tramloop_starterpack"); set => Store("tramloop_starterpack", value); }
    public int SuperBundle { get => Number("tramloop_superbundle"); set => Store("tramloop_superbundle", value); }
    public int VipBundle { get => Number("tramloop_vipbundle"); set => Store("tramloop_vipbundle", value); }
    public int NoAds1hLiveCoin { get => Number("tramloop_noads_1h_liveandcoins"); set => Store("tramloop_noads_1h_liveandcoins", value); }
    public int StarterPackNew { get => Number("IAP_StarterPack_Counter"); set => Store("IAP_StarterPack_Counter", value); }
}

/// <summary>The token of the campaign whose gift the player has received; empty if there was none.</summary>
public sealed class PromoData
{
    public string PromoCp1 { get => Text("attributionPromo_cp1"); set => Store("attributionPromo_cp1", value); }
}

/// <summary>Which features have been explained to the player.</summary>
public sealed class Tutorials
{
    public int WeeklyTournamentTutorial { get => Number("weekly_lb_main_tutorial"); set => Store("weekly_lb_main_tutorial", value); }
    public int UserProfileTutorial { get => Number("user_profile_tutorial_showed"); set => Store("user_profile_tutorial_showed", value); }
    public int MothlyLeaderboard { get => Number("mothly_lb_tutorial_showed"); set => Store("mothly_lb_tutorial_showed", value); }
    public int UserBadgeTutorial { get => Number("BadgeTutorialShown"); set => Store("BadgeTutorialShown", value); }
    public int RaceTutorial { get => Number("RaceTutorial"); set => Store("RaceTutorial", value); }
    public int CupEvent { get => Number("cup_event_tutorial"); set => Store("cup_event_tutorial", value); }
    public int Freeze { get => Number("Booster_3"); set => Store("Booster_3", value); }
    public int Area { get => Number("Booster_0"); set => Store("Booster_0", value); }
    public int Jump { get => Number("Booster_1"); set => Store("Booster_1", value); }
    public int Brush { get => Number("Booster_4"); set => Store("Booster_4", value); }
    public string FourBooster { get => Text("FourBoosterSettings"); set => Store("FourBoosterSettings", value); }
    public int FreezeNewTime { get => Number("Booster_Freeze_NewTime_Tuto"); set => Store("Booster_Freeze_NewTime_Tuto", value); }
    public int LockSeat { get => Number("Locked_Seat_Tutorial_Showed"); set => Store("Locked_Seat_Tutorial_Showed", value); }
    public int VanishingSeat { get => Number("Vanishing_Seat_Tutorial_Showed"); set => Store("Vanishing_Seat_Tutorial_Showed", value); }
    public int ZipperSeat { get => Number("Zipper_Seat_Tutorial_Showed"); set => Store("Zipper_Seat_Tutorial_Showed", value); }
}
