using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>
/// The menu's tab for the player's team. It appears when the player has joined a friends' server. For players in a team, it opens with the
/// chat, because that is what most of them come for.
/// </summary>
public sealed class TeamTab : Component
{
    const int MaxNews = 99;

    /// <summary>Seconds between two requests for the state of the team: who is online, who is a member and who leads.</summary>
    const double RefreshSeconds = 8;

    SceneObject? view;

    /// <summary>The id of the team that the tab shows; null if the player has none.</summary>
    string? shownTeamId;

    public static void OnMenuBuilt()
    {
        if (!FriendServerClient.IsJoined)
            return;
        var sign = MenuTabs.Add(MenuTab.Teams, Icon.Shield, "Team", Fill)
            .WithCount(() => Math.Min(TeamChat.UnreadCount + Teams.JoinRequests.Count, MaxNews));
        ShowCrest();
        sign.Listen<TeamChanged>(ShowCrest);

        void ShowCrest() => sign.IconElement.Get<Image>()!.Picture =
            Teams.Mine is { } team ? Crests.Of(team.Badge, 120) : Icons.Of(Icon.Shield, 120);
    }

    internal static void OpenAfterJoining()
    {
        if (MenuTabs.instance is not { } tabs)
            return;
        if (!tabs.Has(MenuTab.Teams))
            OnMenuBuilt();
        tabs.GoTo(MenuTab.Teams);
        // Asks for a name if the player hasn't chosen one. Otherwise, friends would only see "Player".
        if (ProfileSign.instance != null && !UserProfileManager.HasChosenName)
            NamePage.Open();
    }

    /// <summary>Asks for confirmation before the player leaves the team or the server.</summary>
    internal static void ConfirmLeaving()
    {
        var page = Ui.Page("Leave?", banner: Tone.Red);
        page.IsQuestion = true;
        var consequence = Teams.Mine switch
        {
            null => "You'll need an invitation to come back.",
            { Size: 1 } => "You're the last one here, so the team and its chat will be deleted.",
            { Me.Role: TeamRole.Leader } => "Another member will lead the team. What you have given and won stays with it.",
            _ => "What you have given and won stays with the team."
        };
        Ui.Label(page.Body, consequence, maxWidth: 700);
        if (Teams.Mine == null)
            AddButton("Leave the server", LeaveServer);
        else
        {
            AddButton("Leave the team", LeaveTeam);
            AddButton("Leave team and server", LeaveServer);
            Ui.Label(page.Body, "You'll need an invitation to come back to the server.",
                style: TextStyles.Plain(40, TextStyles.Pale), maxWidth: 700);
        }
        page.Open();

        void AddButton(string text, Action leave) => Ui.Button(page.Body, text, Tone.Red, leave, 750).NeedsDeliberateTap = true;

        void LeaveTeam()
        {
            page.Close();
            RunRequest(Teams.Leave);
        }

        void LeaveServer()
        {
            page.Close();
            FriendServerClient.Leave();
            MenuTabs.instance?.Remove(MenuTab.Teams);
        }
    }

    public static void AskForLives() => RunRequest(TeamHelp.Ask);

    /// <summary>Sends a request to the server. If it fails, a page tells the player why.</summary>
    internal static void RunRequest(Func<Task<Answer<Team>>> ask) => RunRequest(async () =>
    {
        var answer = await ask();
        return answer.IsSuccess ? null : answer.Message;
    });

    /// <param name="ask">Sends the request, and returns why it failed, or null.</param>
    /// <inheritdoc cref="RunRequest(Func{Task{Answer{Team}}})"/>
    internal static void RunRequest(Func<Task<string?>> ask)
    {
        World.Current.FireAndForget(Tell());

        async Task Tell()
        {
            var team = Teams.Mine?.Id;
            var refusal = await ask();
            // If the player's team has changed meanwhile, the tab already shows that. An error message would only confuse the player.
            if (refusal != null && Teams.Mine?.Id == team)
                Links.ShowMessage("That didn't work", refusal);
        }
    }

    /// <summary>Replaces what the tab shows, for example the chat by the page of the team.</summary>
    internal void Show<T>() where T : Component, new()
    {
        view?.Destroy();
        view = Ui.Element(Owner, typeof(T).Name, 0, 0).At(0, 0);
        MenuPage.instance?.ShowsCounters = typeof(T) == typeof(TeamFinder);
        view.Add<T>();
    }

    static IEnumerator<Wait> Fill(SceneObject page)
    {
        var it = page.Parent!.Add<TeamTab>();
        yield return Wait.Frame;
        it.Begin();
        yield return Wait.RealSeconds(0.1);
    }

    void Begin()
    {
        StartRoutine(RefreshRegularly());
        Open();
        this.Listen<TeamChanged>(() =>
        {
            if (Teams.Mine?.Id != shownTeamId && MenuTabs.instance?.Current == MenuTab.Teams)
                Open();
        });
    }

    static IEnumerator<Wait> RefreshRegularly()
    {
        while (true)
        {
            World.Current.FireAndForget(Teams.Refresh());
            yield return Wait.RealSeconds(RefreshSeconds);
        }
    }

    void Open()
    {
        shownTeamId = Teams.Mine?.Id;
        if (shownTeamId == null)
            Show<TeamFinder>();
        else
            Show<ChatView>();
    }
}
