/*
 * Lets a tester open the invitation to follow social pages with a chosen number of buttons and
 * rewards. The page stores both choices as preferences, and opening the invitation turns them into
 * JSON for the remote config, then subscribes the handler that grants the coins.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.PublisherSdk;
using Newtonsoft.Json;

namespace CoachHop.Game.Tools;

/// <summary>
/// The debug page that opens the publisher's invitation to follow the game on social networks, and gives the player the promised coins.
/// </summary>
static class FollowTools
{
    const string CountKey = "debug_follow_count", CoinsKey = "debug_follow_coins";

    /// <summary>
    /// The stored choice is an index into this array, not the count itself: index 0 gives four
    /// buttons, index 1 gives none.
    /// </summary>
    static readonly int[] counts = [4, 0, 1, 2, 3];
    static readonly string[] rewards = ["the same", "different", "none"];

    static Preferences Stored => World.Current.Preferences;

    public static void Fill(DebugPage page)
    {
        page.AddChoice("Pages to follow", CountKey, [.. counts.Select(count => $"{count}")]);
        page.AddChoice("Coins for it", CoinsKey, rewards);
        page.AddButtonToGame("Invite to follow", Open, Tone.Green);
        page.AddButton("Forget what was given", () =>
        {
            foreach (var type in Enum.GetNames<SocialMediaType>())
                Stored.Delete("social_reward_" + type);
        });
    }

    static void Open()
    {
        // With "different", the reward grows with the place: 25, 50, 75 and 100 coins for four
        // buttons.
        var buttons = Enum.GetNames<SocialMediaType>().Take(counts[Stored.GetInt(CountKey)]).Select((name, place) => new SocialButtonData
        {
            name = name.ToLowerInvariant(), url = $"https://coach-hop.example/{name}", active = true,
            reward = Stored.GetInt(CoinsKey) switch { 0 => 50, 1 => 25 * (place + 1), _ => 0 }
        });
        RemoteConfig.GetInstance().Set("tamber_social_popup_config",
            JsonConvert.SerializeObject(new SocialButtonList { buttons = [.. buttons] }));
        var networks = HadrixSocialIntegration.GetInstance();
        // Removing the handler first keeps a single subscription; otherwise a second invitation
        // would grant the coins twice.
        networks.OnSocialPopupRewardGrant -= Give;
        networks.OnSocialPopupRewardGrant += Give;
        FollowPage.Open().Closed += () => MainAnimation.instance?.CalculateElement();
    }

    static void Give(SocialMediaType type) => Rewards.Grant(new() { money = HadrixSocialIntegration.GetReward(type) }, "Follow");
}
