namespace CoachHop.Game.Social;

/// <summary>The letters that the services hold for the player.</summary>
public static class Inbox
{
    const string TimeoutSetting = "inbox_base_timeout";

    /// <summary>The player's unread letters. The list is also empty if the request fails.</summary>
    public static async Task<IReadOnlyList<InboxItem>> GetInbox() =>
        (await SocialClient.Ask<InboxResponse>("/inbox/get", new(), TimeoutSetting, 30)).Data?.items ?? [];

    /// <returns>Whether the services have confirmed that the letter is read.</returns>
    public static async Task<bool> MarkAsRead(int id) =>
        (await SocialClient.Ask<object>("/inbox/mark_as_read", new NumberedRequest(id), TimeoutSetting, 30)).IsSuccess;

    sealed record InboxResponse(List<InboxItem>? items);
}

/// <param name="metadata">The text of the letter.</param>
public sealed record InboxItem(int id, string? owner_social_id, string? sender_social_id, InboxSender? sender_player_info, string? metadata,
    string? created_at);

public sealed record InboxSender(int rank, string? name, int lastLevel, int avatarID, bool isPlaying, int endDateOffset);

/// <summary>A request that names a letter or an honour by its number.</summary>
sealed class NumberedRequest(int id) : SocialRequest
{
    public int id = id;
}
