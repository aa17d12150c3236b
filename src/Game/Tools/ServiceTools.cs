using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using Newtonsoft.Json;

namespace CoachHop.Game.Tools;

/// <summary>
/// The debug page for the publisher's services. Testers can make the services fail there, or make them demand something of the player at
/// the next start, such as accepting the terms. That start deletes all these choices, so that testers can't lock themselves out for good.
/// </summary>
static class ServiceTools
{
    const string AnswerKey = "debug_answer";
    const double OutageSeconds = 10;

    static readonly (string Name, string What)[] things =
    [
        ("Network", Trouble.Network), ("Opening", "/v3/open"), ("Copy of progress", "/v3/storage/download"), ("Reports", "/v3/event"),
        ("Profile", "/proxy/api/v1/player"), ("New name or portrait", "/proxy/api/v1/player/save"),
        ("Boards", "/proxy/api/v1/leaderboard/get_board_ext"), ("Level on the board", "/proxy/api/v1/leaderboard/4/score"),
        ("Contests", "/proxy/api/v1/tournament/all"), ("Joining a contest", "/proxy/api/v1/tournament/join"),
        ("Points in a contest", "/proxy/api/v1/tournament/scores"), ("Prize of a contest", "/proxy/api/v1/tournament/result/claim"),
        ("Teams", "/proxy/api/v1/team/suggest"), ("Joining a team", "/proxy/api/v1/team/join"), ("Chat", "/chat_server/api/v1/ws/hs"),
        ("Invitation to a server", "/proxy/api/v1/invitation")
    ];

    static readonly (string Name, Action<OpenResponse, HadrixCore> Change)[] answers =
    [
        ("usual", (_, _) => { }),
        ("terms", (answer, _) => answer.compliance.tos = Terms(1)),
        ("long terms", (answer, _) => answer.compliance.tos = Terms(80)),
        ("video notice", (answer, _) =>
            answer.compliance.vppa = new() { required = true, content = "Some videos tell their makers what was watched here." }),
        ("both ad questions", (answer, _) =>
        {
            answer.compliance.ccpa = new() { required = true, title = "Your ads", content = "May ads follow what you like?" };
            answer.compliance.gdpr_ad_consent =
                new() { required = true, title = "Ads in Europe", content = "And in the European Union, too?" };
        }),
        ("ask for consent", (answer, _) => answer.remote_config_json = Consents),
        ("deny consent", (answer, core) =>
        {
            answer.remote_config_json = Consents;
            core.consentStatus = "denied";
        }),
        ("update needed", (answer, _) => answer.internal_config.min_app_version = "999"),
        ("account locked", (answer, _) =>
            answer.compliance.blocked = new()
            {
                is_blocked = true, content = "This account was locked.", warning_text = "A new one begins at level 1."
            }),
        ("wait for network", (answer, core) =>
        {
            answer.internal_config.reachability_check_enabled = true;
            Arrange(core, Trouble.Network, CallOutcome.Offline).EndAfter(OutageSeconds);
        })
    ];

    static string Consents => """{"data":{"keys":["cmp_collects","cmp_delay_hour"],"values":["true","-1"]}}""";

    static Preferences Stored => World.Current.Preferences;

    public static void Fill(DebugPage page)
    {
        page.AddText(() => HadrixCore.Instance is { } core
            ? $"Reports: {core.PendingRequests.Count} wait, {core.DeliveredCount} arrived" : "Not connected");
        page.AddText(() => $"Last milestone: {LastMilestone}");
        page.AddChoice("Next answer", AnswerKey, [.. answers.Select(answer => answer.Name)]);
        foreach (var (name, what) in things)
            page.AddChoice(name, Key(what), Enum.GetNames<CallOutcome>(), () =>
                World.Current.Web.Trouble.SetAlways(what, (CallOutcome)Stored.GetInt(Key(what))));
        page.AddButton("Ask for messages", () => PushMessages.AskPushPermission());
        page.AddButton("Come by a message", () => PushMessages.SendPushNotificationOpenEvent("1;2;3;4"));
        page.AddButton("Start again", () => World.Current.Scenes.Restart("Launch"), Tone.Green);
    }

    /// <summary>Applies the tester's choices to the start that begins now, and deletes them.</summary>
    public static void BeginStart(HadrixCore core)
    {
        foreach (var (_, what) in things)
        {
            var outcome = TakeChoice(Key(what));
            if (outcome > 0)
                Arrange(core, what, (CallOutcome)outcome);
        }
        // The first answer is the usual one, which the services give anyway.
        var choice = TakeChoice(AnswerKey);
        if (choice <= 0 || choice >= answers.Length)
            return;
        var answer = new OpenResponse { user_id = LaunchFiles.UserId };
        answers[choice].Change(answer, core);
        World.Current.Web.Trouble.SetNext("/v3/open", new Reply(200, JsonConvert.SerializeObject(answer)));
        core.StartRoutine(RestoreAnswer(core, core.openResponse, LaunchFiles.OpenResponse ?? new()));
    }

    /// <summary>
    /// Restores the stored answer of the services after a simulated answer has replaced it. Otherwise a simulated problem, such as a locked
    /// account, could also lock the tester out at later starts.
    /// </summary>
    static IEnumerator<Wait> RestoreAnswer(HadrixCore core, OpenResponse before, OpenResponse usual)
    {
        yield return Wait.Until(() => core.openResponse != before);
        LaunchFiles.OpenResponse = usual;
    }

    static SimulatedProblem Arrange(HadrixCore core, string what, CallOutcome outcome)
    {
        World.Current.Web.Trouble.SetAlways(what, outcome);
        return core.Owner.Add<SimulatedProblem>(it => it.What = what);
    }

    /// <summary>Returns a tester's choice and deletes it.</summary>
    static int TakeChoice(string key)
    {
        var choice = Stored.GetInt(key);
        if (choice != 0)
            Stored.Delete(key);
        return choice;
    }

    static string Key(string what) => "debug_service_" + what;

    static string LastMilestone =>
        Attribution.Current.RecentMilestones.LastOrDefault() is { Token: { } token } ? NameOf(token) : "none";

    static string NameOf(string token) =>
        typeof(AttributionTokens).GetFields().FirstOrDefault(field => (string?)field.GetValue(null) == token)?.Name ?? token;

    static ComplianceTosResponse Terms(int rules) => new()
    {
        required = true, consent_text_action_button = "Agree to Terms",
        content = "To play \"Coach Hop\" you must agree to the {{terms}} and {{privacy}}." + string.Concat(Enumerable.Range(1, rules - 1)
            .Select(number => $"\n\n{number}. Who has found a seat may keep it until the last stop.")),
        terms_of_service_url = "https://coach-hop.example/terms", privacy_policy_url = "https://coach-hop.example/privacy"
    };

    /// <summary>Ends a simulated problem of the services, at the latest when the game starts again.</summary>
    sealed class SimulatedProblem : Component
    {
        public string What { get; set; } = "";

        /// <summary>Seconds after which the problem ends, or 0 if it lasts until the game starts again.</summary>
        double length;

        public void EndAfter(double seconds) => length = seconds;

        protected override void OnStart()
        {
            if (length > 0)
                After(length, OnDestroy);
        }

        protected override void OnDestroy() => World.Web.Trouble.SetAlways(What, CallOutcome.Usual);
    }
}
