using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>The player's own portrait with frame and badge, as others see it. It shows every new choice immediately.</summary>
public sealed class OwnFace : Component
{
    FramedPortrait portrait = null!;

    /// <param name="frame">The colour of the plain frame.</param>
    public static FramedPortrait Put(SceneObject parent, float size, Tone? frame = null)
    {
        var portrait = Ui.Portrait(parent, UserProfileManager.Portrait, frame, size);
        portrait.Owner.Add<OwnFace>(own => own.portrait = portrait);
        return portrait;
    }

    protected override void OnCreate()
    {
        Show();
        this.Listen<ProfileChanged>(Show);
    }

    void Show() => portrait.Show(UserProfileManager.Portrait, UserProfileManager.Frame,
        BadgeSettings.IsOn ? UserProfileManager.Badge : UserProfile.NoBadge);
}
