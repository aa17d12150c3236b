/*
 * Shows the player's team as a board with one row per member, under a header with the week's wins
 * and a picture of the team's coach. `OnCreate` builds the parts that stay, and `Show` fills them
 * from `Teams.Mine`, once at the start and again on `TeamChanged`. A tap on a row leads from
 * `Acts` through `ShowActions` either straight to a request or first to the question in
 * `AskFirst`. The answer to a request isn't used here: the rows change when `TeamChanged` arrives.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>The page of the player's team, with the levels that each member has won this week, and the lives that each has given.</summary>
sealed class TeamPage : Component
{
    const float Height = 134, Gap = 12, PlateTop = 740;
    /// <summary>
    /// Serves both as the button's text and as the key by which `WidthOf` recognises the wide
    /// button, so both have to use this constant.
    /// </summary>
    const string MakeLeader = "Make leader";

    BoardView board = null!;
    Label winsLabel = null!, name = null!, description = null!;
    SceneObject coach = null!;
    /// <summary>
    /// The bubble opened last, or null before the first tap on a row. It is kept so that `Choose`
    /// and `OnDestroy` can close it.
    /// </summary>
    SceneObject? bubble;
    /// <summary>
    /// The members in the order of the rows. `Fill` gets its member by row index, so this has to be
    /// set before `board.Show` runs.
    /// </summary>
    IReadOnlyList<TeamMember> members = [];

    protected override void OnCreate()
    {
        board = BoardView.Build(Owner, new(Tone.Blue)
        {
            HasPodium = false, ShowsRivalsNote = false, PlateTop = PlateTop, HighestPlateTop = 190, AddBackdrop = TeamScenes.AddStreet
        });
        coach = Ui.Element(board.Scene, "Coach", 0, 0).At(0, 0, 0.5f, 0);
        Ui.Label(board.Header, "Levels won this week", style: TextStyles.On(Tone.Navy, 50)).At(-160, 0);
        winsLabel = Ui.Label(board.Header, " ", style: TextStyles.Prize(80)).In(240, 110).At(384, 4);

        var title = Ui.Element(board.Scene, "Name", 620, 92).At(0, -86, 0.5f, 1);
        title.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h));
        name = Ui.Label(title, " ", style: TextStyles.On(Tone.Navy, 58) with { IsRichText = false }).In(400, 80).At(-20, 3);
        description = Ui.Label(board.Scene, " ", style: TextStyles.On(Tone.Navy, 38) with { IsRichText = false }).In(820, 96, wrap: true).At(0, -188, 0.5f, 1);
        // Reads the team at the moment of the tap, so the settings start from its current state.
        // Without a team the button is hidden; `TeamSettingsPage.Open` would take null as a wish
        // to found a new one.
        Ui.Button(title, Icon.Edit, Tone.Green, () => TeamSettingsPage.Open(Teams.Mine), 84).At(-52, 0, 1)
            .ShowWhile(() => Teams.Mine?.Me is { Role: TeamRole.Leader }).Owner.Name = "Change the team";

        var edges = Ui.Edges(Owner, "Ways out", isWide: true);
        Ui.Button(edges, Icon.Back, Tone.Blue, () => Owner.GetAbove<TeamTab>()!.Show<ChatView>(), 116).At(92, -92, 0, 1);
        Ui.Button(edges, Icon.Exit, Tone.Red, TeamTab.ConfirmLeaving, 116).At(-92, -92, 1, 1).Owner.Name = "Leave";
        this.Listen<TeamChanged>(Show);
        // Comes last because `Show` writes to the labels, the coach and the board created above.
        Show();
    }

    /// <summary>
    /// Closes the bubble with the actions for a member. It isn't part of the page, so a player who was removed from the team could
    /// otherwise still tap its buttons.
    /// </summary>
    protected override void OnDestroy() => bubble?.Destroy();

    void Show()
    {
        // Without a team the old content stays, and `TeamTab` replaces the view when it sees that
        // the team's id has changed.
        if (Teams.Mine is not { } team)
            return;
        // Members with equal scores keep the team's own order, since the sort is stable.
        // `TeamScenes.ShowOne` sorts in the same way, so the portraits on the coach's roof belong
        // to the top rows.
        members = [.. team.Members.OrderByDescending(member => member.Score)];
        // Levels won by former members still count.
        var won = team.Stat.Current.FirstOrDefault()?.value ?? 0;
        name.Text = team.Name;
        description.Text = team.Description;
        winsLabel.Text = Counter.FormatAmount(won);
        // `ShowOne` adds a new coach each time, so without this the coaches would pile up with
        // every change of the team.
        coach.DestroyChildren();
        TeamScenes.ShowOne(coach, team);
        board.Show(members.Count, Height, Gap, (row, index) => Fill(row, members[index]));
    }

    void Fill(SceneObject row, TeamMember who)
    {
        // The column for name and rank runs from 150 to 530. Labels are placed by their middle,
        // hence 150 + 380 / 2 = 340.
        const float left = 150, room = 380;
        var tone = who.IsMe ? Tone.Green : Tone.Cream;
        TextStyle Style(float size, bool counts = false) =>
            who.IsMe ? TextStyles.On(tone, size) : TextStyles.Plain(size, counts ? TextStyles.Strong : null);

        Ui.Picture(row, WidgetPictures.BoardTile(BoardRow.Width, Height, tone)).At(0, 0);
        var it = Ui.Element(row, "Member", BoardRow.Width, Height).At(0, 4);
        Faces.Put(it, who.Player, 100).At(82, 0, 0);
        // An ordinary member gets no rank line, and the name then sits at height 0 instead of 18.
        var rank = who.Role switch { TeamRole.Leader => "Leader", TeamRole.CoLeader => "Co-leader", _ => "" };
        Ui.Label(it, who.IsMe ? "You" : who.Player.playerName,
                style: Style(50) with { HorizontalAlign = TextAlign.Start, IsRichText = false })
            .In(room, 70, least: 0.6f)
            .At(left + room / 2, rank == "" ? 0 : 18, 0);
        if (rank != "")
        {
            Ui.Label(it, rank, style: Style(34) with { HorizontalAlign = TextAlign.Start }).In(room, 44).At(left + room / 2, -32, 0);
            Ui.Icon(it, who.Role == TeamRole.Leader ? Icon.Crown : Icon.Star, 50).At(124, 42, 0);
        }
        Ui.Icon(it, Icon.Heart, 66).At(610, 0, 0);
        Ui.Label(it, $"{who.Helps}", style: Style(46)).At(686, 0, 0);
        Ui.Label(it, Counter.FormatAmount(who.Score), style: Style(56, counts: true)).At(-90, 0, 1);
        it.Add<WhenDrawn>();
        // A row without actions gets no button and so doesn't react to taps.
        if (Acts(who) is { Count: > 0 } acts)
            it.Add<Button>(button => button.Tapped = () => ShowActions(it, who, acts));
    }

    /// <summary>The actions that the player can take on a member.</summary>
    static List<Act> Acts(TeamMember who)
    {
        // A leader gets "Promote" and "Remove" for a member, but "Make leader", "Demote" and
        // "Remove" for a co-leader. A co-leader who is above a member gets just "Remove".
        List<Act> all = [];
        if (Teams.Mine?.Me is not { } me || !me.IsAbove(who))
            return all;
        if (me.Role == TeamRole.Leader && who.Role == TeamRole.Member)
            all.Add(new("Promote", Tone.Green, Teams.Promote));
        else if (me.Role == TeamRole.Leader)
        {
            // The same call as for "Promote", but from co-leader the next rank is leader, which
            // costs the player their own place. That is why it has a consequence to confirm.
            all.Add(new(MakeLeader, Tone.Green, Teams.Promote, "will lead the team in your place."));
            all.Add(new("Demote", Tone.Blue, Teams.Demote));
        }
        all.Add(new("Remove", Tone.Red, Teams.Kick, "will no longer be in the team."));
        return all;
    }

    void ShowActions(SceneObject row, TeamMember who, List<Act> acts)
    {
        bubble = Ui.Bubble(row, all =>
        {
            // Three actions for a co-leader give widths of 386, 280 and 280; one or two actions
            // get 300 each.
            foreach (var act in acts)
                Ui.Button(all, act.Name, act.Tone, () => Choose(act), WidthOf(act), 112);
        });

        void Choose(Act act)
        {
            // Closes before anything is sent, so one opening of the bubble leads to one action at
            // most.
            bubble?.Destroy();
            if (act.Consequence == null)
                TeamTab.RunRequest(() => act.Do(who));
            else
                AskFirst(who, act);
        }

        // On a button as narrow as the others, the letters of "Make leader" would be much smaller than theirs.
        float WidthOf(Act act) => act.Name == MakeLeader ? 386 : acts.Count > 2 ? 280 : 300;
    }

    static void AskFirst(TeamMember who, Act act)
    {
        var page = Ui.Page(act.Name + "?", banner: Tone.Red);
        page.IsQuestion = true;
        // Forms a sentence such as "Ann will no longer be in the team." Rich text is off because
        // the name is a player's own text, and markup in it should appear as typed.
        Ui.Label(page.Body, $"{who.Player.playerName} {act.Consequence}", style: TextStyles.Plain(46) with { IsRichText = false },
            maxWidth: 700);
        Ui.Button(page.Body, act.Name, Tone.Red, Confirm, 560).NeedsDeliberateTap = true;
        page.Open();

        void Confirm()
        {
            // Closes first, so that the question is gone while the request runs and before
            // `RunRequest` may show why it failed.
            page.Close();
            TeamTab.RunRequest(() => act.Do(who));
        }
    }

    /// <param name="Consequence">
    /// What the action will do, as the rest of a sentence that begins with the member's name. If there is such a text, the player has to
    /// confirm the action.
    /// </param>
    sealed record Act(string Name, Tone Tone, Func<TeamMember, Task<Answer<Team>>> Do, string? Consequence = null);
}
