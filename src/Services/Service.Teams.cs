using System.Globalization;
using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

// Teams of friends. Most requests are answered with the current state of the team. Refusals have the status 400 and say why. Names have 3
// to 20 characters, descriptions up to 100.
public sealed partial class Service
{
    const int MaxMembers = 50, MaxDescriptionLength = 100, MaxLevel = 100_000, TeamsInAList = 30;

    /// <summary>What is counted for each member and week. `HelpsStat`: lives that the member has given to others.</summary>
    const string LevelsWonStat = "levels", HelpsStat = "helps";

    /// <summary>
    /// Answers with teams for a player who has reached "level". Those that the player can join come first. Their members aren't listed.
    /// </summary>
    Answer SuggestTeams(Call call)
    {
        SetScore(call.Player, LevelBoard, call.Get<int>("level"), call.Get<long>("request_id"), isSum: false);
        return ListTeams(call, "");
    }

    /// <summary>Answers as <see cref="SuggestTeams"/>, but only with teams whose names contain the text in "search".</summary>
    Answer SearchTeams(Call call) => ListTeams(call, call.Get<string>("search")?.Trim() ?? "");

    /// <remarks>Names are searched here and not by the database, which ignores case only for English letters.</remarks>
    Answer ListTeams(Call call, string search)
    {
        var rows = storage.Rows(
            """
            SELECT team_id, name FROM teams
            ORDER BY required_level > @level, (SELECT COUNT(*) FROM members WHERE members.team_id = teams.team_id AND role > 0) >= capacity,
                created DESC
            """, ("level", ScoreOf(call.Player, LevelBoard)));
        var found = rows.Where(row => ((string)row["name"]!).Contains(search, StringComparison.OrdinalIgnoreCase)).Take(TeamsInAList);
        return Json(found.Select(row => Team((string)row["team_id"]!, hasMembers: false)).OfType<JObject>());
    }

    /// <summary>Answers with the team "team_id".</summary>
    Answer TeamDetail(Call call) =>
        Team(call.Get<string>("team_id") ?? "") is { } team ? Json(team) : Refusal(Reason.Unknown, "This team is gone.");

    Answer CreateTeam(Call call) => storage.InTransaction(() =>
    {
        if (MemberOf(call.Player) != null)
            return Refusal(Reason.InTeam, "Leave your team first.");
        if (Validate(call, size: 1) is { } wrong)
            return wrong;
        var id = Guid.NewGuid().ToString("N");
        storage.Run("INSERT INTO teams (team_id, country, created) VALUES (@team, @country, @now)",
            ("team", id), ("country", (string?)Profile(call.Player)["country"]), ("now", UnixMilliseconds));
        SaveTeamSettings(call, id);
        Admit(call, call.Player, id, Role.Leader);
        return AnswerWithTeam(id);
    });

    /// <summary>Changes the team's name, description and other settings. Only the leader may do that.</summary>
    Answer UpdateTeam(Call call) => AsMember(call, Role.Leader, me =>
    {
        if (Validate(call, SizeOf(me.Team)) is { } wrong)
            return wrong;
        SaveTeamSettings(call, me.Team);
        return AnswerWithTeam(me.Team);
    });

    /// <summary>
    /// Makes the player join the team "team_id". If the team is closed, the player only asks to join, and has the role 0 until somebody
    /// decides. The chat announces a new member to all members, but a request to join only to those who may decide about it.
    /// </summary>
    Answer JoinTeam(Call call) => storage.InTransaction(() =>
    {
        var id = call.Get<string>("team_id") ?? "";
        if (Team(id) is not { } team)
            return Refusal(Reason.Unknown, "This team is gone.");
        if (MemberOf(call.Player) is { } me)
            return me.Team == id ? Json(team) : Refusal(Reason.InTeam, "Leave your team first.");
        if ((int)team["size"]! >= (int)team["capacity"]!)
            return Refusal(Reason.TeamIsFull, "This team is full.");
        if (ScoreOf(call.Player, LevelBoard) < (int)team["required_level"]!)
            return Refusal(Reason.LevelTooLow, $"You can join this team from level {team["required_level"]} on.");
        if ((int)team["team_type"]! == 0)
        {
            Admit(call, call.Player, id, Role.Member);
            PostMessage(call, id, "join_accept", MemberNews(call.Player, call.Player));
        }
        else
        {
            Admit(call, call.Player, id, Role.Requested);
            NotifyMembers(call, id, "join_request", new JObject(ChatProfile(call.Player)), Role.CoLeader);
        }
        return AnswerWithTeam(id);
    });

    /// <summary>
    /// Removes the player from the team. If the leader leaves, the member with the highest rank takes over; among equals, the one who
    /// joined first. A team without members is deleted.
    /// </summary>
    Answer LeaveTeam(Call call) => AsMember(call, Role.Member, me =>
    {
        Remove(me);
        PostMessage(call, me.Team, "kick", MemberNews(call.Player, call.Player));
        if (SizeOf(me.Team) == 0)
            foreach (var table in (string[])["teams", "members", "messages"])
                storage.Run($"DELETE FROM {table} WHERE team_id = @team", ("team", me.Team));
        else if (me.Role == Role.Leader)
            storage.Run(
                """
                UPDATE members SET role = @leader WHERE team_id = @team
                AND user_id = (SELECT user_id FROM members WHERE team_id = @team ORDER BY role DESC, joined LIMIT 1)
                """, ("leader", (int)Role.Leader), ("team", me.Team));
        return Json(Team(me.Team) ?? []);
    });

    Answer AnswerWithTeam(string id) => Json(Team(id)!);

    /// <summary>A team as it is sent, or null if there is no such team. "team_members" includes those who have asked to join.</summary>
    JObject? Team(string id, bool hasMembers = true)
    {
        var team = storage.Row(
            """
            SELECT team_id, name, description, badge, capacity, required_level, team_type, country, 0 AS stars, 0 AS server_id,
                (SELECT COUNT(*) FROM members WHERE members.team_id = teams.team_id AND role > 0) AS size
            FROM teams WHERE team_id = @team
            """, ("team", id));
        if (team == null)
            return null;
        team["weekly_helps"] = CountOf(id, HelpsStat, Week);
        team["online_count"] = OnlineIn(id);
        team["team_stat"] = new JObject
        {
            ["previous_stats"] = new JArray(Objective(id, Week - 1)), ["current_stats"] = new JArray(Objective(id, Week))
        };
        if (hasMembers)
            team["team_members"] = new JArray(Members(id));
        return team;
    }

    /// <summary>The levels that a team has won in a week. There is no prize for them, and so no goal.</summary>
    JObject Objective(string team, int week) => new()
    {
        ["id"] = LevelsWonStat, ["name"] = "Levels won this week", ["description"] = "", ["value"] = CountOf(team, LevelsWonStat, week),
        ["goal"] = 0, ["end_date"] = ToSeconds(firstWeek.AddDays(7 * (week + 1)))
    };

    Answer? Validate(Call call, int size)
    {
        if (!IsValidName(call.Get<string>("name")))
            return Refusal(Reason.WrongName, $"Names have {MinNameLength} to {MaxNameLength} letters.");
        if (CountLetters(call.Get<string>("description")) > MaxDescriptionLength)
            return Refusal(Reason.TooLong, $"Use up to {MaxDescriptionLength} letters.");
        // Descriptions can't have line breaks, because a list of teams shows them in one line.
        var isOneLine = call.Get<string>("description")?.Any(char.IsControl) != true;
        var capacity = call.Get<int>("capacity");
        var isPossible = isOneLine && capacity >= size && capacity <= MaxMembers && call.Get<int>("team_type") is 0 or 1
            && call.Get<int>("required_level") is >= 0 and <= MaxLevel && call.Get<int>("badge") >= 0;
        return isPossible ? null : Refusal(Reason.OutOfRange, "No team can be like this.");
    }

    void SaveTeamSettings(Call call, string team) => storage.Run(
        """
        UPDATE teams SET name = @name, description = @description, badge = @badge, capacity = @capacity, required_level = @level,
            team_type = @type
        WHERE team_id = @team
        """, ("name", call.Get<string>("name")!.Trim()), ("description", call.Get<string>("description")?.Trim() ?? ""),
        ("badge", call.Get<int>("badge")), ("capacity", call.Get<int>("capacity")), ("level", call.Get<int>("required_level")),
        ("type", call.Get<int>("team_type")), ("team", team));

    static bool IsValidName(string? name)
    {
        if (name == null || name.Any(char.IsControl))
            return false;
        var visible = string.Concat(name.Where(letter => !IsInvisible(letter)));
        return CountLetters(name.Trim()) is >= MinNameLength and <= MaxNameLength && CountLetters(visible.Trim()) >= MinNameLength;
    }

    /// <summary>
    /// Whether a character is invisible when it stands alone, such as joiners, accents, and the blank characters of some scripts.
    /// </summary>
    static bool IsInvisible(char letter) => char.GetUnicodeCategory(letter) is UnicodeCategory.Format or UnicodeCategory.NonSpacingMark
        || letter is '\u115F' or '\u1160' or '\u2800' or '\u3164' or '\uFFA0';

    /// <summary>
    /// The number of characters, as a player would count them. A text with masses of accents on one letter counts as longer, so that it
    /// can't get around a limit.
    /// </summary>
    static int CountLetters(string? text) => Math.Max(new StringInfo(text ?? "").LengthInTextElements, (text ?? "").Length / LongestLetter);

    /// <summary>UTF-16 units of the longest character in use, the emoji of a kissing couple with two skin colours.</summary>
    const int LongestLetter = 15;
}
