using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>Raised when answers from the services may have changed the leaderboard, the run or the result of a contest.</summary>
public readonly record struct ContestChanged(Contest Contest) : IEvent;

/// <summary>
/// All contests, such as the weekly contest: which runs there are, and which of them the player has joined. Asks the services about them
/// whenever the menu opens, and regularly in between. Their last answers are stored, so that contests go on without a connection.
/// </summary>
public sealed class Contests : LazySingleton<Contests>
{
    const string RunsKey = "TournamentResponseStoreKey", JoinedKey = "MyTournamentsResponseKey";
    const string EndedKey = "MyTournamentResultsResponseKey";

    readonly Contest week = WeeklyContest.Make(), cup = DriversCup.MakeContest(), cruise = Events.Cruise.MakeContest();
    TimeSpan clockOffset;
    Task? asking;
    bool hasFetchedRuns, wantsBoards;

    public static Contest Week => Instance.week;
    public static Contest Cup => Instance.cup;
    public static Contest Cruise => Instance.cruise;

    /// <summary>
    /// The current time by the services' clock. Before their first answer in this run of the game, it's the computer's time.
    /// </summary>
    public static DateTime Now => World.Current.Clock.UtcNow + Instance.clockOffset;

    /// <summary>The current or next runs of all contests, as the services last sent them. Empty while contests are switched off.</summary>
    internal IReadOnlyList<ContestRun> Runs => IsOn ? StoredRecords.Read<TournamentsResponse>(RunsKey)?.tournaments ?? [] : [];

    /// <summary>The player's runs that are over, except those for which the services have confirmed a claim.</summary>
    internal IReadOnlyList<ContestRun> EndedRuns => StoredRecords.Read<MyTournamentResultsResponse>(EndedKey)?.tournaments ?? [];

    IReadOnlyList<JoinedRun> JoinedRuns => StoredRecords.Read<MyTournamentsResponse>(JoinedKey)?.tournaments ?? [];

    /// <summary>Whether contests are switched on. If not, the services aren't asked about them, and the player wins no points.</summary>
    static bool IsOn => WeeklyContest.Settings.isActive;

    static RemoteConfig Remote => RemoteConfig.GetInstance();
    Contest[] All => [week, cup, cruise];

    /// <summary>Shows prizes that the player hasn't seen yet, and brings all contests up to date.</summary>
    public static void OnMenuBuilt()
    {
        foreach (var contest in Instance.All)
            contest.ShowGrantedPrize();
        World.Current.FireAndForget(Update());
    }

    /// <summary>Brings all contests up to date, including their leaderboards.</summary>
    public static Task Update()
    {
        Instance.wantsBoards = true;
        return Instance.Ask();
    }

    protected override void OnCreate()
    {
        // Another thread converts these records to JSON and back once, in advance. Otherwise the JSON library would prepare itself for them
        // in the frame of the first win, and delay that frame.
        Task.Run(() =>
        {
            ObjectJson.Read<TournamentBoardResponse>(ObjectJson.Write(new TournamentBoardResponse([new()])));
            ObjectJson.Read<List<OfflineScore>>(ObjectJson.Write((List<OfflineScore>)[new(1, 1)]));
            JsonSerializer.CreateDefault().ContractResolver.ResolveContract(typeof(TournamentAddScoresRequest));
        });
        StartRoutine(AskNowAndThen());
    }

    internal bool HasJoined(ContestRun run) => JoinedRuns.Contains(new(run.id, run.schedule_id));

    internal void Join(ContestRun run) =>
        StoredRecords.Write(JoinedKey, new MyTournamentsResponse([.. JoinedRuns, new(run.id, run.schedule_id)]));

    internal void Forget(ContestRun run) =>
        StoredRecords.Write(EndedKey, new MyTournamentResultsResponse([.. EndedRuns.Where(it => it.Name != run.Name)]));

    /// <summary>
    /// Makes the next update fetch the list of the player's runs again, because a request to join a run has failed. The services may have
    /// accepted that request although their answer was lost.
    /// </summary>
    internal void Invalidate() => hasFetchedRuns = false;

    Task Ask()
    {
        if (asking is not { IsCompleted: false })
            asking = IsOn ? AskAll() : Task.CompletedTask;
        return asking;
    }

    async Task AskAll()
    {
        var answer = await SocialClient.Ask<TournamentsResponse>("/tournament/all", new(), "tournament_base_timeout", 30);
        if (answer.Data is { tournaments: { } runs } all)
        {
            clockOffset = DateTime.UnixEpoch.AddSeconds(all.server_time) - World.Clock.UtcNow;
            if (Math.Abs(clockOffset.TotalSeconds) < 2)
                clockOffset = default;
            if (!hasFetchedRuns || !runs.SequenceEqual(Runs))
                await AskForMine(all);
        }
        var withBoards = wantsBoards;
        wantsBoards = false;
        foreach (var contest in All)
            await contest.Update(withBoards);
    }

    async Task AskForMine(TournamentsResponse all)
    {
        var mine = SocialClient.Ask<MyTournamentsResponse>("/tournament/mine", new(), "tournament_base_timeout", 30);
        var ended = SocialClient.Ask<MyTournamentResultsResponse>("/tournament/result", new(), "tournament_base_timeout", 30);
        if ((await mine).Data is not { } joined || (await ended).Data is not { } results)
            return;
        if (ThisRun.TryMarkFirstTime("Contests"))
            EventManager.instance?.SocialReady("Tournament");
        hasFetchedRuns = true;
        // If the services have lost their data, they don't know in which runs the player took part. Runs that are over are therefore also
        // taken from the stored list.
        var storedAndOver = Runs.Where(run => HasJoined(run) && run.End <= Now);
        var over = (results.tournaments ?? []).UnionBy(storedAndOver, run => run.Name);
        StoredRecords.Write(EndedKey, new MyTournamentResultsResponse([.. over]));
        StoredRecords.Write(RunsKey, all);
        StoredRecords.Write(JoinedKey, joined);
    }

    /// <summary>Asks the services regularly, and more often when a run is about to end.</summary>
    IEnumerator<Wait> AskNowAndThen()
    {
        while (true)
        {
            var usual = Math.Max(1, Remote.GetFloat("tournament_update_interval", 30));
            var isAnyEnding = Runs.Any(run => IsEnding(run, usual));
            var pause = isAnyEnding ? Math.Max(1, Remote.GetFloat("tournament_ending_soon_update_interval", 5)) : usual;
            yield return Wait.RealSeconds(pause);
            World.FireAndForget(Ask());
        }
    }

    static bool IsEnding(ContestRun run, float withinSeconds)
    {
        var secondsLeft = (run.End - Now).TotalSeconds;
        return secondsLeft >= 0 && secondsLeft <= withinSeconds;
    }
}
