using Newtonsoft.Json;
using Me = CoachHop.Game.Social.UserProfileManager;

namespace CoachHop.Game.Social;

/// <summary>Reports the player's name, portrait, frame and badge, as they are when the request is made.</summary>
sealed class PlayerUpdateRequest : SocialRequest
{
    public string player_name = Me.Name, profile_picture = $"{Me.PortraitId}", content = SocialPlayer.Me.content;
    public int status = Me.Frame, badge = Me.Badge;

    /// <summary>Whether the player's name, portrait, frame and badge are still those in this request.</summary>
    [JsonIgnore]
    public bool IsCurrent => (player_name, profile_picture, status, badge) == (Me.Name, $"{Me.PortraitId}", Me.Frame, Me.Badge);

    public SocialPlayer Fill(SocialPlayer player)
    {
        player.playerName = player_name;
        player.profilePicture = profile_picture;
        player.status = status;
        player.badge = badge;
        return player;
    }
}
