namespace CoachHop.Game.Flow;

/// <summary>What comes first when several things want to open by themselves in the menu.</summary>
public enum MenuTurn
{
    Gift,
    Offer,
    Quest,
    Result,
    Ending,

    /// <summary>What was still owed, when every ending has added its part.</summary>
    Owed,

    /// <summary>An invitation. There is one a visit, also if it comes as a <see cref="Quest"/>; the others come again.</summary>
    Beginning,

    /// <summary>One a visit: who returns after weeks learns one thing at a time.</summary>
    Lesson,

    /// <summary>A lesson that comes in every run until the player follows it, and so behind those that he doesn't know yet.</summary>
    Reminder,
}
