using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>How far a line of the player's own has come.</summary>
public enum ChatState
{
    /// <summary>Everybody has it.</summary>
    Sent,

    /// <summary>The server has yet to confirm it.</summary>
    Waiting,

    /// <summary>It didn't arrive. It goes out again when the player says so.</summary>
    Failed
}

/// <summary>A line of the chat: words, a request for lives, or news of a member. Ids in their order are the order of the lines.</summary>
public sealed class ChatMessage
{
    [JsonProperty("id")] public string Id = "";
    [JsonProperty("sender")] public string SenderId = "";
    [JsonProperty("sender_name")] public string SenderName = "";
    [JsonProperty("sender_profile_picture")] public string SenderPicture = "";
    [JsonProperty("payload_type")] public string Type = "";
    [JsonProperty("payload")] public ChatPayload Payload = new();
    [JsonProperty("created_at")] public long CreatedAt;

    /// <summary>The frame with which it was sent, by which the player's own is known again.</summary>
    [JsonProperty("source_id")] public string? SourceId;

    [JsonIgnore] public ChatState State;

    /// <summary>Why it has failed, in words for the player.</summary>
    [JsonIgnore] public string Why = "";

    /// <summary>The player has written it, and it hasn't come back from the server yet.</summary>
    [JsonIgnore] internal bool IsLocal;

    [JsonIgnore] public bool IsMine => SenderId != "" && SenderId == SocialPlayer.Known.socialId;
    [JsonIgnore] public string? Text => Payload.text_message;
    [JsonIgnore] public HelpRequest? Help => Payload.help_request;

    /// <summary>Somebody was let in or put out. Who has acted on himself has joined an open team, or has left.</summary>
    [JsonIgnore] public MemberNews? News => Payload.join_accept ?? Payload.kick;

    /// <summary>This version of the game can show it.</summary>
    [JsonIgnore] internal bool IsKnown => Text != null || Help != null || News != null;
}

/// <summary>One of these is there.</summary>
public sealed class ChatPayload
{
    public string? text_message;
    public HelpRequest? help_request;
    public MemberNews? join_accept, kick;
}

/// <summary>Somebody lacks lives.</summary>
public sealed class HelpRequest
{
    public int requested, received;

    /// <summary>Those who have given one.</summary>
    public List<string> senders = [];

    /// <summary>The player has given one, or is about to.</summary>
    [JsonIgnore] public bool IsHelpedByMe => SocialPlayer.Known.socialId is { Length: > 0 } me && senders.Contains(me);

    [JsonIgnore] public bool IsFull => received >= requested;
}

/// <param name="social_id">Who has done it.</param>
/// <param name="target_social_id">To whom.</param>
public sealed record MemberNews(string? social_id, string? player_name, string? profile_picture, string? target_social_id,
    string? target_player_name, string? target_profile_picture);
