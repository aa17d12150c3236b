using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Social;
using CoachHop.Game.Tests.Services;

namespace CoachHop.Game.Tests.Social;

/// <summary>Teams in which others come, go and decide, while the player looks at them or elsewhere.</summary>
partial class TeamPagesTests
{
    /// <summary>Ben looks at the list of teams, while others found, change and leave theirs.</summary>
    [Fact]
    public void The_list_of_teams_follows_what_happens_but_never_under_the_finger()
    {
        Arrive(type: 1);
        var (cem, row) = (town.Player("Cem"), Test.Find("Words"));
        game.Trouble.Then("/proxy/api/v1/team/suggest", Turn.Offline);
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

        // Whoever has asked a team can join it as soon as it is open.
        cem.Ask("/team/leave");
        anna.Ask("/team/update", new { name = "Back Row", capacity = 50 });
        Test.Run(9);
        Assert.False(Reads("Night Riders"));
        Tap("Join");
        Assert.Equal("Back Row", Teams.Mine?.Name);
    }

    /// <summary>In the street nobody looks around in his team.</summary>
    [Fact]
    public void Who_was_promoted_a_moment_ago_hears_who_wants_to_join_and_who_no_longer_does()
    {
        var cem = town.Player("Cem");
        Arrive();
        Tap("Join", "Play tab");
        anna.Ask("/team/update", new { name = "Back Row", capacity = 50, team_type = 1 });
        anna.Ask("/team/promote_member", new { target_social_id = SocialPlayer.Known.socialId });
        cem.Ask("/team/join", new { team_id = Team });
        Test.Run(1);
        Assert.Equal("1", News);
        cem.Ask("/team/create", new { name = "Night Riders", capacity = 50 });
        Test.Run(1);
        Assert.Empty(Teams.Waiting);
    }

    /// <summary>Who asks next stands in the place of the one before as soon as the server has answered.</summary>
    /// <param name="answer">Seconds until then.</param>
    /// <param name="again">Seconds until the second tap.</param>
    [Theory]
    [InlineData("Let in", 2, 0, 0.5)]
    [InlineData("Let in", 2, 0.4, 0.5)]
    [InlineData("Reject", 1, 0, 0.15)]
    public void A_double_tap_decides_about_one(string decision, int size, double answer, double again)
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
        game.Trouble.Then("/proxy/api/v1/team/accept", Turn.Late);
        Test.Tap(lower);
        Test.Run(again);
        Test.Tap(lower);
        Test.Run(1);
        Assert.Equal((size, 1), (Teams.Mine!.Size, Teams.Waiting.Count));
        Tap(decision);
        Assert.Empty(Teams.Waiting);
    }

    /// <summary>One thinks twice before one removes a friend.</summary>
    [Fact]
    public void What_can_be_done_with_a_friend_waits_and_a_tap_between_two_buttons_reaches_nobody_behind_them()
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
    public void A_second_tap_in_a_hurry_removes_nobody()
    {
        Lead(anna);
        Test.Tap(Test.World.FindAll<Label>().First(label => label.Text == "Anna" && label.IsOnInTree).Owner);
        Test.Run(0.5);
        Test.Tap("Remove");
        Test.Run(0.4);
        Test.Tap("Remove");
        Test.Run(1);
        Assert.Equal((2, "Remove?"), (Teams.Mine!.Size, Ui.OpenPage?.Title?.Text));
        Tap("Remove");
        Assert.Equal(1, Teams.Mine!.Size);
    }

    /// <summary>Ben leads the team together with Anna, and doesn't hear at once what she does there.</summary>
    /// <returns>Cem, who is a member.</returns>
    Caller LeadWithAnna()
    {
        Arrive();
        Tap("Join");
        var cem = town.Player("Cem");
        cem.Ask("/player/save", new { player_name = "Cem", badge = UserProfile.NoBadge });
        cem.Ask("/team/join", new { team_id = Team });
        anna.Ask("/team/promote_member", new { target_social_id = SocialPlayer.Known.socialId });
        anna.Ask("/team/update", new { name = "Back Row", capacity = 50, team_type = 1 });
        weather.IsDown = true;
        weather.Break();
        Test.Run(9);
        return cem;
    }

    [Fact]
    public void A_leader_reads_that_another_one_has_closed_the_request()
    {
        LeadWithAnna();
        var dora = town.Player("Dora");
        dora.Ask("/team/join", new { team_id = Team });
        Test.Run(9);
        anna.Ask("/team/reject", new { target_social_id = dora.SocialId });
        Tap("Let in");
        Assert.Equal((true, 0), (Reads("This request is no longer open."), Teams.Waiting.Count));
    }

    [Fact]
    public void Two_leaders_can_remove_the_same_member()
    {
        var cem = LeadWithAnna();
        Tap("Team");
        Choose("Cem", "Remove");
        anna.Ask("/team/kick_member", new { target_social_id = cem.SocialId });
        Tap("Remove");
        Assert.Equal((2, false), (Teams.Mine!.Size, Reads("That didn't work")));
    }

    [Fact]
    public void A_leader_who_is_removed_while_removing_somebody_reads_only_that()
    {
        LeadWithAnna();
        Tap("Team");
        Choose("Cem", "Remove");
        anna.Ask("/team/kick_member", new { target_social_id = SocialPlayer.Known.socialId });
        Tap("Remove");
        Assert.Equal((true, false), (Reads("You are no longer in Back Row"), Reads("That didn't work")));
    }

    [Fact]
    public void Who_promotes_again_because_no_answer_has_come_still_leads()
    {
        Lead(anna);
        game.Trouble.Always("/proxy/api/v1/player", Turn.Late);
        game.Trouble.Then("/proxy/api/v1/team/promote_member", Turn.Late);
        Choose("Anna", "Promote");
        Choose("Anna", "Promote");
        Assert.Equal((TeamRole.Leader, true), (Teams.Mine!.Me!.Role, Reads("Co-leader")));
    }

    /// <param name="leave">Of the second, the server has heard nothing.</param>
    [Theory]
    [InlineData(Turn.Lost, null)]
    [InlineData(Turn.Offline, "Back Row")]
    public void Who_gets_no_answer_when_he_leaves_is_where_the_server_says(Turn leave, string? team)
    {
        Arrive();
        Tap("Join", "Team", "Leave");
        game.Trouble.Then("/proxy/api/v1/team/leave", leave);
        Tap("Leave the team");
        Assert.Equal((team, team != null), (Teams.Mine?.Name, Reads("That didn't work")));
        Assert.False(Reads("You are no longer in Back Row"));
    }

    /// <summary>The server has founded the team. Of the second, Ben knows only when he asks the next time.</summary>
    [Theory]
    [InlineData(Turn.Usual)]
    [InlineData(Turn.Offline)]
    public void Who_gets_no_answer_when_he_founds_a_team_is_in_it(Turn next)
    {
        Join();
        Tap("New");
        Write("Night Riders", send: false);
        game.Trouble.Then("/proxy/api/v1/team/create", Turn.Lost);
        game.Trouble.Always("/proxy/api/v1/player", next);
        Tap("Create");
        Assert.Equal(next == Turn.Offline, Reads("That didn't work"));
        game.Trouble.Always("/proxy/api/v1/player", Turn.Usual);
        Test.Run(9);
        Assert.Equal(("Night Riders", false), (Teams.Mine?.Name, Test.Shows("Create")));
    }

    [Fact]
    public void Who_leaves_last_reads_that_the_team_goes_with_him()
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
    public void What_somebody_has_won_stays_with_the_team()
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

    /// <summary>Nobody else's face takes his place.</summary>
    [Fact]
    public void The_life_of_somebody_who_has_left_still_counts()
    {
        Arrive();
        Tap("Join");
        Lose(2);
        Test.Frame();
        Tap("Ask for lives");
        var cem = town.Player("Cem");
        cem.Ask("/team/join", new { team_id = Team });
        cem.Chat()!.Send(Team, "send_help", new { target_message_id = TeamChat.Lines.Single(line => line.Help != null).Id });
        Test.Run(1);
        Assert.Single(Givers());
        cem.Ask("/team/leave");
        Test.Run(1);
        Assert.Equal((true, 0), (Reads("1/2"), Givers().Count()));

        IEnumerable<Face> Givers() => Test.Find("Request").AllBelow<Face>();
    }

    [Fact]
    public void Lives_are_given_to_those_who_are_in_the_team()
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

        bool CanGive() => Test.Find("Give").Get<Button>()!.Interactable;
    }
}
