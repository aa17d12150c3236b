using CoachHop.Engine;
using CoachHop.Game.Foundation;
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
        get => World.Current.Preferences.GetRecord<SocialPlayer>(Key);
        internal set => World.Current.Preferences.SetRecord(Key, value);
    }
}
