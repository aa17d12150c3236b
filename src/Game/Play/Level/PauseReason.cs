namespace CoachHop.Game.Play;

/// <summary>Why a level stands still. Whoever pauses for a reason also ends it, without touching the others.</summary>
public enum PauseReason
{
    Introduction,

    /// <summary>A booster's page or the hand that explains it.</summary>
    BoosterPage,

    /// <summary>A booster waits for a seat.</summary>
    BoosterUse,

    /// <summary>The extra column is opening.</summary>
    Opening,
    BonusTime,
    Settings,
    PausePage,

    /// <summary>The player is asked whether to leave the level.</summary>
    Leaving,
    Shop,

    /// <summary>A store asks for money, or works on it.</summary>
    Payment,
    Offer,
    Vip,

    /// <summary>The player waits for an ad.</summary>
    Film,
    Debug,

    /// <summary>The publisher asks or tells something.</summary>
    Dialog,
}
