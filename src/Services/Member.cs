using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

/// <summary>A player who is in a team or has asked to join it.</summary>
sealed record Member(string User, string Team, Role Role)
{
    public static Member Read(JObject row) => new((string)row["user_id"]!, (string)row["team_id"]!, (Role)(int)row["role"]!);
}

enum Role
{
    /// <summary>The player has asked to join and isn't a member yet.</summary>
    Requested,

    Member,
    CoLeader,
    Leader
}
