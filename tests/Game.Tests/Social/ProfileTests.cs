/*
 * Checks that the player's name, portrait, frame and badges survive failed saves, restarts and a
 * reset. Most tests make choices through UserProfileManager while Trouble disturbs the save
 * request, and then compare Own, the game's view, with Seen, the row that the services keep.
 * Restart builds a new game on the same Storage, so whatever is known after a reinstallation has
 * come from the services.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

/// <summary>The name, portrait and frame that the player has chosen, while the services cause trouble.</summary>
public sealed class ProfileTests : IDisposable
{
    const string Save = "/proxy/api/v1/player/save";

    readonly SocialGame game = new();

    public void Dispose() => game.Dispose();

    static (string, int, int) Own => (UserProfileManager.Name, UserProfileManager.PortraitId, UserProfileManager.Frame);

    /// <summary>The player's name, portrait and frame as others see them.</summary>
    (string, int, int) Seen
    {
        // The query doesn't select a player, so it suits tests with a single row in the table. The
        // frame is kept in the column status.
        get
        {
            var row = game.Storage.Row("SELECT player_name, profile_picture, status FROM players")!;
            return ((string)row["player_name"]!, (int)row["profile_picture"]!, (int)row["status"]!);
        }
    }

    [Theory]
    [InlineData(CallOutcome.Usual)]
    [InlineData(CallOutcome.Late)]
    [InlineData(CallOutcome.Lost)]
    [InlineData(CallOutcome.Fails)]
    [InlineData(CallOutcome.Offline)]
    public void Choices_made_in_quick_succession_have_reached_the_services_after_the_next_start(CallOutcome outcome)
    {
        Assert.Equal(("Player", 60, 0), Own);
        // The trouble belongs to the running world and ends with the restart below, after which
        // unsaved choices can get through.
        game.Trouble.SetAlways(Save, outcome);
        UserProfileManager.ChoosePortrait(7);
        // The pauses are short, so a save may still be open when the next choice is made.
        game.Test.Run(0.2);
        UserProfileManager.SaveNewFrame(10);
        UserProfileManager.ChooseFrame(10);
        game.Test.Run(0.2);
        // The test doesn't wait for the answer, so the last portrait is chosen while the name may
        // still be on its way.
        game.Test.World.FireAndForget(UserProfileManager.ChangeName("Zoë"));
        game.Test.Run(0.2);
        UserProfileManager.ChoosePortrait(12);
        Assert.Equal(("Zoë", 12, 10), Own);

        game.Restart();
        game.Test.Run(2);
        Assert.Equal((("Zoë", 12, 10), ("Zoë", 12, 10)), (Own, Seen));
        // Without stored values, the name, portrait and both owned frames can only come from the
        // services.
        game.Restart(isReinstalled: true);
        Assert.Equal(("Zoë", 12, 10), Own);
        Assert.Equal([0, 10], UserProfileManager.OwnedFrames);
    }

    [Theory]
    [InlineData("Al", CallOutcome.Usual, NameAnswer.Refused, "Mia")]
    [InlineData("Alva", CallOutcome.Usual, NameAnswer.Accepted, "Alva")]
    [InlineData("Alva", CallOutcome.Offline, NameAnswer.Waiting, "Alva")]
    public void A_refused_name_is_replaced_by_the_previous_one_and_other_choices_are_kept(
        string name, CallOutcome outcome, NameAnswer answer, string stays)
    {
        // This name is accepted before the trouble begins, so that there is a previous name to
        // return to.
        Assert.Equal(NameAnswer.Accepted, game.Test.Await(UserProfileManager.ChangeName("Mia")));
        game.Trouble.SetAlways(Save, outcome);
        var change = UserProfileManager.ChangeName(name);
        // The portrait is chosen before the answer about the name is awaited. Refusing "Al" must
        // bring back "Mia" but leave portrait 7 alone.
        UserProfileManager.ChoosePortrait(7);
        Assert.Equal(answer, game.Test.Await(change));
        Assert.Equal((stays, 7, 0), Own);
        // A name that was waiting offline, such as "Alva", reaches the services only after this
        // restart.
        game.Restart();
        Assert.Equal(((stays, 7, 0), (stays, 7, 0)), (Own, Seen));
    }

    [Fact]
    public void A_choice_made_before_the_services_refuse_the_previous_one_is_kept()
    {
        Assert.Equal(NameAnswer.Accepted, game.Test.Await(UserProfileManager.ChangeName("Mia")));
        // Only the save of portrait 7 is refused. Portrait 12 is chosen before that answer is
        // handled, so going back to the state before 7 would wrongly bring back 60.
        game.Trouble.SetNext(Save, new Reply(400));
        UserProfileManager.ChoosePortrait(7);
        UserProfileManager.ChoosePortrait(12);
        game.Test.Run(1);
        game.Restart();
        Assert.Equal((("Mia", 12, 0), ("Mia", 12, 0)), (Own, Seen));
    }

    [Fact]
    public void The_profile_comes_from_the_services_unless_they_have_lost_it()
    {
        UserProfileManager.ChoosePortrait(7);
        Assert.Equal(NameAnswer.Accepted, game.Test.Await(UserProfileManager.ChangeName("Mia")));
        // With the row gone, the game has to send its own stored profile at the next start.
        game.Storage.Run("DELETE FROM players");
        game.Restart();
        Assert.Equal((("Mia", 7, 0), ("Mia", 7, 0)), (Own, Seen));

        // The player has changed the profile on another computer.
        game.Storage.Run("UPDATE players SET player_name = 'Zoë', profile_picture = '60'");
        // Now the services do have a row, so it wins over the "Mia" and 7 that the game has
        // stored.
        game.Restart();
        Assert.Equal((("Zoë", 60, 0), ("Zoë", 60, 0)), (Own, Seen));
    }

    [Fact]
    public void A_player_whose_first_choice_of_a_name_was_refused_has_not_chosen_one_yet()
    {
        // No name was accepted before, so the refusal leads back to the default name, and the
        // player still counts as not having chosen.
        Assert.Equal(NameAnswer.Refused, game.Test.Await(UserProfileManager.ChangeName("Al")));
        Assert.Equal(("Player", false), (UserProfileManager.Name, UserProfileManager.HasChosenName));
    }

    /// <summary>
    /// In this test, players can choose a name only once. The services refuse names that consist of invisible characters.
    /// </summary>
    [Theory]
    [InlineData("Alva", CallOutcome.Usual, false, false)]
    [InlineData("Alva", CallOutcome.Offline, false, false)]
    [InlineData("\u200B\u200B\u200B", CallOutcome.Offline, false, true)]
    [InlineData("\u200B\u200B\u200B", CallOutcome.Usual, true, true)]
    public void The_only_allowed_change_of_name_is_used_up_unless_the_services_refuse_it(
        string name, CallOutcome outcome, bool isLeft, bool isLeftAfterRestart)
    {
        ChooseOnce();
        game.Trouble.SetAlways(Save, outcome);
        NamePage.Open();
        game.Test.Run(1);
        game.Test.World.Input.TypeText(name);
        game.Test.RunFrame();
        game.Test.Hit(Key.Enter);
        game.Test.Run(2);
        // An unanswered change counts as used. The invisible name typed offline therefore leaves
        // no change here, but gives it back after the restart, when the services have refused it.
        Assert.Equal(isLeft, CanChoose());
        game.Restart();
        ChooseOnce();
        Assert.Equal(isLeftAfterRestart, CanChoose());

        static void ChooseOnce() => RemoteConfig.GetInstance().Set("OneTimeNameChange", "true");

        bool CanChoose()
        {
            // The profile page is opened anew, so that it shows the current state and no other
            // page covers it.
            Ui.ClosePages();
            ProfilePage.Open();
            game.Test.Run(1);
            return game.Test.Shows("Edit name");
        }
    }

    [Fact]
    public void The_services_see_a_new_player_after_a_reset()
    {
        var before = SocialPlayer.Me.socialId;
        Assert.Equal(NameAnswer.Accepted, game.Test.Await(UserProfileManager.ChangeName("Mia")));
        // The services answer this request only after the reset. Their answer is still about the previous player.
        game.Trouble.SetNext(Save, CallOutcome.Late);
        UserProfileManager.ChoosePortrait(7);
        // The reset happens within the same world, unlike Restart, so the late answer can still
        // arrive afterwards.
        HadrixStorageManager.DeleteProgress();
        ThisRun.ForgetAll();
        game.Test.World.Scenes.Restart("Launch");
        // This leaves time for the late answer to arrive. If the game applied it to the new
        // player, "Mia" or portrait 7 would show up below.
        game.Test.Run(20);
        Assert.Equal(("Player", 60, 0), Own);
        Assert.NotEqual(before, SocialPlayer.Me.socialId);
        // The previous player's row stays, and the new player gets a second one.
        Assert.Equal(2, game.Storage.Rows("SELECT user_id FROM players").Count);
    }

    [Fact]
    public void Many_points_bring_several_badges_one_after_the_other_and_each_once()
    {
        game.Stored.SetInt("LEVEL", 40);
        RemoteConfig.GetInstance().Set("BadgeSettings", """{"isActive":true,"startLevel":35}""");
        BadgePoints.Add(10_000);
        // Each call claims one badge at most and takes its price from the points. The first three
        // cost 9,500 together, which leaves 500.
        Assert.Equal([1, 2, 3], Enumerable.Range(0, 3).Select(_ => BadgePoints.ClaimBadge()!.Value));
        Assert.Equal((500, 500, 0), (BadgePoints.Count, BadgePoints.Goal, BadgePoints.SeenCount));
        // Exactly reaching the goal is enough: 500 points pay for a goal of 500 and leave 0, so
        // the next claim gives null.
        Assert.Equal(4, BadgePoints.ClaimBadge());
        Assert.Null(BadgePoints.ClaimBadge());
        // Badge 0 is owned too, although no claim returned it.
        Assert.Equal([0, 1, 2, 3, 4], UserProfileManager.OwnedBadges);
        Assert.Equal((4, 0), (UserProfileManager.Badge, BadgePoints.Count));
    }
}
