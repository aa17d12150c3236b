namespace CoachHop.Game.Economy;

/// <summary>The kinds of ads, as reports call them.</summary>
static class TMBAdFormat
{
    public const string Interstitial = "Fullscreen", RewardedAd = "Rewarded Video", Banner = "Banner";
}
