using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>Raised when the player's team, its members or the requests to join it have changed.</summary>
public readonly record struct TeamChanged : IEvent;

/// <summary>
/// The teams on the friends' server. The server decides what the player may do. If it refuses a request, the answer says why, in words for
/// the player.
/// </summary>
/// <example>
/// <code>
/// if (Teams.Mine is { } team)
///     Show(team.Members);
/// else if (await Teams.FetchSuggestions() is { Data: { } all })
///     Offer(all);
/// var answer = await Teams.Join(all[0]);    // a closed team has to accept the player first
/// this.Listen&lt;TeamChanged&gt;(Refresh);
/// </code>
/// </example>
public sealed class Teams : LazySingleton<Teams>
{
    const string Key = "Team_Mine", AskedKey = "Team_Asked", RefusedKey = "Team_Refused", LostKey = "Team_Lost", LevelsWonStat = "levels";

    readonly UnreportedWins wins = new("Team_Wins", (count, time) =>
        FriendServerClient.Ask<object>("/team/stat/increment", new IncrementStatRequest(count, GoalId, time)));

    /// <summary>The player's team as the server last sent it; null if the player has none.</summary>
    public static Team? Mine => FriendServerClient.IsJoined ? StoredRecords.Read<Team>(Key) : null;

    /// <summary>
    /// The name of a team that the player is no longer in, although the player hasn't left it. For example, somebody has removed the
    /// player. Empty if there is no such team, and as soon as the player is in another team.
    /// </summary>
    public static string LostTeamName => Stored.GetString(LostKey);

    /// <summary>The ids of the teams that the player has asked to join and that haven't answered yet.</summary>
    public static IReadOnlyList<string> RequestedTeamIds => StoredRecords.Read<List<string>>(AskedKey) ?? [];

    /// <summary>The ids of the teams that have refused the player's last request to join.</summary>
    public static IReadOnlyList<string> RefusedByTeamIds => StoredRecords.Read<List<string>>(RefusedKey) ?? [];

    /// <summary>The players who want to join the team. This is empty unless the player may accept them.</summary>
    public static IReadOnlyList<TeamMember> JoinRequests { get => Instance.joinRequests; private set => Instance.joinRequests = value; }

    IReadOnlyList<TeamMember> joinRequests = [];

    /// <summary>
    /// The state of the team and of the requests to join when <see cref="TeamChanged"/> was last raised, as text. By comparing it, the game
    /// finds out whether something has changed since.
    /// </summary>
    string lastState = "";

    /// <summary>The id of the team that the player is just leaving. Such a team must not count as <see cref="LostTeamName"/>.</summary>
    string? leavingTeamId;

    static Preferences Stored => World.Current.Preferences;

    static string GoalId => Mine?.Stat.Current.FirstOrDefault()?.id ?? LevelsWonStat;

    /// <summary>Asks the server for the state of the player's team, and reports the levels that were won for it.</summary>
    public static void RefreshAndReport()
    {
        if (!FriendServerClient.IsJoined)
            return;
        World.Current.FireAndForget(Refresh());
        if (Mine != null)
            World.Current.FireAndForget(Instance.wins.Report());
    }

    /// <summary>Counts a level that the player has won for the team.</summary>
    public static void OnLevelWon()
    {
        if (Mine != null)
            Instance.wins.Add();
    }

    /// <summary>Asks the server for the current state of the player's team. Without an answer, the known state is kept.</summary>
    public static async Task Refresh()
    {
        var before = Mine?.Id;
        var answer = await FriendServerClient.Ask<PlayerWithTeam>("/player");
        // If the player has joined or left a team meanwhile, the answer is out of date.
        if (answer is not { IsSuccess: true, Data: { } player } || Mine?.Id != before)
            return;
        SetMine(player.team is { Id.Length: > 0, Me: not null } team ? team : null);
        if (Mine == null && RequestedTeamIds.Count > 0)
            await RefreshOwnRequests();
        await RefreshJoinRequests();
    }

    public static Task<Answer<List<Team>>> FetchSuggestions() =>
        FriendServerClient.Ask<List<Team>>("/team/suggest", new SuggestTeamsRequest(LevelManager.CurrentLevel));

    public static Task<Answer<List<Team>>> Search(string term) =>
        term == "" ? FetchSuggestions() : FriendServerClient.Ask<List<Team>>("/team/search", new SearchTeamsRequest(term));

    public static async Task<Answer<Team>> Create(TeamSettings settings)
    {
        var answer = await Change("/team/create", new TeamSettingsRequest(settings));
        // If no answer came, the server may have created the team all the same.
        if (answer.Status == 0)
            await Refresh();
        return answer;
    }

    public static async Task<Answer<Team>> Join(Team team)
    {
        var answer = await Change("/team/join", new TeamIdRequest(team.Id));
        if (answer.IsSuccess && Mine == null)
        {
            StoredRecords.Write(AskedKey, RequestedTeamIds.Append(team.Id).Distinct().ToList());
            StoredRecords.Write(RefusedKey, RefusedByTeamIds.Except([team.Id]).ToList());
            RaiseChanged();
        }
        return answer;
    }

    public static async Task<Answer<Team>> Leave()
    {
        var left = Mine?.Id;
        Instance.leavingTeamId = left;
        var answer = await FriendServerClient.Ask<Team>("/team/leave");
        // If no answer came, the player may have left the team all the same.
        if (!answer.IsSuccess)
            await Refresh();
        // By the time of the answer, the player may be in another team.
        else if (Mine == null || Mine.Id == left)
            Forget();
        return answer;
    }

    public static Task<Answer<Team>> Update(TeamSettings settings) => Change("/team/update", new TeamSettingsRequest(settings));

    public static Task<Answer<Team>> Promote(TeamMember who) => Change("/team/promote_member", new PromoteRequest(who));

    public static Task<Answer<Team>> Demote(TeamMember who) => Change("/team/demote_member", new TeamTargetRequest(who.Id));

    public static Task<Answer<Team>> Kick(TeamMember who) => Change("/team/kick_member", new TeamTargetRequest(who.Id));

    public static Task<Answer<Team>> Accept(TeamMember who) => AnswerJoinRequest("/team/accept", who);

    public static Task<Answer<Team>> Reject(TeamMember who) => AnswerJoinRequest("/team/reject", who);

    /// <summary>
    /// Forgets the player's team if the player is no longer in it, but hasn't left it. Its name is kept as <see cref="LostTeamName"/>.
    /// </summary>
    internal static void LoseTeam() => SetMine(null);

    /// <summary>Forgets the team that the player has left.</summary>
    internal static void Forget()
    {
        Clear();
        RaiseChanged();
    }

    /// <summary>
    /// Finds out which teams haven't answered the player's requests to join yet, and which have refused them. If the player asks another
    /// team before the answer comes, that team doesn't count as refusing.
    /// </summary>
    static async Task RefreshOwnRequests()
    {
        var before = RequestedTeamIds;
        if ((await FriendServerClient.Ask<List<TeamMember>>("/team/player_join_requests")).Data is not { } waiting)
            return;
        var open = waiting.Select(one => one.TeamId).ToList();
        var refused = before.Except(open).ToList();
        StoredRecords.Write(AskedKey, RequestedTeamIds.Except(refused).Union(open).ToList());
        StoredRecords.Write(RefusedKey, RefusedByTeamIds.Union(refused).ToList());
    }

    /// <summary>Fetches the requests to join the team, if the player may accept them.</summary>
    static async Task RefreshJoinRequests()
    {
        if (Mine?.Me is not { Leads: true })
            JoinRequests = [];
        else
        {
            var answer = await FriendServerClient.Ask<List<TeamMember>>("/team/join_requests");
            if (answer.IsSuccess)
                JoinRequests = [.. (answer.Data ?? []).DistinctBy(one => one.Id)];
        }
        RaiseChanged();
    }

    static async Task<Answer<Team>> AnswerJoinRequest(string operation, TeamMember who)
    {
        var answer = await Change(operation, new TeamTargetRequest(who.Id));
        await RefreshJoinRequests();
        return answer;
    }

    /// <summary>
    /// Sends a request that changes a team. If the answer contains a team of which the player is a member, the game stores it as the
    /// player's team.
    /// </summary>
    static async Task<Answer<Team>> Change(string operation, FriendRequest question)
    {
        var answer = await FriendServerClient.Ask<Team>(operation, question);
        if (answer.Data is { Me: not null } team)
            SetMine(team);
        // The game offers only what the server should accept. If the server refuses it, the game's copy of the team is probably out of
        // date.
        else if (answer is { IsSuccess: true, Data: null } or { IsRefused: true })
            await Refresh();
        return answer;
    }

    static void SetMine(Team? team)
    {
        var before = Mine;
        if (team?.Id != before?.Id)
            Clear();
        if (team != null)
            StoredRecords.Write(Key, team);
        else if (before != null && before.Id != Instance.leavingTeamId)
            Stored.SetString(LostKey, before.Name);
        Instance.leavingTeamId = null;
        RaiseChanged();
    }

    /// <summary>
    /// Forgets the player's team and the player's requests to join other teams. Unreported wins are forgotten as well, because they would
    /// count only for this team.
    /// </summary>
    static void Clear()
    {
        Instance.wins.Forget();
        JoinRequests = [];
        foreach (var key in (string[])[Key, AskedKey, RefusedKey, LostKey])
            Stored.Delete(key);
    }

    /// <summary>
    /// Raises <see cref="TeamChanged"/>, but only if something has changed. Pages ask the server every few seconds, and would otherwise be
    /// rebuilt each time.
    /// </summary>
    static void RaiseChanged()
    {
        var all = Stored.GetString(Key) + Stored.GetString(AskedKey) + ObjectJson.Write(JoinRequests);
        if (all == Instance.lastState)
            return;
        Instance.lastState = all;
        EventBus.Instance.Fire(new TeamChanged());
    }

    sealed record PlayerWithTeam(Team? team);
}
