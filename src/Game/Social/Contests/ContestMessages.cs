namespace CoachHop.Game.Social;

/// <summary>The current or next run of each contest, and the services' time in seconds since 1970.</summary>
sealed record TournamentsResponse(long server_time, List<ContestRun>? tournaments);

/// <summary>The current runs that the player has joined.</summary>
sealed record MyTournamentsResponse(List<JoinedRun>? tournaments);

sealed record JoinedRun(int tournament_id, int schedule_id);

/// <summary>The finished runs whose result the player hasn't claimed yet.</summary>
sealed record MyTournamentResultsResponse(List<ContestRun>? tournaments);

sealed record TournamentBoardResponse(List<BoardPlayer>? board_players);

class TournamentRequest(ContestRun run) : SocialRequest
{
    public int tournament_id = run.id, schedule_id = run.schedule_id;
}

sealed class TournamentJoinRequest(ContestRun run) : TournamentRequest(run)
{
    public int segment_id => 0;
}

sealed class TournamentAddScoresRequest(ContestRun run, IEnumerable<OfflineScore> scores) : TournamentRequest(run)
{
    public PlayerScore[] player_scores = [.. scores.Select(one => new PlayerScore(one.Score, one.Timestamp, online: true))];
}

/// <param name="date">
/// When the points were won, in seconds since 1970. The services identify points by this time, so that a repeated report counts once.
/// </param>
sealed record PlayerScore(int score, long date, bool online);

/// <summary>Points that the services haven't confirmed yet.</summary>
sealed record OfflineScore(int Score, long Timestamp);
