using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

partial class UserProfileManager
{
    const string Key = "UserProfileData";

    static Preferences Stored => World.Current.Preferences;

    /// <summary>Change it by <see cref="Change"/> alone.</summary>
    static UserProfile Profile => KeptText.Read<UserProfile>(Key) ?? new();

    /// <summary>The player has been told of badges. Until then none is worn.</summary>
    public static bool KnowsBadges
    {
        get => Stored.GetFlag("BadgeTutorialShown");
        set => Stored.SetFlag("BadgeTutorialShown", value);
    }

    /// <summary>The player has chosen a name while that was allowed only once.</summary>
    static bool IsNameFinal
    {
        get => Stored.GetFlag("UserNameChange_OneTime");
        set => Stored.SetFlag("UserNameChange_OneTime", value);
    }

    /// <summary>The services know all that was chosen.</summary>
    static bool IsTold
    {
        get => !Stored.GetFlag("player_social_changed_nextSession");
        set => Stored.SetFlag("player_social_changed_nextSession", !value);
    }

    static void Change(Action<UserProfile> change)
    {
        var profile = Profile;
        change(profile);
        KeptText.Write(Key, profile);
        EventBus.Instance.Fire(new ProfileChanged());
    }
}
