using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>
/// One row of a leaderboard. In answers from the services, its fields have the names given by `JsonProperty`. In settings, such as the hall
/// of fame, they have their C# names.
/// </summary>
public sealed class BoardPlayer
{
    [JsonProperty("player_name")] public string playerName = "";
    [JsonProperty("country")] public string country = "";
    [JsonProperty("social_id")] public string socialId = "";

    /// <summary>The number of the portrait, as text.</summary>
    [JsonProperty("profile_picture")] public string profilePicture = "";

    /// <summary>The number of the frame around the portrait.</summary>
    [JsonProperty("status")] public int status;

    /// <summary>The number of the badge, or -1 for none.</summary>
    [JsonProperty("badge")] public int badge;

    [JsonProperty("score")] public int score;
    [JsonProperty("server_id")] public int serverId;

    public BoardPlayer Copy() => (BoardPlayer)MemberwiseClone();
}
