using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

/// <summary>A player in a team.</summary>
sealed record Member(string User, string Team, Role Role)
{
    public static Member Read(JObject row) => new((string)row["user_id"]!, (string)row["team_id"]!, (Role)(int)row["role"]!);
}

enum Role
{
    /// <summary>Has asked to join, and is no member.</summary>
    Requested,

    Member,
    CoLeader,
    Leader
}
