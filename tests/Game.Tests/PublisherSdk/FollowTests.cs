/*
 * Opens the page with links to social networks from a remote setting and checks its text, its
 * buttons and the rewards for visiting a link. The constructor brings the game to the menu and
 * replaces the browser with a list, where a link containing "broken" counts as not opened. Visit
 * imitates the trip to the browser by taking the focus away and giving it back, which is when a
 * reward falls due.
 */
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.PublisherSdk;

public sealed class FollowTests : IDisposable
{
    readonly MenuWorld game = new();
    readonly List<string> opened = [];
    readonly List<(SocialMediaType, int)> given = [];

    public FollowTests()
    {
        game.OpenMenu();
        game.WaitForTouch();
        game.Test.World.OpenLink = link =>
        {
            opened.Add(link);
            return !link.Contains("broken");
        };
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The setting is stored first, because the page takes its buttons from it when it opens.
    /// </summary>
    void Open(string buttons)
    {
        RemoteConfig.GetInstance().Set("tamber_social_popup_config", buttons);
        FollowPage.Open();
        game.Test.Run(1);
    }

    /// <summary>Taps a button, leaves the game for the browser, and comes back.</summary>
    void Visit(string name)
    {
        game.Test.Tap(name);
        foreach (var isHere in (bool[])[false, true])
        {
            game.Test.World.SetFocus(isHere);
            game.Test.Run(0.4);
        }
    }

    /// <summary>
    /// Builds the JSON of one button. The last parameter replaces the part with "active" and "url",
    /// so a test can leave one of them out.
    /// </summary>
    static string Button(string name, int reward, string rest = "\"active\":true,\"url\":\"https://a.example/\"") =>
        $$"""{"name":"{{name}}","reward":{{reward}},{{rest}}}""";

    /// <summary>
    /// Equal rewards are named as they are, different ones as "up to" the highest, and without a
    /// positive reward the text mentions no coins. A reward of -5 counts as none.
    /// </summary>
    [Theory]
    [InlineData(new[] { 50, 50 }, "Follow us for updates, giveaways, and 50 coins just for hopping on board.")]
    [InlineData(new[] { 50, 100, -5 }, "Follow us for updates, giveaways, and up to 100 coins just for hopping on board.")]
    [InlineData(new[] { 0, -5, 0, 0 }, "Follow us for updates and giveaways.")]
    [InlineData(new int[0], "Follow us for updates and giveaways.")]
    public void The_text_of_the_follow_page_matches_the_rewards_of_its_buttons(int[] rewards, string text)
    {
        // The names are written in different cases on purpose, as the case must not matter.
        string[] names = ["instagram", "FACEBOOK", "TikTok", "reddit"];
        var usable = rewards.Select((reward, place) => Button(names[place], reward));
        // None of these four may appear: a number instead of a name, an unknown name, a button
        // without a link and one that isn't marked as active. Their reward of 900 would show up in
        // the text if one were accepted.
        string[] others = [Button("3", 900), Button("unknown", 900), Button("reddit", 900, "\"active\":true"), Button("reddit", 900, "\"url\":\"x\"")];
        Open($$"""{"buttons":[{{string.Join(',', [.. others, .. usable])}}]}""");
        Assert.Contains(game.Test.World.FindAll<Label>(), label => label.Text == text);
        Assert.Equal(rewards.Length, Enum.GetNames<SocialMediaType>().Count(game.Test.Shows));
        // Only buttons with a positive reward carry a label such as "+50".
        Assert.Equal(rewards.Count(reward => reward > 0), game.Test.World.FindAll<Label>().Count(label => label.Text.StartsWith('+')));
    }

    [Fact]
    public void The_reward_for_opening_a_social_page_is_given_once_when_the_player_comes_back()
    {
        Open($$"""{"buttons":[{{Button("instagram", 50)}},{{Button("reddit", 70, "\"active\":true,\"url\":\"https://broken.example\"")}}]}""");
        var networks = HadrixSocialIntegration.GetInstance();
        Visit("Instagram");
        // Nobody listens for the reward during the first visit, so it must not be marked as
        // received. Otherwise the player would lose it.
        Assert.False(HadrixSocialIntegration.HasReceivedSocialReward(SocialMediaType.Instagram));

        networks.OnSocialPopupRewardGrant += type => given.Add((type, HadrixSocialIntegration.GetReward(type)));
        // There is no reward for merely leaving the game, or for a page that couldn't be opened.
        game.Test.World.SetFocus(false);
        game.Test.World.SetFocus(true);
        Visit("Reddit");
        // The page that couldn't be opened leaves a message, which has to be closed before the
        // next visit.
        game.Test.Tap("OK");
        game.Test.Run(1);
        Assert.Empty(given);
        // The first of these visits brings the 50 coins and the second brings nothing.
        Visit("Instagram");
        Visit("Instagram");
        Assert.Equal([(SocialMediaType.Instagram, 50)], given);
        // Each tap still tries its link, whether or not a reward follows.
        Assert.Equal(["https://a.example/", "https://broken.example", "https://a.example/", "https://a.example/"], opened);
    }
}
