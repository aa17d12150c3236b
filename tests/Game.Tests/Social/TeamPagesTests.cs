/*
 * Runs the whole game against a friends' server in the same process, and works its pages by
 * tapping names and typing. The constructor builds the server, then Anna, then Ben's game, whose
 * requests and chat socket are led to that server. Helpers such as Join, Arrive and Lead bring Ben
 * to a starting point, and each relies on the page that the one before it left open. Anna and
 * other callers act on the server directly, so a test must let the game run before it checks what
 * Ben sees.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Social;
using CoachHop.Game.Tests.Services;
using CoachHop.Services;

namespace CoachHop.Game.Tests.Social;

/// <summary>The pages for teams and their chat. The player is Ben, and the server belongs to his friend Anna.</summary>
public sealed partial class TeamPagesTests : IDisposable
{
    /// <summary>
    /// The server and its clock. It starts at a fixed time, which the expected dates in the tests
    /// depend on.
    /// </summary>
    readonly Services.Town town = new("2026-03-03 12:00");
    /// <summary>
    /// Handed to every socket that the chat opens, so a test can disturb the connection at any
    /// time, including later attempts to connect.
    /// </summary>
    readonly ServiceLine.Weather weather = new();
    readonly SocialGame game;
    /// <summary>
    /// Calls the server without a game or pages.
    /// </summary>
    readonly Caller anna;

    public TeamPagesTests()
    {
        anna = town.Player("Anna");
        anna.Ask("/player/save", new { player_name = "Anna", badge = UserProfile.NoBadge });
        game = new(level: 45, prepare: () =>
        {
            // Both factories are static, so each new fixture has to point them at its own town.
            FriendServerClient.MakeHandler = _ => new InProcessHandler(() => town.Service, isInline: true);
            TeamChat.MakeSocket = () => new ServiceLine(town.Service, weather);
        });
        // This is what a tap on "Paste" reads. Without it, Join would have no invitation.
        Test.World.Input.ReadClipboard = () => $"{new Invitation(["anna.test:7443"], new('a', 64), "come in")}";
        CloseWhatOpens();
    }

    TestWorld Test => game.Test;
    bool Reads(string text) => Test.ShowsText(text);
    HeartControl Hearts => game.Menu.Hearts;
    /// <summary>
    /// The id of the team that Ben is in at the moment, so it changes when he founds or joins
    /// another one. It fails while he has no team.
    /// </summary>
    string Team => Teams.Mine!.Id;

    public void Dispose()
    {
        // The game goes first, because its requests and its chat use the town's service.
        game.Dispose();
        town.Dispose();
    }

    void CloseWhatOpens()
    {
        // Closing one page can be followed by another opening a little later, so this closes pages
        // four times with a pause after each.
        for (var calm = 0; calm < 4; calm++)
        {
            Ui.ClosePages();
            Test.Run(0.5);
        }
    }

    /// <summary>
    /// Taps one name after another. The run after each tap gives the next page time to open before
    /// the next name is looked up on it.
    /// </summary>
    void Tap(params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
        {
            Test.Tap(name);
            Test.Run(1);
        }
    }

    /// <summary>
    /// Types into the field that has the focus, so a test must tap the field first unless the page
    /// has already done so. With send set to false, Enter isn't pressed and the text stays in the
    /// field.
    /// </summary>
    void Write(string text, bool send = true)
    {
        Test.World.Input.TypeText(text);
        Test.RunFrame();
        if (send)
            Test.World.Input.PressKey(Key.Enter);
        Test.RunFrame();
        Test.World.Input.ReleaseKey(Key.Enter);
        Test.Run(1);
    }

    /// <summary>Joins the server and types Ben's name.</summary>
    void Join()
    {
        // "Paste" joins the server and leads to the field for the name, which Write fills and
        // confirms. Afterwards, the list of teams is open.
        Tap("Leaderboard tab", "Teams", "Paste");
        Write("Ben");
    }

    /// <summary>Founds a team, lets others join, and opens the list of its members.</summary>
    void Lead(params ReadOnlySpan<Caller> others)
    {
        Join();
        Tap("New");
        Write("Night Riders", send: false);
        Tap("Create");
        // The team must exist before this loop, because Team reads its id. The run that follows
        // lets the game hear of the new members before their list opens.
        foreach (var other in others)
            other.Ask("/team/join", new { team_id = Team });
        Test.Run(1);
        Tap("Team");
    }

    /// <summary>Joins the server, where Anna has a team.</summary>
    void Arrive(int type = 0)
    {
        // The team is founded before Ben joins the server, so his list already contains it. He
        // isn't a member yet: tests tap "Join", or "Ask" if the type is 1.
        anna.Ask("/team/create", new { name = "Back Row", capacity = 50, team_type = type });
        Join();
    }

    /// <summary>Taps a member on the team's page, and then one of the buttons that appear.</summary>
    void Choose(string name, string act)
    {
        Test.Tap(Test.World.FindAll<Label>().First(label => label.Text == name && label.IsActiveInTree).Owner);
        // The member's buttons need a moment to appear.
        Test.Run(0.5);
        Tap(act);
    }

    /// <summary>The number on the menu's tab for teams, which counts news.</summary>
    string News => Test.Find("Teams tab").GetAllBelow<Label>().Single(label => label.Owner.Parent!.Name == "Badge").Text;

    /// <summary>
    /// Takes lives and gives up the refund for each. The button in the chat needs another frame to
    /// notice.
    /// </summary>
    void Lose(int lives)
    {
        for (var i = 0; i < lives; i++)
        {
            Hearts.RemoveHeart();
            Hearts.ForfeitRefund();
        }
    }

    [Fact]
    public void A_player_who_has_joined_a_team_can_write_to_it_and_sees_what_is_new()
    {
        Arrive();
        Tap("Join");
        var her = anna.Chat()!;
        Test.Tap("Input");
        // The tags must reach Anna exactly as typed.
        Write("Hello <b>Anna</b>");
        Write("I'm Ben");
        Assert.Equal(["Hello <b>Anna</b>", "I'm Ben"], her.Texts);
        Assert.True(Reads("I'm Ben"));

        // While the player is elsewhere in the menu, the tab counts new messages.
        Tap("Play tab");
        her.Send(Team, "new_message", new { body = "Welcome!" });
        Test.Run(1);
        Assert.Equal(1, TeamChat.UnreadCount);
        Assert.Equal("1", News);
        Tap("Teams tab");
        Assert.Equal((true, 0), (Reads("Welcome!"), TeamChat.UnreadCount));
    }

    [Fact]
    public void Enter_accepts_an_invitation_that_was_typed_into_its_field()
    {
        Tap("Leaderboard tab", "Teams", "Input");
        Write("the wrong one");
        Assert.True(Reads("That isn't an invitation."));
        // Types without another tap, so the field must still accept text after the refusal.
        Write(Test.World.Input.ReadClipboard());
        Assert.True(FriendServerClient.IsJoined);
    }

    [Fact]
    public void The_whole_description_of_a_team_can_be_read_before_joining()
    {
        // Four sentences of 21 letters and spaces, joined by three spaces, make 87 characters, too
        // long for the list.
        var words = string.Join(' ', Enumerable.Repeat("We play every evening", 4));
        anna.Ask("/team/create", new { name = "Back Row", description = words, capacity = 50 });
        Join();
        Tap("Words");
        // The list of teams cuts off a long description. Only the team's own page has room for the whole text.
        Assert.Single(Test.World.FindAll<Label>(), label => label.IsActiveInTree && label.Text == words && label.MaxWidth != null);
        Tap("Join");
        Assert.Equal("Back Row", Teams.Mine?.Name);
    }

    [Fact]
    public void Lives_can_be_asked_for_and_given_with_one_tap()
    {
        Arrive();
        Tap("Join");
        var her = anna.Chat()!;
        her.Send(Team, "request_help", new { requested = 2 });
        Test.Run(1);
        Tap("Give");
        Assert.Equal((true, true), (Reads("1/2"), Reads("Given")));

        Tap("Play tab");
        Lose(2);
        Hearts.OpenPanel();
        Test.Run(1);
        Tap("Ask your team");
        Ui.ClosePages();
        Test.Run(1);
        // Ben's request is the newest line at this point, so the last id is the right one.
        her.Send(Team, "send_help", new { target_message_id = TeamChat.Lines[^1].Id });
        Test.Run(1);
        // Of five lives, two were lost and one came back: 5 - 2 + 1 = 4.
        Assert.Equal(4, Hearts.Count);
        Tap("Teams tab");
        Assert.True(Reads("You need lives"));

        // While the chat is open, a given life flies to the heart at the top of the chat.
        var cem = town.Player("Cem");
        cem.Ask("/team/join", new { team_id = Team });
        // Cem's joining adds a line after the request, so the request is found by its Help and not
        // by being last.
        cem.Chat()!.Send(Team, "send_help", new { target_message_id = TeamChat.Lines.Last(line => line.Help != null).Id });
        Test.RunUntil(() => Test.Shows("Flying Heart"), atMost: 1, "The life");
        var place = Vector3.Zero;
        // Remembers the position in each frame until the heart disappears, so place ends up as the
        // point where it landed.
        for (; Test.Shows("Flying Heart"); Test.RunFrame())
            place = Test.Find("Flying Heart").Position;
        Assert.True((place - HeartGauge.VisibleGauge!.Heart.Owner.Position).Length() < 30);
    }

    [Fact]
    public void The_grey_heart_button_says_why_the_team_cannot_be_asked_for_lives()
    {
        Arrive();
        Tap("Join", "Ask for lives");
        Assert.True(Reads("Your lives are full."));
        Lose(1);
        Test.RunFrame();
        Tap("Ask for lives");
        // The request asks for as many lives as are missing, here one. The next tap sends nothing
        // and shows the remaining wait.
        Assert.Equal(1, TeamChat.Lines[^1].Help?.requested);
        Tap("Ask for lives");
        Assert.True(Reads("You can ask again in 3h 59m."));
    }

    [Fact]
    public void A_player_whose_request_to_join_was_rejected_can_ask_again()
    {
        Arrive(type: 1);
        Tap("Ask");
        Refuse();
        Tap("Ask again");
        // "Ask again" must be gone before the second refusal, or the wait in Refuse would end at
        // once on the old text.
        Assert.True(Reads("Asked"));
        Refuse();

        void Refuse()
        {
            anna.Ask("/team/reject", new { target_social_id = SocialPlayer.Me.socialId });
            Test.RunUntil(() => Reads("Ask again"), atMost: 10, "The word of the refusal");
        }
    }

    [Fact]
    public void The_founder_of_a_closed_team_decides_who_joins_and_who_leads()
    {
        Arrive(type: 1);
        Tap("Ask");
        Assert.True(Reads("Asked"));
        Tap("New");
        Write("Night Riders", send: false);
        Tap("Ask first", "Create");
        Assert.Equal(("Night Riders", TeamType.Closed), (Teams.Mine!.Name, Teams.Mine.Type));

        Tap("Play tab");
        // Anna has to leave her own team before she can ask to join Ben's.
        anna.Ask("/team/leave");
        anna.Ask("/team/join", new { team_id = Team });
        Test.Run(1);
        Assert.Equal("1", News);
        Tap("Teams tab");
        Assert.True(Reads("asks to join"));
        Tap("Let in");
        Assert.False(Reads("asks to join"));
        Assert.True(Reads($"{UserProfileManager.Name} has let Anna in"));

        Tap("Team", "Member");
        Assert.Equal(2, Teams.Mine.Size);
        Tap("Change the team");
        Write("Day Riders", send: false);
        Tap("Save");
        Assert.Equal("Day Riders", Teams.Mine.Name);
        Choose("Anna", "Promote");
        Assert.True(Reads("Co-leader"));
        Choose("Anna", "Make leader");
        // The first tap on "Make leader" changes nothing yet. Only the second one hands over the
        // lead and makes Ben a co-leader.
        Assert.Equal(TeamRole.Leader, Teams.Mine.Me!.Role);
        Tap("Make leader");
        Assert.Equal(TeamRole.CoLeader, Teams.Mine.Me!.Role);

        Tap("Leave", "Leave team and server");
        Assert.False(MenuTabs.instance!.Has(MenuTab.Teams));
        Tap("Leaderboard tab", "Teams");
        Assert.True(Test.Shows("Invitation"));
    }

    /// <summary>
    /// If Ben gets a new role, the team's page shows it without a tap. If he is removed from the team, a message names the team.
    /// </summary>
    [Fact]
    public void A_player_learns_of_being_promoted_or_removed_by_others()
    {
        Arrive();
        Tap("Join", "Team");
        anna.Ask("/team/promote_member", new { target_social_id = SocialPlayer.Me.socialId });
        Test.Run(9);
        Assert.True(Reads("Co-leader"));

        anna.Ask("/team/kick_member", new { target_social_id = SocialPlayer.Me.socialId });
        // No frame runs between the removal and the restart, so the news has to reach Ben after
        // the game has started again.
        game.Restart();
        CloseWhatOpens();
        Tap("Teams tab");
        Assert.True(Reads("You are no longer in Back Row"));
        Tap("Join", "Team", "Leave", "Leave the team");
        // This time Ben left by his own choice, so no such message may appear.
        Assert.False(Reads("You are no longer in Back Row"));
    }
}
