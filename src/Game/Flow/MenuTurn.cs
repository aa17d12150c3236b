namespace CoachHop.Game.Flow;

/// <summary>The order in which popups open by themselves in the menu.</summary>
public enum MenuTurn
{
    Gift,
    Offer,
    Quest,
    Result,
    Ending,

    /// <summary>
    /// Rewards that the player was still owed. They come after the endings, which may add to them, and are shown together.
    /// </summary>
    Owed,

    /// <summary>
    /// An invitation to an event. Only one opens in each visit, and a <see cref="Quest"/> counts as one, too. The others come again.
    /// </summary>
    Beginning,

    /// <summary>A lesson. Only one opens in each visit, so that a player who returns after weeks learns one thing at a time.</summary>
    Lesson,

    /// <summary>A lesson that comes in every run until the player follows it. New lessons come before it.</summary>
    Reminder,
}
