using System.Globalization;
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Social;

/// <summary>
/// Shows the portraits and names of players. When the player chooses a new portrait or name, their own row shows it immediately.
/// </summary>
static class Faces
{
    /// <summary>Returns a player's portrait, or the first of all portraits if the stored number is unknown.</summary>
    public static Portrait PortraitOf(BoardPlayer who) =>
        Portrait.Of(int.TryParse(who.profilePicture, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0);

    public static FramedPortrait Put(SceneObject parent, BoardPlayer who, float size, bool isYou = false) => isYou
        ? OwnFace.Put(parent, size)
        : Ui.Portrait(parent, PortraitOf(who), who.status, BadgeSettings.IsOn ? who.badge : UserProfile.NoBadge, size);

    public static Label AddName(SceneObject parent, BoardPlayer who, TextStyle style, bool isYou)
    {
        var name = Ui.Label(parent, isYou ? UserProfileManager.Name : who.playerName, style: style with { IsRichText = false });
        return isYou ? name.BindText(() => UserProfileManager.Name) : name;
    }
}
