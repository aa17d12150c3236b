namespace CoachHop.Game.Social;

/// <summary>How all contests stand.</summary>
sealed record TournamentsResponse(long server_time, List<ContestRun>? tournaments);

/// <summary>The runs that the player has joined.</summary>
sealed record MyTournamentsResponse(List<JoinedRun>? tournaments);

sealed record JoinedRun(int tournament_id, int schedule_id);

/// <summary>The player's runs that are over and were not claimed yet.</summary>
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

/// <param name="date">Seconds since 1970 when it was won. The services count what they hear twice once.</param>
sealed record PlayerScore(int score, long date, bool online);

/// <summary>Points that nobody has counted yet.</summary>
sealed record OfflineScore(int Score, long Timestamp);
