using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// Gives new players a gift when they return from their first level, if a campaign's link started the game. Each player gets the gift only
/// once, just before its page opens.
/// </summary>
public sealed class DeepLinkManager : Component
{
    /// <summary>
    /// `isNew`: Whether the player was still at level 1 when this run began. `hasPlayed`: Whether the player has been in a level since
    /// then. `isBack`: Whether the player has come back to the menu after that.
    /// </summary>
    bool isNew, hasPlayed, isBack;

    public static DeepLinkManager? Instance => World.Current.Instance<DeepLinkManager>();

    static RemoteConfig Remote => RemoteConfig.GetInstance();
    static string Token => Remote.Get("deeplink_token", "");

    /// <summary>Remembers the link with which the program was started.</summary>
    public static void CheckDeepLink(string link) => World.Current.Shared<Received>().Link = link;

    /// <summary>Makes the menu open the gift, if the player has just come back from the first level and should get one.</summary>
    public void OnMenuBuilt()
    {
        if (!isNew || !hasPlayed || isBack)
            return;
        isBack = true;
        var isFromCampaign = Token != "" && World.Shared<Received>().Link.Contains(Token, StringComparison.Ordinal);
        if (isFromCampaign && Remote.GetBool("deeplink_enabled", false)
            && World.Preferences.GetString("attributionPromo_cp1") == "")
            MainAnimation.instance!.AddFunction(Give, PopupOrder.Gift);
    }

    protected override void OnCreate()
    {
        if (TryBecomeSingleton())
            World.Scenes.Loaded += OnSceneLoaded;
    }

    // Progress from another computer is loaded by now. Somebody who has already played there isn't a new player.
    protected override void OnStart() => isNew = LevelManager.CurrentLevel <= 1;

    protected override void OnDestroy() => World.Scenes.Loaded -= OnSceneLoaded;

    void OnSceneLoaded(Scene scene) => hasPlayed |= scene.Name == "Game";

    /// <summary>
    /// Gives the player the gift, and stores in the same frame that the player has had it. Otherwise, closing the game in between could
    /// lose or repeat the gift.
    /// </summary>
    void Give()
    {
        World.Preferences.SetString("attributionPromo_cp1", Token);
        var gift = Rewards.Sum(Remote.GetRecord<List<EventReward>>("deeplink_rewards"));
        Rewards.Grant(gift, "DeepLink");
        Hadrix.SaveStorage();
        RewardPage.Open(gift, chest: 2, reason: "Welcome aboard! This came with your invitation.").Closed += () =>
            Hadrix.Event("deepLink_reward_collected", EventState.StoredLevel, Params.New().Set("token", Token), EventState.LevelId);
    }

    /// <summary>Keeps the link with which the program was started. It arrives before <see cref="DeepLinkManager"/> exists.</summary>
    sealed class Received
    {
        public string Link = "";
    }
}
