/*
 * Builds two debug pages from functions that run when a tester uses a control or when the page
 * needs a text. Each fill method holds the latest answer in a local variable, which one text on
 * its page shows. The request buttons pass through a local function to the shared one at the end,
 * which awaits the request and puts its answer into that variable. The other controls change
 * points, the calendar or the profile directly, and leave the answer as it is.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Social;

/// <summary>
/// Fills the debug pages for contests and for the profile. Testers can also send requests there that the game itself doesn't use.
/// </summary>
static class SocialTools
{
    /// <summary>
    /// Holds functions instead of contests, so that each use looks up the contest that is current
    /// then.
    /// </summary>
    static readonly (string Name, Func<Contest> Of)[] all =
        [("Week", () => Contests.Week), ("Cup", () => Contests.Cup), ("Cruise", () => Contests.Cruise)];

    public static void FillContests(DebugPage page)
    {
        foreach (var (name, of) in all)
            page.AddText(() => $"{name}: {Describe(of())}");
        foreach (var (name, of) in all)
            page.AddNumber($"{name}: points", "+", count => of().Add(count));
        // Contests take only a difference, so the present score is subtracted: with 120 points,
        // entering 50 adds -70. Negative input counts as 0, and so does a missing own row.
        foreach (var (name, of) in all)
            page.AddNumber($"{name}: score", "exactly", score => of().Add(Math.Max(0, score) - (of().Rows.OwnRow?.score ?? 0)));
        foreach (var (name, of) in all)
            page.AddButton($"End: {name}", () =>
            {
                // Moves the calendar one second past the end of this contest. The offset adds to
                // earlier ones and belongs to the shared clock, so it isn't limited to this
                // contest.
                World.Current.Clock.CalendarOffset += of().TimeLeft + TimeSpan.FromSeconds(1);
                page.ShowInMenu();
            });
        var said = "";
        page.AddText(() => said);
        Ask("Play a match in the week", async () =>
        {
            // The index serves as the score: the first row gets 0, the second 1.
            var answer = await Contests.Week.AddMatch([.. Contests.Week.Rows.Take(2).Select((row, i) => new ScoreUpdate(row.socialId, i))]);
            return answer.IsSuccess ? $"{(await Contests.Week.ListMatches()).Count} matches" : answer.Message;
        });
        Ask("Who leads the week?", async () =>
        {
            var first = Contests.Week.Rows.FirstOrDefault();
            var player = first == null ? null : (await SocialPlayer.Find(first.socialId)).Data;
            return player == null ? "Nobody says it" : $"{player.playerName}, {player.country}";
        });

        // Hides the static method of the same name, which therefore needs its class name here.
        void Ask(string name, Func<Task<string>> ask) => SocialTools.Ask(page, name, ask, answer => said = answer);
    }

    public static void FillProfile(DebugPage page)
    {
        page.AddNumber("Badge points", "+", BadgePoints.Add);
        page.AddNumber("Frame", "0 to 10", UserProfileManager.SaveNewFrame);
        page.AddButton("All frames and badges", () =>
        {
            UserProfileManager.SaveNewFrame(FramedPortrait.LaurelFrame);
            // Badges that the player already has are skipped by the called method, so pressing
            // again adds nothing.
            for (var badge = 0; badge < Badges.Count; badge++)
                UserProfileManager.SaveNewBadge(badge);
        });
        var said = "";
        page.AddText(() => said);
        Ask("Letters", async () => $"{(await Inbox.GetInbox()).Count}: {(await Inbox.GetInbox()).FirstOrDefault()?.metadata}");
        Ask("Read the first letter", async () =>
        {
            var letter = (await Inbox.GetInbox()).FirstOrDefault();
            var isRead = letter != null && await Inbox.MarkAsRead(letter.id);
            return isRead ? "Read" : "There is none";
        });
        Ask("Honours", async () => string.Join(", ", (await HonorWall.GetHonors()).Data?.Select(honour => honour.name) ?? []));
        Ask("Get the first honour", async () => (await HonorWall.GrantHonor(1)) is { IsSuccess: false } no ? no.Message : "It's yours");

        void Ask(string name, Func<Task<string>> ask) => SocialTools.Ask(page, name, ask, answer => said = answer);
    }

    /// <summary>
    /// A current run takes precedence over a pending result. The backslashes keep letters and signs
    /// literal: 2 days, 3 hours and 4 minutes give "2d 03:04".
    /// </summary>
    static string Describe(Contest contest) => contest.Run is { } run
        ? $"run {run.schedule_id}, place {contest.Place}, {contest.TimeLeft:d\\d\\ hh\\:mm} left"
        : contest.PendingResult is { } result ? $"ended, place {result.place}" : "not joined";

    /// <summary>Adds a button that sends a request to the services and shows their answer.</summary>
    static void Ask(DebugPage page, string name, Func<Task<string>> ask, Action<string> say)
    {
        page.AddButton(name, () => World.Current.FireAndForget(Hear()), Tone.Orange);

        // The earlier answer stays visible until the new one arrives, and also if the request
        // throws.
        async Task Hear() => say(await ask());
    }
}
