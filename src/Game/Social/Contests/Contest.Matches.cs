/*
 * Reports and lists the matches of the player's current run. Both methods read `Run` once, and
 * without a run they answer at once instead of asking the services.
 */
namespace CoachHop.Game.Social;

// Matches between players of a contest.
partial class Contest
{
    /// <summary>Reports how a match has ended.</summary>
    public async Task<Answer<object>> AddMatch(params IReadOnlyList<ScoreUpdate> scores) => Run is { } run
        ? await SocialClient.Ask<object>("/tournament/add_match", new AddMatchRequest(run, scores), BaseTimeoutSetting, 30)
        : new(400, Message: "Cannot add match to this tournament.");

    /// <summary>
    /// The list is also empty if the request brings no data, so an empty list doesn't prove that
    /// there were no matches.
    /// </summary>
    public async Task<IReadOnlyList<TournamentMatchItem>> ListMatches() => Run is { } run
        ? (await SocialClient.Ask<List<TournamentMatchItem>>(
            "/tournament/list_matches", new TournamentRequest(run), BaseTimeoutSetting, 30)).Data ?? []
        : [];

    sealed class AddMatchRequest(ContestRun run, IReadOnlyList<ScoreUpdate> scores) : TournamentRequest(run)
    {
        /// <summary>
        /// This is the caller's list, not a copy.
        /// </summary>
        public IReadOnlyList<ScoreUpdate> score_updates = scores;
    }
}

/// <summary>The points that a player got in a match.</summary>
public sealed record ScoreUpdate(string social_id, int score);

/// <summary>
/// `score_updates` can be null, so check it before going through the players.
/// </summary>
public sealed record TournamentMatchItem(int tournament_id, int schedule_id, string? created_at, List<MatchPlayer>? score_updates);

public sealed record MatchPlayer(int score, string? social_id, BoardPlayer? player_info);
