namespace CoachHop.Game.Play;

/// <summary>Why a level is paused. Several reasons can apply together, and the level goes on when all of them have ended.</summary>
public enum PauseReason
{
    Introduction,

    /// <summary>A booster or the meter of the rocket booster is being introduced.</summary>
    BoosterPage,

    /// <summary>The split or the brush booster waits for a tap on a seat.</summary>
    BoosterUse,

    /// <summary>The vehicle's extra column is opening.</summary>
    ExpanderOpening,
    BonusTime,
    Settings,
    PausePage,

    /// <summary>The player is asked whether to leave the level or give it up.</summary>
    Leaving,
    Shop,

    /// <summary>A purchase is being made in the store, or its result is shown.</summary>
    Payment,
    Offer,
    Vip,

    /// <summary>The player waits for a rewarded ad or watches it.</summary>
    Film,
    Debug,

    /// <summary>A dialog of the services is open.</summary>
    Dialog,
}
