using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

partial class UserProfileManager
{
    const string Key = "UserProfileData";

    static Preferences Stored => World.Current.Preferences;

    /// <summary>
    /// The stored profile. Change it only through <see cref="Change"/>, which also stores it and raises <see cref="ProfileChanged"/>.
    /// </summary>
    static UserProfile Profile => StoredRecords.Read<UserProfile>(Key) ?? new();

    /// <summary>
    /// Whether the player has had the lesson about badges. Before that, the player doesn't wear the badge that the services have stored.
    /// </summary>
    public static bool KnowsBadges
    {
        get => Stored.GetFlag("BadgeTutorialShown");
        set => Stored.SetFlag("BadgeTutorialShown", value);
    }

    /// <summary>Whether the player chose a name at a time when the settings allowed only one choice.</summary>
    static bool IsNameFinal
    {
        get => Stored.GetFlag("UserNameChange_OneTime");
        set => Stored.SetFlag("UserNameChange_OneTime", value);
    }

    /// <summary>Whether the services know everything that the player has chosen.</summary>
    static bool IsSynced
    {
        get => !Stored.GetFlag("player_social_changed_nextSession");
        set => Stored.SetFlag("player_social_changed_nextSession", !value);
    }

    static void Change(Action<UserProfile> change)
    {
        var profile = Profile;
        change(profile);
        StoredRecords.Write(Key, profile);
        EventBus.Instance.Fire(new ProfileChanged());
    }
}
