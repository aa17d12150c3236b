using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

// The members of teams, and what each rank may do. The team and rank of the player who sends a request are read from the database. If the
// request is about another player, "target_social_id" names that player, who must have a lower rank.
public sealed partial class Service
{
    static readonly DateTime firstWeek = new(2024, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    int Week => (int)Math.Floor((now() - firstWeek).TotalDays / 7);

    /// <summary>Answers with those who have asked to join the player's team.</summary>
    Answer JoinRequests(Call call) => AsMember(call, Role.CoLeader, me =>
        Json(Members(me.Team).Where(member => (int)member["role"]! == (int)Role.Requested)));

    /// <summary>Answers with the "team_id" of each team that the player has asked to join.</summary>
    Answer OwnJoinRequests(Call call) =>
        Json(storage.Rows("SELECT team_id FROM members WHERE user_id = @user_id AND role = 0", ("user_id", call.Player)));

    Answer AcceptJoin(Call call) => ActOnMember(call, Role.CoLeader, Role.Requested,
        isDone: other => other?.Role > Role.Requested, act: (me, other) =>
    {
        if (MemberOf(other.User) != null)
        {
            Remove(other);
            return null;
        }
        if (SizeOf(me.Team) >= (int)Team(me.Team, hasMembers: false)!["capacity"]!)
            return Refusal(Reason.TeamIsFull, "This team is full.");
        Admit(call, other.User, me.Team, Role.Member);
        PostMessage(call, me.Team, "join_accept", MemberNews(call.Player, other.User));
        return null;
    });

    Answer RejectJoin(Call call) => ActOnMember(call, Role.CoLeader, Role.Requested,
        isDone: other => other == null, act: (me, other) =>
    {
        Remove(other);
        NotifyMembers(call, me.Team, "join_reject", MemberNews(call.Player, other.User), Role.CoLeader);
        return null;
    });

    /// <summary>
    /// Raises a member by one rank. "role" names the new rank, so that a repeated request doesn't raise the member twice; older versions of
    /// the game don't send it. When a co-leader becomes the leader, the previous leader becomes a co-leader.
    /// </summary>
    Answer PromoteMember(Call call)
    {
        var goal = call.Get<Role?>("role");
        return ActOnMember(call, Role.Leader, Role.Member, isDone: other => other?.Role >= goal, act: (me, other) =>
        {
            var next = other.Role + 1;
            if (goal > next)
                return Refusal(Reason.OutOfRange, "Nobody can skip a rank.");
            SetRole(other, next);
            if (next == Role.Leader)
                SetRole(me, Role.CoLeader);
            return null;
        });
    }

    Answer DemoteMember(Call call) => ActOnMember(call, Role.Leader, Role.CoLeader, isDone: null, act: (_, other) =>
    {
        SetRole(other, Role.Member);
        return null;
    });

    Answer KickMember(Call call) => ActOnMember(call, Role.CoLeader, Role.Member,
        isDone: other => other is null or { Role: Role.Requested }, act: (me, other) =>
    {
        Remove(other);
        PostMessage(call, me.Team, "kick", MemberNews(call.Player, other.User), other.User);
        return null;
    });

    /// <summary>
    /// Adds "incr_val" to the levels that the player has won this week. A repeated request has the same "request_id" and counts once.
    /// </summary>
    Answer IncrementStat(Call call) => AsMember(call, Role.Member, me =>
    {
        if (call.Get<string>("stat_meta_id") != LevelsWonStat || call.Get<int>("incr_val") is < 0 or > MaxLevelsAtOnce)
            return Refusal(Reason.OutOfRange, "Nobody can win that much.");
        Count(me, LevelsWonStat, call.Get<int>("incr_val"), call.Get<long>("request_id"));
        return AnswerWithTeam(me.Team);
    });

    const int MaxLevelsAtOnce = 1000;

    /// <summary>
    /// Calls <paramref name="act"/> if the player is in a team and has at least the given rank there. Otherwise refuses the request.
    /// </summary>
    Answer AsMember(Call call, Role minimumRole, Func<Member, Answer> act) => storage.InTransaction(() =>
    {
        if (MemberOf(call.Player) is not { } me)
            return Refusal(Reason.NotInTeam, "You aren't in a team.");
        if (me.Role < minimumRole)
            return Refusal(Reason.NotAllowed, "Only those who lead the team can do this.");
        return act(me);
    });

    /// <summary>
    /// Carries out a player's request about another member of the team, or about somebody who has asked to join it. Answers with the team.
    /// </summary>
    /// <param name="otherRole">
    /// The lowest rank that the other player may have, or `Requested` if the request is about somebody who has asked to join.
    /// </param>
    /// <param name="isDone">
    /// Whether the request has already been carried out, for example because it came twice or from two leaders. That counts as a success.
    /// </param>
    Answer ActOnMember(Call call, Role minimumRole, Role otherRole, Func<Member?, bool>? isDone, Func<Member, Member, Answer?> act)
        => AsMember(call, minimumRole, me =>
    {
        var row = storage.Row(
            """
            SELECT members.* FROM members JOIN players ON players.user_id = members.user_id WHERE social_id = @id AND team_id = @team
            """, ("id", call.Get<string>("target_social_id")), ("team", me.Team));
        var other = row == null ? null : Member.Read(row);
        if (isDone?.Invoke(other) == true)
            return AnswerWithTeam(me.Team);
        if (otherRole == Role.Requested && other?.Role != Role.Requested)
            return Refusal(Reason.Unknown, "This request is no longer open.");
        if (other == null || other.Role < otherRole)
            return Refusal(Reason.Unknown, "This has been done already.");
        if (other.Role >= me.Role)
            return Refusal(Reason.NotAllowed, "This player leads the team, too.");
        return act(me, other) ?? AnswerWithTeam(me.Team);
    });

    Member? MemberOf(string player) =>
        storage.Row("SELECT * FROM members WHERE user_id = @user_id AND role > 0", ("user_id", player)) is { } row ? Member.Read(row) : null;

    int SizeOf(string team) =>
        (int)storage.Row("SELECT COUNT(*) AS size FROM members WHERE team_id = @team AND role > 0", ("team", team))!["size"]!;

    /// <summary>
    /// A team's members and those who have asked to join, with the levels that they have won this week and the lives they have given.
    /// </summary>
    IEnumerable<JObject> Members(string team) => storage.Rows(
        """
        SELECT member.team_id, role, social_id, player_name, profile_picture, status, badge, country,
            COALESCE((SELECT score FROM scores WHERE user_id = member.user_id AND leaderboard_id = @board AND month = 0), 0) AS level,
            COALESCE((SELECT value FROM counts WHERE user_id = member.user_id AND team_id = @team AND id = @levels AND week = @week), 0) AS score,
            COALESCE((SELECT SUM(value) FROM counts WHERE user_id = member.user_id AND team_id = @team AND id = @helps), 0) AS helps
        FROM members AS member JOIN players ON players.user_id = member.user_id WHERE member.team_id = @team ORDER BY score DESC, joined
        """, ("board", LevelBoard), ("team", team), ("levels", LevelsWonStat), ("week", Week), ("helps", HelpsStat))
        .Select(row => new JObject
        {
            ["team_id"] = row["team_id"], ["role"] = row["role"], ["social_id"] = row["social_id"], ["score"] = row["score"],
            ["helps"] = row["helps"],
            ["player_info"] = new JObject
            {
                ["player_name"] = row["player_name"], ["profile_picture"] = row["profile_picture"], ["status"] = row["status"],
                ["badge"] = row["badge"], ["country"] = row["country"], ["level"] = $"{row["level"]}"
            }
        });

    /// <summary>
    /// Makes the player a member of a team or, if the role is `Requested`, stores that the player has asked to join it. A new member's
    /// requests to join other teams are withdrawn, and the leaders and co-leaders of those teams are told.
    /// </summary>
    void Admit(Call call, string player, string team, Role role)
    {
        if (role > Role.Requested)
        {
            foreach (var asked in storage.Rows("SELECT team_id FROM members WHERE user_id = @user_id AND team_id <> @team",
                ("user_id", player), ("team", team)))
                NotifyMembers(call, (string)asked["team_id"]!, "join_reject", MemberNews(player, player), Role.CoLeader);
            storage.Run("DELETE FROM members WHERE user_id = @user_id", ("user_id", player));
        }
        storage.Run(
            """
            INSERT INTO members (user_id, team_id, role, joined) VALUES (@user_id, @team, @role, @now)
            ON CONFLICT (user_id, team_id) DO NOTHING
            """, ("user_id", player), ("team", team), ("role", (int)role), ("now", UnixMilliseconds));
    }

    void Remove(Member member) =>
        storage.Run("DELETE FROM members WHERE user_id = @user_id AND team_id = @team", ("user_id", member.User), ("team", member.Team));

    void SetRole(Member member, Role role) => storage.Run("UPDATE members SET role = @role WHERE user_id = @user_id AND team_id = @team",
        ("role", (int)role), ("user_id", member.User), ("team", member.Team));

    /// <param name="time">Identifies the request, so that it counts once even if it is repeated in the next week.</param>
    void Count(Member member, string what, int more, long time) => storage.Run(
        """
        INSERT INTO counts (user_id, team_id, id, week, value, time) SELECT @user_id, @team, @id, @week, @more, @time
        WHERE NOT EXISTS (SELECT * FROM counts WHERE user_id = @user_id AND team_id = @team AND id = @id AND time = @time)
        ON CONFLICT (user_id, team_id, id, week) DO UPDATE SET value = counts.value + excluded.value, time = excluded.time
        """, ("user_id", member.User), ("team", member.Team), ("id", what), ("week", Week), ("more", more), ("time", time));

    int CountOf(string team, string what, int week) => (int)storage.Row(
        "SELECT COALESCE(SUM(value), 0) AS value FROM counts WHERE team_id = @team AND id = @id AND week = @week",
        ("team", team), ("id", what), ("week", week))!["value"]!;
}
