using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>The player's team, its members, or those who want to join it have changed.</summary>
public readonly record struct TeamChanged : IEvent;

/// <summary>
/// The teams on the friends' server. What the player may do there is for the server to say: each operation ends in a yes, or in words that
/// tell why not.
/// </summary>
/// <example>
/// <code>
/// if (Teams.Mine is { } team)
///     Show(team.Members);
/// else if (await Teams.Suggested() is { Data: { } all })
///     Offer(all);
/// var answer = await Teams.Join(all[0]);    // of a closed team, the player is a member only once he was let in
/// this.Listen&lt;TeamChanged&gt;(Refresh);
/// </code>
/// </example>
public sealed class Teams : LazySingleton<Teams>
{
    const string Key = "Team_Mine", AskedKey = "Team_Asked", RefusedKey = "Team_Refused", LostKey = "Team_Lost", LevelsWon = "levels";

    readonly UnreportedWins wins = new("Team_Wins", (count, time) =>
        FriendServer.Ask<object>("/team/stat/increment", new IncrementStatRequest(count, GoalId) { request_id = time }));

    /// <summary>The player's team, as it was known last.</summary>
    public static Team? Mine => FriendServer.IsJoined ? KeptText.Read<Team>(Key) : null;

    /// <summary>
    /// The name of the team in which the player is no longer, unless he has left it himself. Empty as soon as he is in another.
    /// </summary>
    public static string Lost => Stored.GetString(LostKey);

    /// <summary>Teams that the player has asked to join, by their ids. They haven't answered yet.</summary>
    public static IReadOnlyList<string> Asked => KeptText.Read<List<string>>(AskedKey) ?? [];

    /// <summary>Teams that didn't want the player when he asked last.</summary>
    public static IReadOnlyList<string> Refused => KeptText.Read<List<string>>(RefusedKey) ?? [];

    /// <summary>Those who want to join the player's team. Only who may answer them knows.</summary>
    public static IReadOnlyList<TeamMember> Waiting { get => Instance.waiting; private set => Instance.waiting = value; }

    IReadOnlyList<TeamMember> waiting = [];

    /// <summary>All that was known when it was told last.</summary>
    string told = "";

    /// <summary>The team that the player has asked to leave, until it is known that he is still there.</summary>
    string? leaving;

    static Preferences Stored => World.Current.Preferences;

    static string GoalId => Mine?.Stat.Current.FirstOrDefault()?.id ?? LevelsWon;

    /// <summary>Hears whether the player was let in or put out, and tells of levels won.</summary>
    public static void InMenu()
    {
        if (!FriendServer.IsJoined)
            return;
        World.Current.Run(Refresh());
        if (Mine != null)
            World.Current.Run(Instance.wins.Tell());
    }

    /// <summary>A level was won, which counts for the team.</summary>
    public static void Won()
    {
        if (Mine != null)
            Instance.wins.Won();
    }

    /// <summary>Asks how the player's team stands. Without an answer the known one holds.</summary>
    public static async Task Refresh()
    {
        var before = Mine?.Id;
        // Whoever has joined or left meanwhile knows better.
        if (await FriendServer.Ask<PlayerWithTeam>("/player") is not { IsYes: true, Data: { } player } || Mine?.Id != before)
            return;
        Take(player.team is { Id.Length: > 0, Me: not null } team ? team : null);
        if (Mine == null && Asked.Count > 0)
            await RefreshAsked();
        await RefreshWaiting();
    }

    public static Task<Answer<List<Team>>> Suggested() =>
        FriendServer.Ask<List<Team>>("/team/suggest", new SuggestTeamsRequest(LevelManager.CurrentLevel));

    public static Task<Answer<List<Team>>> Search(string term) =>
        term == "" ? Suggested() : FriendServer.Ask<List<Team>>("/team/search", new SearchTeamsRequest(term));

    public static async Task<Answer<Team>> Create(TeamPlan plan)
    {
        var answer = await Change("/team/create", new TeamPlanRequest(plan));
        // Where no answer has come, the team may be there all the same.
        if (answer.Status == 0)
            await Refresh();
        return answer;
    }

    public static async Task<Answer<Team>> Join(Team team)
    {
        var answer = await Change("/team/join", new TeamIdRequest(team.Id));
        if (answer.IsYes && Mine == null)
        {
            KeptText.Write(AskedKey, Asked.Append(team.Id).Distinct().ToList());
            KeptText.Write(RefusedKey, Refused.Except([team.Id]).ToList());
            Tell();
        }
        return answer;
    }

    public static async Task<Answer<Team>> Leave()
    {
        var left = Instance.leaving = Mine?.Id;
        var answer = await FriendServer.Ask<Team>("/team/leave");
        // Where no answer has come, he may be out all the same.
        if (!answer.IsYes)
            await Refresh();
        // By the time of the answer he may be in another one.
        else if ((Mine?.Id ?? left) == left)
            Forget();
        return answer;
    }

    public static Task<Answer<Team>> Update(TeamPlan plan) => Change("/team/update", new TeamPlanRequest(plan));

    public static Task<Answer<Team>> Promote(TeamMember who) => Change("/team/promote_member", new PromoteRequest(who));

    public static Task<Answer<Team>> Demote(TeamMember who) => Change("/team/demote_member", new TeamTargetRequest(who.Id));

    public static Task<Answer<Team>> Kick(TeamMember who) => Change("/team/kick_member", new TeamTargetRequest(who.Id));

    public static Task<Answer<Team>> Accept(TeamMember who) => Reply("/team/accept", who);

    public static Task<Answer<Team>> Reject(TeamMember who) => Reply("/team/reject", who);

    /// <summary>The player is no longer in his team, though he hasn't left it.</summary>
    internal static void PutOut() => Take(null);

    /// <summary>The player has left by his own wish.</summary>
    internal static void Forget()
    {
        Clear();
        Tell();
    }

    /// <summary>Asks which teams have yet to answer the player. Those that he asks meanwhile can't have refused him.</summary>
    static async Task RefreshAsked()
    {
        var before = Asked;
        if ((await FriendServer.Ask<List<TeamMember>>("/team/player_join_requests")).Data is not { } waiting)
            return;
        var open = waiting.Select(one => one.TeamId).ToList();
        var refused = before.Except(open).ToList();
        KeptText.Write(AskedKey, Asked.Except(refused).Union(open).ToList());
        KeptText.Write(RefusedKey, Refused.Union(refused).ToList());
    }

    /// <summary>Asks who wants to join.</summary>
    static async Task RefreshWaiting()
    {
        if (Mine?.Me is not { Leads: true })
            Waiting = [];
        else if (await FriendServer.Ask<List<TeamMember>>("/team/join_requests") is { IsYes: true } answer)
            Waiting = [.. (answer.Data ?? []).DistinctBy(one => one.Id)];
        Tell();
    }

    static async Task<Answer<Team>> Reply(string operation, TeamMember who)
    {
        var answer = await Change(operation, new TeamTargetRequest(who.Id));
        await RefreshWaiting();
        return answer;
    }

    /// <summary>Does something that ends with the player's own team, unless he isn't in it yet.</summary>
    static async Task<Answer<Team>> Change(string operation, SocialRequest question)
    {
        var answer = await FriendServer.Ask<Team>(operation, question);
        if (answer.Data is { Me: not null } team)
            Take(team);
        // Who is refused what the game has offered knows less than the server.
        else if (answer is { IsYes: true, Data: null } or { IsNo: true })
            await Refresh();
        return answer;
    }

    static void Take(Team? team)
    {
        var before = Mine;
        if (team?.Id != before?.Id)
            Clear();
        if (team != null)
            KeptText.Write(Key, team);
        else if (before != null && before.Id != Instance.leaving)
            Stored.SetString(LostKey, before.Name);
        Instance.leaving = null;
        Tell();
    }

    /// <summary>Wins belong to the team for which they were won, and so does all else.</summary>
    static void Clear()
    {
        Instance.wins.Forget();
        Waiting = [];
        foreach (var key in (string[])[Key, AskedKey, RefusedKey, LostKey])
            Stored.Delete(key);
    }

    /// <summary>Pages ask for news every few seconds, and make nothing anew where there are none.</summary>
    static void Tell()
    {
        var all = Stored.GetString(Key) + Stored.GetString(AskedKey) + ObjectJson.Write(Waiting);
        if (all == Instance.told)
            return;
        Instance.told = all;
        EventBus.Instance.Fire(new TeamChanged());
    }

    sealed record PlayerWithTeam(Team? team);
}
