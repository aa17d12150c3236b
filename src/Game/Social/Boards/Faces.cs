using System.Globalization;
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Social;

/// <summary>How a player looks to others.</summary>
static class Faces
{
    /// <summary>A number outside the table means the first of all.</summary>
    public static Portrait Of(BoardPlayer who) =>
        Portrait.Of(int.TryParse(who.profilePicture, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0);

    public static Face Put(SceneObject parent, BoardPlayer who, float size) =>
        Ui.Portrait(parent, Of(who), who.status, BadgeSettings.IsOn ? who.badge : UserProfile.NoBadge, size);
}
