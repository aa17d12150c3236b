using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

partial class UserProfileManager
{
    const string Key = "UserProfileData";

    static Preferences Stored => World.Current.Preferences;

    /// <summary>As it is stored. Read it as often as you like, and change it by <see cref="Change"/> alone.</summary>
    static UserProfile Profile
    {
        get
        {
            var (text, read) = (Stored.GetString(Key), World.Current.Shared<Read>());
            if (!ReferenceEquals(read.Text, text))
                (read.Text, read.Profile) = (text, VeskoJSON.FromJson<UserProfile>(text));
            return read.Profile;
        }
    }

    /// <summary>The services know all that was chosen.</summary>
    static bool IsTold
    {
        get => !Stored.GetFlag("player_social_changed_nextSession");
        set => Stored.SetFlag("player_social_changed_nextSession", !value);
    }

    static void Change(Action<UserProfile> change)
    {
        change(Profile);
        Stored.SetRecord(Key, Profile);
        EventBus.Instance.Fire(new ProfileChanged());
    }

    /// <summary>The record that a text stands for, so that rows and signs can ask in every frame.</summary>
    sealed class Read
    {
        public string Text = "";
        public UserProfile Profile = new();
    }
}
