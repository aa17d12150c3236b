using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>
/// Decides about advertising. No service delivers ads to this game: whatever waits for one goes on at once, and what an ad would pay for
/// isn't offered.
/// </summary>
public sealed class AdManager : Component
{
    public static AdManager? instance => World.Current.Instance<AdManager>();

    public bool hasNoAds => true;
    public bool canShowInter => false;
    public bool vesko_banner_active => false;

    /// <summary>Whether an ad that pays can be watched now. Its button is hidden otherwise.</summary>
    public bool RwReady() => false;

    /// <summary>Shows an ad that pays.</summary>
    /// <param name="adFunction">Told exactly once whether it was watched to its end.</param>
    /// <param name="paramName">The place at which it was asked for, as analytics know it.</param>
    public void Event(Action<bool> adFunction, string paramName, int lvl) => adFunction(false);

    /// <summary>Shows an ad between two scenes, if one is due, and then goes on.</summary>
    /// <param name="afterInterCall">Runs exactly once in every case.</param>
    public void CallInterstital(InterstitialAdSource source, Action? afterInterCall = null) => afterInterCall?.Invoke();

    protected override void OnCreate() => StayAlone();
}

/// <summary>The moment at which an ad would interrupt the game.</summary>
public enum InterstitialAdSource
{
    InLevel,
    LevelComplete,
    LevelFail,
    Restart,
    InMeta,
    InSideLoop,
    Other,
}
