using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>One row of a leaderboard. On the wire its members have the names given here; in settings records their own.</summary>
public sealed class BoardPlayer
{
    [JsonProperty("player_name")] public string playerName = "";
    [JsonProperty("country")] public string country = "";
    [JsonProperty("social_id")] public string socialId = "";

    /// <summary>The number of the avatar, as text.</summary>
    [JsonProperty("profile_picture")] public string profilePicture = "";

    /// <summary>The number of the frame around the avatar.</summary>
    [JsonProperty("status")] public int status;

    /// <summary>The number of the badge, or -1.</summary>
    [JsonProperty("badge")] public int badge;

    [JsonProperty("score")] public int score;
    [JsonProperty("server_id")] public int serverId;

    public BoardPlayer Copy() => (BoardPlayer)MemberwiseClone();
}
