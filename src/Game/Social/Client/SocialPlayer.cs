using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>The player as the services know him.</summary>
public sealed class SocialPlayer
{
    const string Key = "SocialDataStorePlayerDataStoreKey";

    [JsonProperty("player_name")] public string playerName = "";
    [JsonProperty("country")] public string country = "";

    /// <summary>By which others know him, and he finds himself among them.</summary>
    [JsonProperty("social_id")] public string socialId = "";

    [JsonProperty("profile_picture")] public string profilePicture = "";
    [JsonProperty("content")] public string content = "";

    /// <summary>The number of the frame.</summary>
    [JsonProperty("status")] public int status;

    [JsonProperty("badge")] public int badge = -1;
    [JsonProperty("server_id")] public int serverId;

    /// <summary>What they have said last, also at an earlier start.</summary>
    public static SocialPlayer Known
    {
        get => KeptText.Read<SocialPlayer>(Key) ?? new();
        internal set => KeptText.Write(Key, value);
    }

    /// <summary>Asks who somebody else is.</summary>
    public static Task<Answer<SocialPlayer>> Find(string socialId) =>
        SocialClient.Ask<SocialPlayer>($"/player/{Uri.EscapeDataString(socialId)}/detail", new());
}
