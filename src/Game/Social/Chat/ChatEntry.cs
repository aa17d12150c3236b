namespace CoachHop.Game.Social;

/// <summary>
/// A row of the chat, with everything that its look depends on, apart from the size of the window. While the entry stays the same, the row
/// isn't rebuilt.
/// </summary>
/// <param name="Line">The message in the row; null if the row is about a player who asks to join.</param>
/// <param name="Day">The name of the day, to show above the message; empty if there is nothing to show.</param>
/// <param name="Team">The names and portraits of all members, as text. If one of them changes, the row is rebuilt.</param>
/// <param name="Given">Lives that a request has got.</param>
/// <param name="IsGiven">Whether one of these lives is from the player.</param>
sealed record ChatEntry(ChatMessage? Line, TeamMember? Asker, string Day, float Height, string Team = "", ChatState State = ChatState.Sent,
    int Given = 0, bool IsGiven = false)
{
    public string Id => Line?.Id ?? Asker!.Id;
}
