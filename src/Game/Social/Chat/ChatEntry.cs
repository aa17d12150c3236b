namespace CoachHop.Game.Social;

/// <summary>
/// Everything that decides how a row of the chat looks, except the size of the window. If none of this has changed, the row isn't rebuilt.
/// </summary>
/// <param name="Line">The message in the row; null if the row is about a player who asks to join the team.</param>
/// <param name="Day">The day to show above the message, such as "Yesterday"; empty if no day is shown there.</param>
/// <param name="TeamSnapshot">The names and portraits of all members, as text. If one of them changes, the row is rebuilt.</param>
/// <param name="LivesGiven">If the message asks for lives: how many lives other members have given.</param>
/// <param name="HasHelped">If the message asks for lives: whether the player has given one.</param>
sealed record ChatEntry(ChatMessage? Line, TeamMember? Asker, string Day, float Height, string TeamSnapshot = "",
    ChatState State = ChatState.Sent, int LivesGiven = 0, bool HasHelped = false)
{
    public string Id => Line?.Id ?? Asker!.Id;
}
