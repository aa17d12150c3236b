using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>What the services know about a player.</summary>
public sealed class SocialPlayer
{
    const string Key = "SocialDataStorePlayerDataStoreKey";

    [JsonProperty("player_name")] public string playerName = "";
    [JsonProperty("country")] public string country = "";

    /// <summary>The id by which other players know this one. The game also uses it to find the player's own row on a leaderboard.</summary>
    [JsonProperty("social_id")] public string socialId = "";

    [JsonProperty("profile_picture")] public string profilePicture = "";
    [JsonProperty("content")] public string content = "";

    /// <summary>The number of the frame around the portrait.</summary>
    [JsonProperty("status")] public int status;

    [JsonProperty("badge")] public int badge = -1;
    [JsonProperty("server_id")] public int serverId;

    /// <summary>The player's record as the services last sent it, possibly in an earlier run.</summary>
    public static SocialPlayer Me
    {
        get => StoredRecords.Read<SocialPlayer>(Key) ?? new();
        internal set => StoredRecords.Write(Key, value);
    }

    /// <summary>Fetches another player's record.</summary>
    public static Task<Answer<SocialPlayer>> Find(string socialId) =>
        SocialClient.Ask<SocialPlayer>($"/player/{Uri.EscapeDataString(socialId)}/detail", new());
}
