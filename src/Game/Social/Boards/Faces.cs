using System.Globalization;
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Social;

/// <summary>How a player looks to others.</summary>
static class Faces
{
    /// <summary>A number outside the table means the first of all.</summary>
    public static Portrait Of(BoardPlayer who) =>
        int.TryParse(who.profilePicture, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && number < Portrait.All.Count
            ? Portrait.All[number]
            : Portrait.All[0];

    public static Image Put(SceneObject parent, BoardPlayer who, float size) => Ui.Portrait(parent, Of(who), size: size);
}
