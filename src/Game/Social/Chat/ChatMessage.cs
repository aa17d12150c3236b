using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>Whether a message that the player has written has reached the server.</summary>
public enum ChatState
{
    /// <summary>The server has the message.</summary>
    Sent,

    /// <summary>The server hasn't confirmed the message yet.</summary>
    Waiting,

    /// <summary>The server has refused the message or didn't answer. The player can send it again.</summary>
    Failed
}

/// <summary>
/// A message in the chat: a text, a request for lives, or news about a member. Sorting messages by the ids that the server gives them also
/// sorts them by time.
/// </summary>
public sealed class ChatMessage
{
    [JsonProperty("id")] public string Id = "";
    [JsonProperty("sender")] public string SenderId = "";
    [JsonProperty("sender_name")] public string SenderName = "";
    [JsonProperty("sender_profile_picture")] public string SenderPicture = "";
    [JsonProperty("payload_type")] public string Type = "";
    [JsonProperty("payload")] public ChatPayload Payload = new();
    [JsonProperty("created_at")] public long CreatedAt;

    /// <summary>
    /// The id of the request that created the message. When the server sends the player's own message back, the game recognises it by this
    /// id.
    /// </summary>
    [JsonProperty("source_id")] public string? SourceId;

    [JsonIgnore] public ChatState State;

    /// <summary>Why the message couldn't be sent, in words for the player.</summary>
    [JsonIgnore] public string FailureReason = "";

    /// <summary>
    /// Whether this is the game's own copy of a message that the player has written. It is replaced when the server sends the message back.
    /// </summary>
    [JsonIgnore] internal bool IsLocal;

    [JsonIgnore] public bool IsMine => SenderId != "" && SenderId == SocialPlayer.Me.socialId;
    [JsonIgnore] public string? Text => Payload.text_message;
    [JsonIgnore] public HelpRequest? Help => Payload.help_request;

    /// <summary>
    /// Says who has joined or left the team, and who accepted or removed that player. Both are the same player if nobody else was involved.
    /// Null for messages about other things.
    /// </summary>
    [JsonIgnore] public MemberNews? News => Payload.join_accept ?? Payload.kick;

    /// <summary>Whether this version of the game can show the message.</summary>
    [JsonIgnore] internal bool IsSupported => Text != null || Help != null || News != null;
}

/// <summary>The content of a message. At most one of the fields is set.</summary>
public sealed class ChatPayload
{
    public string? text_message;
    public HelpRequest? help_request;
    public MemberNews? join_accept, kick;
}

/// <summary>A member's request for lives from the team.</summary>
public sealed class HelpRequest
{
    public int requested, received;

    /// <summary>The ids of the members who have given a life.</summary>
    public List<string> senders = [];

    /// <summary>Whether the player has given a life, or is giving one at the moment.</summary>
    [JsonIgnore] public bool IsHelpedByMe => SocialPlayer.Me.socialId is { Length: > 0 } me && senders.Contains(me);

    [JsonIgnore] public bool IsFull => received >= requested;
}

/// <param name="social_id">The member who has accepted or removed the player. If nobody else was involved, this is the player.</param>
/// <param name="target_social_id">The player who has joined, has left or was removed.</param>
public sealed record MemberNews(string? social_id, string? player_name, string? profile_picture, string? target_social_id,
    string? target_player_name, string? target_profile_picture);
