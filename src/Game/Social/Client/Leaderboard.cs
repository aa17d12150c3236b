using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

/// <summary>
/// The leaderboard of all players. It ranks them by the level they have reached, or by the levels they have won this month.
/// </summary>
/// <example>
/// <code>
/// var answer = await Leaderboard.Ask();
/// if (answer.Data is { } board)
///     Show(board.global.records, board.local.records, CountryCodeConverter.ConvertCodeToCountry(board.country));
/// else
///     Say(answer.Message);
/// </code>
/// </example>
public sealed class Leaderboard : LazySingleton<Leaderboard>
{
    const string ReportedLevelKey = "Leaderboard_Told";

    readonly UnreportedWins wins = new("Leaderboard_Wins", (count, time) => SendScore(Settings.monthly_id, count, "incr", time));
    Task<Answer<LeaderboardContainer>>? asking;
    double askedAt;

    /// <summary>Whether the player's level is high enough for the leaderboard.</summary>
    public static bool IsUnlocked => LevelManager.CurrentLevel >= UnlockLevel;

    public static int UnlockLevel => Remote.GetInt("Leaderboard_Unlock_Level", 21);

    public static LeaderboardSettings Settings => Remote.GetRecord<LeaderboardSettings>("Leaderboard_Settings", it => it.IsValid);

    static RemoteConfig Remote => RemoteConfig.GetInstance();
    static Preferences Stored => World.Current.Preferences;

    /// <summary>
    /// Fetches the leaderboard from the services, and updates the player's own row in it. Calls within a short time normally share one
    /// request; after a failure, the next call sends a new one.
    /// </summary>
    public static async Task<Answer<LeaderboardContainer>> Ask()
    {
        var it = Instance;
        var now = World.Current.Clock.RealTime;
        if (it.asking is null or { IsCompleted: true, Result.Data: null or { IsOver: true } }
            || now - it.askedAt > Remote.GetInt("social_lb_caching_interval_seconds", 30))
        {
            it.asking = AskAnew();
            it.askedAt = now;
        }
        var answer = await it.asking;
        foreach (var part in answer.Data?.Parts ?? [])
            if (part.records.OwnRow is { } own)
            {
                UserProfileManager.Fill(own);
                part.records.SetScore(own, Settings.monthly_active ? own.score : LevelManager.CurrentLevel);
            }
        return answer;
    }

    /// <summary>Reports the player's level, and wins that the services haven't confirmed yet.</summary>
    public static void OnMenuBuilt()
    {
        if (IsUnlocked)
            World.Current.FireAndForget(SendLevel());
        World.Current.FireAndForget(Instance.wins.Report());
    }

    /// <summary>
    /// Counts a won level for the leaderboard of this month. If the leaderboard ranks players by the level they have reached, a win needn't
    /// be counted.
    /// </summary>
    public static void OnLevelWon()
    {
        if (!Settings.monthly_active)
            return;
        Instance.wins.Add();
        // The board that was fetched before this win is out of date.
        Instance.asking = null;
    }

    static async Task SendLevel()
    {
        var level = LevelManager.CurrentLevel;
        if (Stored.GetInt(ReportedLevelKey) == level)
            return;
        var answer = await SendScore(Settings.lb_id, level, "set", Utils.Timestamp());
        if (answer.IsSuccess)
            Stored.SetInt(ReportedLevelKey, level);
    }

    static Task<Answer<object>> SendScore(int board, int score, string operation, long time) =>
        SocialClient.Ask<object>($"/leaderboard/{board}/score", new ScoreRequest(board, score, operation) { request_id = time });

    static async Task<Answer<LeaderboardContainer>> AskAnew()
    {
        var board = Settings.monthly_active ? Settings.monthly_id : Settings.lb_id;
        var answer = await SocialClient.Ask<LeaderboardContainer>("/leaderboard/get_board_ext", new LeaderboardRequest(board));
        if (answer.IsSuccess && ThisRun.TryMarkFirstTime("Leaderboard"))
            EventManager.instance?.SocialReady("Leaderboard");
        return answer is { IsSuccess: true, Data: null } ? answer with { Message = SocialClient.NoAnswerMessage } : answer;
    }

    class LeaderboardRequest(int board) : SocialRequest
    {
        public int leaderboard_id = board;
    }

    sealed class ScoreRequest(int board, int score, string operation) : LeaderboardRequest(board)
    {
        public int score = score;
        public string operation = operation;
    }
}

/// <summary>The leaderboard as the services send it.</summary>
public sealed class LeaderboardContainer
{
    /// <summary>The code of the player's country, as the services know it.</summary>
    public string country = "";

    /// <summary>`global`: The rows of all players. `local`: Those from the player's country.</summary>
    public LeaderboardRecords global = new(), local = new();

    internal LeaderboardRecords[] Parts => [global, local];

    /// <summary>Time left until the next month begins, if the leaderboard counts the wins of a month.</summary>
    internal TimeSpan TimeLeft => DateTime.UnixEpoch.AddSeconds(global.next) - Contests.Now;

    /// <summary>Whether this is the board of a month that has ended.</summary>
    internal bool IsOver => global.next > 0 && TimeLeft <= TimeSpan.Zero;
}

public sealed class LeaderboardRecords
{
    /// <summary>When the scores start again from zero, in seconds since 1970; 0 for never.</summary>
    public long next;

    /// <summary>The rows of the board, the best first.</summary>
    public List<BoardPlayer> records = [];
}

public sealed class LeaderboardSettings
{
    /// <summary>Whether the leaderboard counts the levels won this month, and not the level reached.</summary>
    public bool monthly_active;

    /// <summary>Whether the hall of fame is shown.</summary>
    public bool hof_active = true;

    public int monthly_id = 5, lb_id = 4;

    internal bool IsValid => monthly_id > 0 && lb_id > 0;
}
