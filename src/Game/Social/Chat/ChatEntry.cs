namespace CoachHop.Game.Social;

/// <summary>A row of the chat with everything on which its look depends, so that a row is made anew only when it changes.</summary>
/// <param name="Line">What was written, unless the row is about somebody who asks to join.</param>
/// <param name="Day">Stands above the first line of a day.</param>
/// <param name="Team">Names and faces of the team, from which the row has its own.</param>
/// <param name="Given">Lives that a request has got.</param>
/// <param name="IsGiven">The player has given one.</param>
sealed record ChatEntry(ChatMessage? Line, TeamMember? Asker, string Day, float Height, string Team = "", ChatState State = ChatState.Sent,
    int Given = 0, bool IsGiven = false)
{
    public string Id => Line?.Id ?? Asker!.Id;
}
