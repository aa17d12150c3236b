using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// Whoever comes through the link of a campaign gets a gift after the first level, once. It's the player's as soon as its page opens.
/// </summary>
public sealed class DeepLinkManager : Component
{
    /// <summary>The player begins in this run, has been in a level, and has come back from one.</summary>
    bool isNew, hasPlayed, isBack;

    public static DeepLinkManager? Instance => World.Current.Instance<DeepLinkManager>();

    static RemoteConfig Remote => RemoteConfig.GetInstance();
    static string Token => Remote.Get("deeplink_token", "");

    /// <summary>Takes a link with which the program was opened.</summary>
    public static void CheckDeepLink(string link) => World.Current.Shared<Received>().Link = link;

    /// <summary>The menu is there.</summary>
    public void InMenu()
    {
        if (!isNew || !hasPlayed || isBack)
            return;
        isBack = true;
        var isFromCampaign = Token != "" && World.Shared<Received>().Link.Contains(Token, StringComparison.Ordinal);
        if (isFromCampaign && Remote.GetBool("deeplink_enabled", false)
            && World.Preferences.GetString("attributionPromo_cp1") == "")
            MainAnimation.instance!.AddFunction(Give, MenuTurn.Gift);
    }

    protected override void OnCreate()
    {
        if (StayAlone())
            World.Scenes.Loaded += Look;
    }

    // Whoever has played at another computer isn't new, and that is known only now.
    protected override void OnStart() => isNew = LevelManager.CurrentLevel <= 1;

    protected override void OnDestroy() => World.Scenes.Loaded -= Look;

    void Look(Scene scene) => hasPlayed |= scene.Name == "Game";

    /// <summary>The gift and its mark are stored together, so that closing the game loses nothing and pays nothing twice.</summary>
    void Give()
    {
        World.Preferences.SetString("attributionPromo_cp1", Token);
        var gift = Rewards.Sum(Remote.GetRecord<List<EventReward>>("deeplink_rewards"));
        Rewards.Grant(gift, "DeepLink");
        Hadrix.SaveStorage();
        RewardPage.Open(gift, chest: 2, reason: "Welcome aboard! This came with your invitation.").Closed += () =>
            Hadrix.Event("deepLink_reward_collected", EventState.StoredLevel, Params.New().Set("token", Token), EventState.LevelId);
    }

    /// <summary>The link, which comes before anything else is there.</summary>
    sealed class Received
    {
        public string Link = "";
    }
}
