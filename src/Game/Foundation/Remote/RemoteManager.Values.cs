namespace CoachHop.Game.Foundation;

public sealed partial class RemoteManager
{
    /// <summary>
    /// The highest price in coins that the remote configuration can set for a booster. If it sets a higher one, the shipped price applies.
    /// </summary>
    const float MaxPrice = 10_000;

    // Boosters: what they cost, in coins, and what they do.
    public float Booster_Area_Price() => Remote.GetFloat("Booster_Area_Price", 1000, MaxPrice);
    public float Booster_Jump_Price() => Remote.GetFloat("Booster_Jump_Price", 750, MaxPrice);
    public float Booster_Split_Price() => Remote.GetFloat("Booster_Split_Price", 750, MaxPrice);
    public float Booster_Undo_Price() => Remote.GetFloat("Booster_Undo_Price", 300, MaxPrice);
    public float Booster_Color_Price() => Remote.GetFloat("Booster_Color_Price", 900, MaxPrice);

    /// <summary>Seconds that the freeze booster stops the clock.</summary>
    public float Booster_Freeze_Time() => Remote.GetFloat("Booster_Freeze_Time", 10);

    /// <summary>Whether a booster can be used once for free in the level that unlocks it.</summary>
    public bool FreeBooster() => Remote.GetBool("FreeBooster", true);

    public bool BrushBooster() => Remote.GetBool("BrushBooster", false);
    public bool SuperBoosterStartLevel() => Remote.GetBool("SuperExpanderActive", false) && Level >= Remote.GetInt("SuperBoosterStartLevel", 45);

    // Levels.
    public int HardLevelStart() => Remote.GetInt("HardStartLevel", 25);
    public int VeryHardLevelStart() => Remote.GetInt("VeryHardStartLevel", 29);
    public bool StageLevels() => Remote.GetBool("StageLevels", false);
    public bool LoopLevelDisabled() => Remote.GetBool("loop_level_disabled", true);
    public bool OldPathFinding() => Remote.GetBool("OldPathFinding", false);
    public bool SpeedCalculate() => Remote.GetBool("SpeedCalculate", false);
    public float MoveTime() => Remote.GetFloat("MoveTime", 50);
    public bool IsComboActive() => Remote.GetBool("ComboActive", false);

    /// <summary>The factor by which the time for a level is multiplied.</summary>
    public float TimeFactorPercentage() => Remote.GetFloat("TimeFactor", 100) / 100;

    /// <summary>The first level after which the player can double the coins for winning.</summary>
    public int Winx2StartLevel() => Remote.GetInt("Winx2StartLevel", 15);

    // The important passenger, who pays coins when seated. There is none if the prize is less than one coin.
    public bool VIP() => Remote.GetBool("Vip", false) && VipOdul() >= 1;
    public string VipIdList() => Remote.Get("VipIdList", "");

    /// <summary>The coins that an important passenger pays if the player watches no ad.</summary>
    public float VipOdul() => Remote.GetFloat("VipPrize", 25);

    // Menu and loading screen.
    public bool AnimationOn() => Remote.GetBool("AnimationOn", true);
    public static bool loadingAlternateSkin => Remote.GetBool("LoadingAlternateSkin", true);
    public bool UserProfileToggle() => Remote.GetBool("UserProfileToggle", true);

    // Offers.
    public bool CanShowBundle() => Level >= Remote.GetInt("BundleStartLevel", 16);

    // Battle pass.
    public bool BattlePassOn() => Remote.GetBool("BattlePassOnNew", false);
    public int BattleBassUnlockLevel() => Remote.GetInt("BatllePassUnlockLevel", 39);

    // Race and turbulence.
    public int RaceStartingLevel() => Remote.GetInt("RaceStartingLevel", 25);
    public bool TurbulenceChallange() => Remote.GetBool("TurbulenceChallange", true);
}
