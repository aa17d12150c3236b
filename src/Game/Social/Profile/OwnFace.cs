using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>The player's own portrait with frame and badge, as others see it. It shows every new choice immediately.</summary>
public sealed class OwnFace : Component
{
    Face face = null!;

    /// <param name="frame">The colour of the plain frame.</param>
    public static Face Put(SceneObject parent, float size, Tone? frame = null)
    {
        var face = Ui.Portrait(parent, UserProfileManager.Portrait, frame, size);
        face.Owner.Add<OwnFace>(own => own.face = face);
        return face;
    }

    protected override void OnCreate()
    {
        Show();
        this.Listen<ProfileChanged>(Show);
    }

    void Show() => face.Show(UserProfileManager.Portrait, UserProfileManager.Frame, 
        BadgeSettings.IsOn ? UserProfileManager.Badge : UserProfile.NoBadge);
}
