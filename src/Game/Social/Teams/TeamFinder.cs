using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>Lists the teams on the friends' server, searches for teams by name, and leads to the page for a new team.</summary>
sealed class TeamFinder : Component
{
    const float Height = 180, Gap = 16, CrestSize = 146, Head = 176, NoteHeight = 62;

    /// <summary>Seconds from the last change of the search text until the search begins.</summary>
    const double SearchDelay = 0.4;

    const double RefreshSeconds = 8;

    const string NoTeam = "There are no teams yet. Start the first one!";

    BoardView board = null!;
    TextInput search = null!;
    SceneObject coaches = null!;
    IReadOnlyList<Team> teams = [];
    int questions;
    bool isOutdated;

    /// <summary>The text that is shown if there are no teams to list; otherwise null.</summary>
    string? message;

    protected override void OnCreate()
    {
        var lost = Teams.LostTeamName;
        board = BoardView.Build(Owner, new(Tone.Blue)
        {
            HasPodium = false, ShowsRivalsNote = false, PlateTop = 455, HighestPlateTop = 190,
            HeaderHeight = Head + (lost == "" ? 0 : NoteHeight), AddBackdrop = TeamScenes.AddStreet
        });
        if (lost != "")
            Ui.Label(board.Header, $"You are no longer in {lost}", style: TextStyles.On(Tone.Navy, 46) with { IsRichText = false })
                .In(BoardRow.Width, NoteHeight).At(0, -NoteHeight / 2 - 18, 0.5f, 1);
        var tools = Ui.Element(board.Header, "Tools", BoardRow.Width, Head).At(0, Head / 2, 0.5f, 0);
        coaches = Ui.Element(board.Scene, "Coaches", 0, 0).At(0, 0, 0.5f, 0);
        search = Ui.Input(tools, "Search teams", "", _ => { }, width: 528).At(-210, -4);
        search.Changed = _ =>
        {
            Cancel(Ask);
            After(SearchDelay, Ask);
        };
        Ui.Button(tools, "New", Tone.Orange, () => TeamSettingsPage.Open(), 262, 116, Icon.Plus).At(205, -4);
        Ui.Button(tools, Icon.Exit, Tone.Red, TeamTab.ConfirmLeaving, 112).At(412, -4).Owner.Name = "Leave";
        this.Listen<TeamChanged>(() => isOutdated |= teams.Count > 0);
        Ask();
    }

    protected override void OnLateFrame()
    {
        // If the list changed while the player touches it, a tap would be lost or reach another team.
        if (isOutdated && !board.IsTouched)
            Show();
    }

    void Ask()
    {
        teams = [];
        message = null;
        isOutdated = false;
        board.ShowLoading();
        World.FireAndForget(Load());
    }

    void LookAgain() => World.FireAndForget(Load());

    async Task Load()
    {
        var question = ++questions;
        Cancel(LookAgain);
        var answer = await Teams.Search(search.Text.Trim());
        if (!IsAlive || question != questions)
            return;
        After(RefreshSeconds, LookAgain);
        // If an update fails, the teams that are already listed stay.
        if (!answer.IsSuccess && teams.Count > 0)
            return;
        // The teams also keep their order, because the player may be about to tap one.
        var places = teams.Select(team => team.Id).ToList();
        List<Team> found = [.. (answer.Data ?? []).OrderBy(PlaceOf)];
        var nextMessage = MessageFor(answer);
        if (nextMessage != message || ObjectJson.Write(found) != ObjectJson.Write(teams))
            isOutdated = true;
        teams = found;
        message = nextMessage;

        int PlaceOf(Team team)
        {
            var place = places.IndexOf(team.Id);
            return place >= 0 ? place : places.Count;
        }
    }

    /// <summary>The text to show in place of the teams; null if there are any.</summary>
    string? MessageFor(Answer<List<Team>> answer)
    {
        if (!answer.IsSuccess)
            return answer.Message;
        if (answer.Data is { Count: > 0 })
            return null;
        return search.Text == "" ? NoTeam : "No team has this name.";
    }

    void Show()
    {
        isOutdated = false;
        coaches.DestroyChildren();
        TeamScenes.ShowAll(coaches, teams);
        var all = teams;
        if (message == null)
            board.Show(all.Count, Height, Gap, (row, index) => Fill(row, all[index]));
        else if (message == NoTeam)
            board.ShowMessage(message, () => TeamSettingsPage.Open(), "New team", Icon.Plus);
        else
            board.ShowMessage(message, Ask);
    }

    /// <summary>Joins a team or asks to join it, and then updates the list. Whatever the answer is, the team may have changed.</summary>
    async Task<Answer<Team>> Join(Team team)
    {
        var answer = await Teams.Join(team);
        if (IsAlive)
            LookAgain();
        return answer;
    }

    void Fill(SceneObject row, Team team)
    {
        const float left = 190, room = 448;
        Ui.Picture(row, WidgetPictures.BoardTile(BoardRow.Width, Height, Tone.Cream)).At(0, 0);
        Ui.Picture(row, Crests.Of(team.Badge, CrestSize)).At(-BoardRow.Width / 2 + 98, 4);
        var it = Ui.Element(row, "Words", BoardRow.Width, Height).At(0, 4);
        Write(team.Name, 50, TextStyles.Brown, team.Description == "" ? 32 : 52);
        Write(team.Description, 37, TextStyles.Pale, 4);
        var pills = Ui.Row(it, 14);
        AddPill(pills, Icon.People, $"{team.Size}/{team.Capacity}", Tone.Navy);
        var isBelow = LevelManager.CurrentLevel < team.RequiredLevel;
        if (team.RequiredLevel > 1)
            AddPill(pills, Icon.Bus, $"Level {team.RequiredLevel}+", isBelow ? Tone.Red : Tone.Navy);
        pills.At(left + pills.Box!.Size.X / 2, -46, 0);

        var isAsked = team.Type != TeamType.Open && Teams.RequestedTeamIds.Contains(team.Id);
        (string Words, Tone Tone, Icon? Sign) look = team.Type == TeamType.Open ? ("Join", Tone.Green, null)
            : isAsked ? ("Asked", Tone.Grey, null)
            // This longer text leaves no room for the lock on the button.
            : Teams.RefusedByTeamIds.Contains(team.Id) ? ("Ask again", Tone.Blue, null)
            : ("Ask", Tone.Blue, Icon.Lock);
        var button = Ui.Button(it, look.Words, look.Tone, () => TeamTab.RunRequest(() => Join(team)), 250, 116, look.Sign);
        button.IsInteractable = !isAsked && !isBelow && team.Size < team.Capacity;
        button.At(-146, 0, 1);
        it.Add<WhenDrawn>();
        if (team.Description != "")
            it.Add<Button>(whole => whole.Tapped = () => Ui.Bubble(it, bubble =>
                Ui.Label(bubble, team.Description, style: TextStyles.Plain(42) with { IsRichText = false })));

        void Write(string text, float size, SkiaSharp.SKColor color, float y) =>
            Ui.Label(it, text, style: TextStyles.Plain(size, color) with { HorizontalAlign = TextAlign.Start, IsRichText = false })
                .In(room, size * 1.4f, least: 0.8f)
                .At(left + room / 2, y, 0);
    }

    static void AddPill(SceneObject parent, Icon icon, string text, Tone tone)
    {
        var style = TextStyles.On(tone, 34);
        var width = TextLayout.Measure(text, style).Width + 78;
        var it = Ui.Element(parent, "Pill", width, 48);
        it.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h, tone));
        Ui.Icon(it, icon, 38).At(32, 2, 0);
        Ui.Label(it, text, style: style).At(22, 2);
    }
}
