namespace CoachHop.Game.Flow;

/// <summary>What comes first when several things want to open by themselves in the menu.</summary>
public enum MenuTurn
{
    Gift,
    Offer,
    Quest,
    Result,
    Ending,
    Beginning,

    /// <summary>One a visit: who returns after weeks learns one thing at a time.</summary>
    Lesson,
}
