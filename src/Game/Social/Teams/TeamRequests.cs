namespace CoachHop.Game.Social;

sealed class SuggestTeamsRequest(int level) : SocialRequest
{
    public long level = level;
}

sealed class SearchTeamsRequest(string term) : SocialRequest
{
    public string search = term;
}

sealed class TeamIdRequest(string id) : SocialRequest
{
    public string team_id = id;
}

/// <summary>A request that acts on a member, or on a player who wants to join.</summary>
class TeamTargetRequest(string socialId) : SocialRequest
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

sealed class TeamSettingsRequest(TeamSettings settings) : SocialRequest
{
    public int badge = settings.Badge, capacity = Team.MaxMembers;
    public string name = settings.Name, description = settings.Description;
    public int required_level = settings.RequiredLevel, team_type = (int)settings.Type;
}

sealed class IncrementStatRequest(int value, string stat) : SocialRequest
{
    public int incr_val = value;
    public string stat_meta_id = stat;
}

/// <summary>The properties of a team that its leader can choose, such as the name.</summary>
public sealed record TeamSettings(string Name, int Badge, string Description, TeamType Type, int RequiredLevel);
