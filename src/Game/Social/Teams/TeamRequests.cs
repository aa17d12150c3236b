using CoachHop.Game.PublisherSdk;
using Me = CoachHop.Game.Social.UserProfileManager;

namespace CoachHop.Game.Social;

// All requests to a friends' server, except those over the chat's connection. The server runs on somebody else's computer, so it learns
// nothing about the player that `InvitationView.DataNotice` doesn't name. The services, which run inside the game, get much more.

/// <summary>The field that every request to a friends' server has. Requests with more fields derive from this class.</summary>
class FriendRequest
{
    /// <summary>The player's id, which is random. The server stores everything about the player under it.</summary>
    public string user_id = HadrixCore.Instance?.userId ?? "";
}

/// <summary>Gives the server the secret with which the game signs its requests. This request is already signed with it.</summary>
/// <param name="code">The code in the invitation.</param>
sealed class JoinServerRequest(string code, string secret) : FriendRequest
{
    public string code = code, secret = secret;
}

/// <summary>Reports the player's name and portrait, with its frame and badge.</summary>
sealed class SaveProfileRequest : FriendRequest
{
    public string player_name = Me.Name, profile_picture = $"{Me.PortraitId}";
    public int status = Me.Frame, badge = Me.Badge;
}

sealed class SuggestTeamsRequest(int level) : FriendRequest
{
    /// <summary>
    /// The time of the request, in milliseconds since 1970. The server ignores a level that is older than the one it knows.
    /// </summary>
    public long request_id = Utils.Timestamp();

    public long level = level;
}

sealed class SearchTeamsRequest(string term) : FriendRequest
{
    public string search = term;
}

sealed class TeamIdRequest(string id) : FriendRequest
{
    public string team_id = id;
}

/// <summary>A request that acts on a member, or on a player who wants to join.</summary>
class TeamTargetRequest(string socialId) : FriendRequest
{
    public string target_social_id = socialId;
}

/// <summary>
/// Promotes a member by one rank. The request contains the new rank. So if its answer is lost and it is sent again, the member isn't
/// promoted twice.
/// </summary>
sealed class PromoteRequest(TeamMember who) : TeamTargetRequest(who.Id)
{
    public int role = (int)who.Role + 1;
}

sealed class TeamSettingsRequest(TeamSettings settings) : FriendRequest
{
    public int badge = settings.Badge, capacity = Team.MaxMembers;
    public string name = settings.Name, description = settings.Description;
    public int required_level = settings.RequiredLevel, team_type = (int)settings.Type;
}

/// <summary>Reports levels that the player has won for the team.</summary>
/// <param name="time">
/// The time of the first attempt to send this report, in milliseconds since 1970. Because of it, the server counts a repeated report once.
/// </param>
sealed class IncrementStatRequest(int value, string stat, long time) : FriendRequest
{
    public long request_id = time;
    public int incr_val = value;
    public string stat_meta_id = stat;
}

/// <summary>The properties of a team that its leader can choose, such as the name.</summary>
public sealed record TeamSettings(string Name, int Badge, string Description, TeamType Type, int RequiredLevel);
