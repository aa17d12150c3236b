using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>A team as the friends' server describes it.</summary>
public sealed class Team
{
    public const int MaxMembers = 50;

    [JsonProperty("team_id")] public string Id = "";
    [JsonProperty("name")] public string Name = "";
    [JsonProperty("description")] public string Description = "";

    /// <summary>The number of the crest, which stands for its colour and its icon.</summary>
    [JsonProperty("badge")] public int Badge;

    [JsonProperty("capacity")] public int Capacity = MaxMembers;
    [JsonProperty("size")] public int Size;
    [JsonProperty("required_level")] public int RequiredLevel;
    [JsonProperty("team_type")] public TeamType Type;
    [JsonProperty("weekly_helps")] public int WeeklyHelps;
    [JsonProperty("online_count")] public int OnlineCount;
    [JsonProperty("country")] public string Country = "";
    [JsonProperty("team_members")] public List<TeamMember> MembersAndRequests = [];
    [JsonProperty("team_stat")] public TeamStat Stat = new();

    [JsonIgnore] public IEnumerable<TeamMember> Members => MembersAndRequests.Where(member => member.IsMember);

    /// <summary>The player's own entry in the list of members; null if the player isn't a member.</summary>
    [JsonIgnore] public TeamMember? Me => Members.FirstOrDefault(member => member.IsMe);
}

public enum TeamType { Open, Closed }

public enum TeamRole { Requested, Member, CoLeader, Leader }

public sealed class TeamMember
{
    [JsonProperty("social_id")] public string Id = "";
    [JsonProperty("team_id")] public string TeamId = "";
    [JsonProperty("role")] public TeamRole Role;

    /// <summary>Levels won for the team this week.</summary>
    [JsonProperty("score")] public int Score;

    [JsonProperty("helps")] public int Helps;

    /// <summary>The member's name and portrait.</summary>
    [JsonProperty("player_info")] public BoardPlayer Player = new();

    [JsonIgnore] public bool IsMember => Role is TeamRole.Member or TeamRole.CoLeader or TeamRole.Leader;
    [JsonIgnore] public bool IsMe => Id != "" && Id == SocialPlayer.Me.socialId;

    /// <summary>Whether the member can accept new members and remove others.</summary>
    [JsonIgnore] public bool Leads => Role is TeamRole.CoLeader or TeamRole.Leader;

    /// <summary>
    /// Whether this member may, for example, remove the other one from the team. Leaders and co-leaders can do that, but only if the other
    /// member has a lower rank.
    /// </summary>
    public bool IsAbove(TeamMember other) => Leads && Role > other.Role;
}

/// <summary>What a team has achieved together, in the previous week and in this one.</summary>
public sealed class TeamStat
{
    [JsonProperty("previous_stats")] public List<TeamGoal> Previous = [];
    [JsonProperty("current_stats")] public List<TeamGoal> Current = [];
}

public sealed record TeamGoal(string? id, string? name, string? description, long value, long goal, long end_date);
