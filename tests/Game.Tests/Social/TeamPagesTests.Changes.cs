using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Social;
using CoachHop.Game.Tests.Services;

namespace CoachHop.Game.Tests.Social;

// Teams that other players join, leave and change, while the player looks at these teams or at another page.
partial class TeamPagesTests
{
    /// <summary>Ben looks at the list of teams, while other players found, change and leave teams.</summary>
    [Fact]
    public void The_list_of_teams_stays_up_to_date_but_does_not_change_during_a_touch()
    {
        Arrive(type: 1);
        var cem = town.Player("Cem");
        var row = Test.Find("Words");
        game.Trouble.SetNext("/proxy/api/v1/team/suggest", CallOutcome.Offline);
        Test.Run(20);
        Assert.Same(row, Test.Find("Words"));

        Test.Press(Test.CentreOf("Ask"));
        cem.Ask("/team/create", new { name = "Night Riders", capacity = 50, team_type = 1 });
        Test.Run(9);
        Assert.False(Reads("Night Riders"));
        Test.Release();
        Test.Run(1);
        Assert.Equal(("Back Row", true), (Test.Find("Words").GetBelow<Label>()!.Text, Reads("Night Riders")));
        Assert.Single(anna.Ask("/team/join_requests"));

        // A player who has asked to join a team can join it as soon as it is open to everybody.
        cem.Ask("/team/leave");
        anna.Ask("/team/update", new { name = "Back Row", capacity = 50 });
        Test.Run(9);
        Assert.False(Reads("Night Riders"));
        Tap("Join");
        Assert.Equal("Back Row", Teams.Mine?.Name);
    }

    /// <summary>Ben is on the menu's Play tab. There, the game doesn't ask regularly for the state of his team.</summary>
    [Fact]
    public void A_newly_promoted_player_learns_of_requests_to_join_and_of_withdrawn_ones()
    {
        var cem = town.Player("Cem");
        Arrive();
        Tap("Join", "Play tab");
        anna.Ask("/team/update", new { name = "Back Row", capacity = 50, team_type = 1 });
        anna.Ask("/team/promote_member", new { target_social_id = SocialPlayer.Me.socialId });
        cem.Ask("/team/join", new { team_id = Team });
        Test.Run(1);
        Assert.Equal("1", News);
        cem.Ask("/team/create", new { name = "Night Riders", capacity = 50 });
        Test.Run(1);
        Assert.Empty(Teams.JoinRequests);
    }

    /// <summary>
    /// Two players ask to join the team. As soon as the server has answered about one request, the other request appears in the same place.
    /// </summary>
    /// <param name="answer">Seconds until the server answers.</param>
    /// <param name="again">Seconds between the two taps.</param>
    [Theory]
    [InlineData("Let in", 2, 0, 0.5)]
    [InlineData("Let in", 2, 0.4, 0.5)]
    [InlineData("Reject", 1, 0, 0.15)]
    public void A_double_tap_decides_about_only_one_request_to_join(string decision, int size, double answer, double again)
    {
        Join();
        Tap("New");
        Write("Night Riders", send: false);
        Tap("Ask first", "Create");
        anna.Ask("/team/join", new { team_id = Team });
        town.Player("Cem").Ask("/team/join", new { team_id = Team });
        Test.Run(1);
        var lower = Test.World.FindAll<Button>().Where(button => button.Owner.Name == decision)
            .Select(button => Test.CentreOf(button.Owner)).MinBy(place => place.Y);
        game.Trouble.Lateness = answer;
        game.Trouble.SetNext("/proxy/api/v1/team/accept", CallOutcome.Late);
        Test.Tap(lower);
        Test.Run(again);
        Test.Tap(lower);
        Test.Run(1);
        Assert.Equal((size, 1), (Teams.Mine!.Size, Teams.JoinRequests.Count));
        Tap(decision);
        Assert.Empty(Teams.JoinRequests);
    }

    /// <summary>A player may think for a long time before removing a friend from the team.</summary>
    [Fact]
    public void The_buttons_for_a_member_stay_open_and_a_tap_between_them_does_nothing()
    {
        Lead(anna, town.Player("Cem"));
        Test.Tap(Test.World.FindAll<Button>().Where(button => button.Owner.Name == "Member").MinBy(button => button.Owner.Position.Y)!.Owner);
        Test.Run(30);
        Test.Tap((Test.CentreOf("Promote") + Test.CentreOf("Remove")) / 2);
        Assert.Single(Test.World.FindAll<Button>(), button => button.Owner.Name == "Promote");
        Test.Tap("Remove");
        Test.Run(1.2);
        Tap("Remove");
        Assert.Equal(2, Teams.Mine!.Size);
    }

    [Fact]
    public void A_hurried_second_tap_on_Remove_does_not_confirm_the_removal()
    {
        Lead(anna);
        Test.Tap(Test.World.FindAll<Label>().First(label => label.Text == "Anna" && label.IsActiveInTree).Owner);
        Test.Run(0.5);
        Test.Tap("Remove");
        Test.Run(0.4);
        Test.Tap("Remove");
        Test.Run(1);
        Assert.Equal((2, "Remove?"), (Teams.Mine!.Size, Ui.TopPage?.Title?.Text));
        Tap("Remove");
        Assert.Equal(1, Teams.Mine!.Size);
    }

    /// <summary>
    /// Makes Ben a leader of Anna's team, together with her. His chat is disconnected, so he doesn't learn immediately what she does.
    /// </summary>
    /// <returns>Cem, another member of the team.</returns>
    Caller LeadWithAnna()
    {
        Arrive();
        Tap("Join");
        var cem = town.Player("Cem");
        cem.Ask("/player/save", new { player_name = "Cem", badge = UserProfile.NoBadge });
        cem.Ask("/team/join", new { team_id = Team });
        anna.Ask("/team/promote_member", new { target_social_id = SocialPlayer.Me.socialId });
        anna.Ask("/team/update", new { name = "Back Row", capacity = 50, team_type = 1 });
        weather.IsDown = true;
        weather.Break();
        Test.Run(9);
        return cem;
    }

    [Fact]
    public void A_leader_reads_that_another_leader_has_already_decided_about_a_request()
    {
        LeadWithAnna();
        var dora = town.Player("Dora");
        dora.Ask("/team/join", new { team_id = Team });
        Test.Run(9);
        anna.Ask("/team/reject", new { target_social_id = dora.SocialId });
        Tap("Let in");
        Assert.Equal((true, 0), (Reads("This request is no longer open."), Teams.JoinRequests.Count));
    }

    [Fact]
    public void Removing_a_member_whom_another_leader_has_already_removed_shows_no_error()
    {
        var cem = LeadWithAnna();
        Tap("Team");
        Choose("Cem", "Remove");
        anna.Ask("/team/kick_member", new { target_social_id = cem.SocialId });
        Tap("Remove");
        Assert.Equal((2, false), (Teams.Mine!.Size, Reads("That didn't work")));
    }

    [Fact]
    public void A_leader_who_is_removed_while_removing_a_member_reads_only_about_being_removed()
    {
        LeadWithAnna();
        Tap("Team");
        Choose("Cem", "Remove");
        anna.Ask("/team/kick_member", new { target_social_id = SocialPlayer.Me.socialId });
        Tap("Remove");
        Assert.Equal((true, false), (Reads("You are no longer in Back Row"), Reads("That didn't work")));
    }

    [Fact]
    public void Repeating_a_promotion_that_got_no_answer_does_not_give_the_lead_away()
    {
        Lead(anna);
        game.Trouble.SetAlways("/proxy/api/v1/player", CallOutcome.Late);
        game.Trouble.SetNext("/proxy/api/v1/team/promote_member", CallOutcome.Late);
        Choose("Anna", "Promote");
        Choose("Anna", "Promote");
        Assert.Equal((TeamRole.Leader, true), (Teams.Mine!.Me!.Role, Reads("Co-leader")));
    }

    /// <param name="leave">
    /// What happens to the request to leave the team: the server's answer is lost, or the request doesn't even reach the server.
    /// </param>
    [Theory]
    [InlineData(CallOutcome.Lost, null)]
    [InlineData(CallOutcome.Offline, "Back Row")]
    public void A_player_who_gets_no_answer_when_leaving_a_team_stays_in_it_only_if_the_server_says_so(CallOutcome leave, string? team)
    {
        Arrive();
        Tap("Join", "Team", "Leave");
        game.Trouble.SetNext("/proxy/api/v1/team/leave", leave);
        Tap("Leave the team");
        Assert.Equal((team, team != null), (Teams.Mine?.Name, Reads("That didn't work")));
        Assert.False(Reads("You are no longer in Back Row"));
    }

    /// <summary>
    /// The server has founded the team, but its answer is lost. If the game can't reach the server after that either, Ben learns of his
    /// team only later.
    /// </summary>
    [Theory]
    [InlineData(CallOutcome.Usual)]
    [InlineData(CallOutcome.Offline)]
    public void A_founder_who_gets_no_answer_is_in_the_new_team(CallOutcome next)
    {
        Join();
        Tap("New");
        Write("Night Riders", send: false);
        game.Trouble.SetNext("/proxy/api/v1/team/create", CallOutcome.Lost);
        game.Trouble.SetAlways("/proxy/api/v1/player", next);
        Tap("Create");
        Assert.Equal(next == CallOutcome.Offline, Reads("That didn't work"));
        game.Trouble.SetAlways("/proxy/api/v1/player", CallOutcome.Usual);
        Test.Run(9);
        Assert.Equal(("Night Riders", false), (Teams.Mine?.Name, Test.Shows("Create")));
    }

    [Fact]
    public void The_last_member_is_told_that_leaving_deletes_the_team()
    {
        Arrive();
        Tap("Join", "Team", "Leave");
        Assert.True(Reads("What you have given and won stays with the team."));
        Tap("Close");
        anna.Ask("/team/leave");
        Test.Run(9);
        Tap("Leave");
        Assert.True(Reads("You're the last one here, so the team and its chat will be deleted."));
    }

    [Fact]
    public void The_wins_of_a_member_who_has_left_stay_with_the_team()
    {
        Arrive();
        Tap("Join", "Team");
        var cem = town.Player("Cem");
        cem.Ask("/team/join", new { team_id = Team });
        cem.Ask("/team/stat/increment", new { incr_val = 12, stat_meta_id = "levels" });
        cem.Ask("/team/leave");
        Test.Run(1);
        Assert.Equal((2, true), (Teams.Mine!.Size, Reads("12")));
    }

    /// <summary>
    /// A friend has given the player a life, and then left the team. The request for lives no longer shows the friend's portrait, and no
    /// other portrait replaces it.
    /// </summary>
    [Fact]
    public void A_life_given_by_a_member_who_has_left_still_counts()
    {
        Arrive();
        Tap("Join");
        Lose(2);
        Test.RunFrame();
        Tap("Ask for lives");
        var cem = town.Player("Cem");
        cem.Ask("/team/join", new { team_id = Team });
        cem.Chat()!.Send(Team, "send_help", new { target_message_id = TeamChat.Lines.Single(line => line.Help != null).Id });
        Test.Run(1);
        Assert.Single(Givers());
        cem.Ask("/team/leave");
        Test.Run(1);
        Assert.Equal((true, 0), (Reads("1/2"), Givers().Count()));

        IEnumerable<FramedPortrait> Givers() => Test.Find("Request").GetAllBelow<FramedPortrait>();
    }

    [Fact]
    public void Lives_can_be_given_only_to_current_members_and_only_while_the_chat_is_connected()
    {
        Arrive();
        Tap("Join");
        var cem = town.Player("Cem");
        cem.Ask("/team/join", new { team_id = Team });
        cem.Chat()!.Send(Team, "request_help", new { requested = 2 });
        Test.Run(1);
        Assert.True(CanGive());
        cem.Ask("/team/leave");
        Test.Run(1);
        Assert.False(CanGive());
        cem.Ask("/team/join", new { team_id = Team });
        Test.Run(1);
        weather.IsDown = true;
        weather.Break();
        Test.Run(1);
        Assert.False(CanGive());
        weather.IsDown = false;
        Test.Run(31);
        Tap("Give");
        Assert.True(Reads("1/2"));

        bool CanGive() => Test.Find("Give").Get<Button>()!.IsInteractable;
    }
}
