using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Opens the game's pages on social networks. Players who open one and come back get a reward, once for each network. Nobody checks whether
/// they follow the game there.
/// </summary>
public sealed class HadrixSocialIntegration
{
    const string Tag = "HadrixSocialIntegration";

    SocialMediaType lastOpened = SocialMediaType.Unknown;

    public HadrixSocialIntegration() => Hadrix.OnAppFocusGained += CheckSocialRewardOnFocus;

    /// <summary>
    /// Raised when the player has earned the reward for opening a page on a social network. The subscriber has to give the reward. Without
    /// a subscriber, the player can still earn it later.
    /// </summary>
    public event Action<SocialMediaType>? OnSocialPopupRewardGrant;

    static Preferences Stored => World.Current.Preferences;

    public static HadrixSocialIntegration GetInstance() => World.Current.Shared<HadrixSocialIntegration>();

    /// <summary>The pages on social networks that the player can open, in the publisher's order.</summary>
    public static IReadOnlyList<SocialButtonData> GetActiveButtons() =>
        [.. RemoteConfig.GetInstance().GetRecord<SocialButtonList>("tamber_social_popup_config").buttons.Where(button => button.IsUsable)];

    /// <summary>Coins that the player gets for opening the game's page on a social network.</summary>
    public static int GetReward(SocialMediaType type) => Find(type)?.Coins ?? 0;

    public static bool HasReceivedSocialReward(SocialMediaType type) => Stored.GetFlag(Key(type));

    public void SocialButtonClick(SocialMediaType type)
    {
        if (Find(type) is not { } button)
            return;
        Hadrix.Event("tamber_socials_button_click", -1, Params.New().Set("socialApp", $"{type}"));
        HadrixLog.Log(Tag, $"Opening social media URL for {type}: {button.url}");
        if (Links.Open(button.url))
            lastOpened = type;
    }

    void CheckSocialRewardOnFocus()
    {
        var type = lastOpened;
        lastOpened = SocialMediaType.Unknown;
        if (type == SocialMediaType.Unknown || HasReceivedSocialReward(type) || OnSocialPopupRewardGrant == null)
            return;
        // The reward is stored in the same frame as the flag that says it was given. If the game is killed, either both are stored or
        // neither is.
        OnSocialPopupRewardGrant(type);
        Stored.SetFlag(Key(type), true);
        HadrixLog.Log(Tag, $"Reward granted for {type}: {GetReward(type)} coins");
        Hadrix.Event("tamber_socials_reward_grant", -1, Params.New().Set("platform", $"{type}").Set("reward", GetReward(type)));
    }

    static SocialButtonData? Find(SocialMediaType type) => GetActiveButtons().FirstOrDefault(button => button.Type == type);

    static string Key(SocialMediaType type) => $"social_reward_{type}";
}

public enum SocialMediaType { Instagram, Facebook, TikTok, Reddit, Unknown }

/// <summary>The pages on social networks that the publisher invites the player to follow.</summary>
public sealed class SocialButtonList
{
    public SocialButtonData[] buttons = [];
}

public sealed class SocialButtonData
{
    /// <summary>The name of the social network. It doesn't matter whether the letters are upper or lower case.</summary>
    public string name = "";

    public string url = "";
    public bool active;
    public int reward;

    internal SocialMediaType Type =>
        Enum.TryParse<SocialMediaType>(name, ignoreCase: true, out var type) && Enum.IsDefined(type) && !char.IsDigit(name[0])
        ? type : SocialMediaType.Unknown;

    internal bool IsUsable => active && url != "" && Type != SocialMediaType.Unknown;
    internal int Coins => Math.Max(0, reward);
}
