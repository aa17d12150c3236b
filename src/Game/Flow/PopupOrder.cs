namespace CoachHop.Game.Flow;

/// <summary>The order in which popups open by themselves in the menu.</summary>
public enum PopupOrder
{
    Gift,
    Offer,
    Quest,
    Result,
    Ending,

    /// <summary>
    /// Rewards that the player was still owed. They are shown together, after popups about the end of an event, which may add more rewards.
    /// </summary>
    Owed,

    /// <summary>
    /// An invitation to an event. Only one opens in each visit to the menu, and a <see cref="Quest"/> counts as one, too. The other
    /// invitations come again at a later visit.
    /// </summary>
    Invitation,

    /// <summary>A lesson. Only one opens in each visit, so that a player who returns after weeks learns one thing at a time.</summary>
    Lesson,

    /// <summary>A lesson that is repeated in every run of the game until the player follows it. New lessons open before it.</summary>
    Reminder,
}
