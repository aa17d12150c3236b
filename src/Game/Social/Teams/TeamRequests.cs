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

/// <summary>Acts upon a member, or upon somebody who wants to become one.</summary>
class TeamTargetRequest(string socialId) : SocialRequest
{
    public string target_social_id = socialId;
}

/// <summary>Names the rank that is meant. Whoever asks again, because no answer has come, means no higher one.</summary>
sealed class PromoteRequest(TeamMember who) : TeamTargetRequest(who.Id)
{
    public int role = (int)who.Role + 1;
}

sealed class TeamPlanRequest(TeamPlan plan) : SocialRequest
{
    public int badge = plan.Badge, capacity = Team.MostMembers;
    public string name = plan.Name, description = plan.Description;
    public int required_level = plan.RequiredLevel, team_type = (int)plan.Type;
}

sealed class IncrementStatRequest(int value, string stat) : SocialRequest
{
    public int incr_val = value;
    public string stat_meta_id = stat;
}

/// <summary>What somebody who leads a team decides about it.</summary>
public sealed record TeamPlan(string Name, int Badge, string Description, TeamType Type, int RequiredLevel);
