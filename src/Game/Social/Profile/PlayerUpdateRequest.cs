using Newtonsoft.Json;
using Me = CoachHop.Game.Social.UserProfileManager;

namespace CoachHop.Game.Social;

/// <summary>Tells how the player looks at this moment.</summary>
sealed class PlayerUpdateRequest : SocialRequest
{
    public string player_name = Me.Name, profile_picture = $"{Me.PortraitId}", content = SocialPlayer.Known.content;
    public int status = Me.Frame, badge = Me.Badge;

    /// <summary>Nothing else was chosen since.</summary>
    [JsonIgnore]
    public bool IsCurrent => (player_name, profile_picture, status, badge) == (Me.Name, $"{Me.PortraitId}", Me.Frame, Me.Badge);

    public SocialPlayer Fill(SocialPlayer player)
    {
        (player.playerName, player.profilePicture, player.status, player.badge) = (player_name, profile_picture, status, badge);
        return player;
    }
}
