namespace CoachHop.Game.Social;

/// <summary>What other players and the services have left for the player.</summary>
public static class Inbox
{
    const string Timeout = "inbox_base_timeout";

    /// <summary>Nothing, too, when nobody answers.</summary>
    public static async Task<IReadOnlyList<InboxItem>> GetInbox() =>
        (await SocialClient.Ask<InboxResponse>("/inbox/get", new(), Timeout, 30)).Data?.items ?? [];

    /// <returns>Whether the services have noted it.</returns>
    public static async Task<bool> MarkAsRead(int id) =>
        (await SocialClient.Ask<object>("/inbox/mark_as_read", new NumberedRequest(id), Timeout, 30)).IsYes;

    sealed record InboxResponse(List<InboxItem>? items);
}

/// <param name="metadata">Whatever the sender has written.</param>
public sealed record InboxItem(int id, string? owner_social_id, string? sender_social_id, InboxSender? sender_player_info, string? metadata,
    string? created_at);

public sealed record InboxSender(int rank, string? name, int lastLevel, int avatarID, bool isPlaying, int endDateOffset);

/// <summary>A question about something that has a number.</summary>
sealed class NumberedRequest(int id) : SocialRequest
{
    public int id = id;
}
