using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Shows a player's portrait with the frame and the badge that the player wears.</summary>
public sealed class FramedPortrait : Component
{
    /// <summary>
    /// Size of the badge and its position from the middle of the portrait, relative to the size of the face in its plain frame.
    /// </summary>
    const float BadgeSize = 0.56f, BadgeX = 0.44f, BadgeY = -0.34f;

    /// <summary>Size of the face inside a laurel frame, relative to the size of the whole portrait.</summary>
    const float SizeInWreath = 0.875f;

    Image? frame, face, badge;

    /// <summary>
    /// The number of the laurel frame, which players win in the Champions League. Any other number shows the plain frame.
    /// </summary>
    public const int LaurelFrame = 10;

    /// <summary>The colour of the plain frame.</summary>
    public Tone Tone { get; set; } = Tone.Blue;

    /// <param name="frameNumber"><see cref="LaurelFrame"/> for the laurel frame, or any other number for the plain frame.</param>
    /// <param name="badgeNumber">The number of a badge in <see cref="Badges"/>. Any other number, such as -1, shows no badge.</param>
    public FramedPortrait Show(Portrait who, int frameNumber = 0, int badgeNumber = -1)
    {
        var size = Owner.Box!.Size.X;
        var hasLaurel = frameNumber == LaurelFrame;
        var within = hasLaurel ? size * SizeInWreath : size;
        Put(ref frame, hasLaurel ? WidgetPictures.Laurel(Tone.Yellow, Tone.Purple, within) : WidgetPictures.PortraitFrame(Tone, within));
        Put(ref face, WidgetPictures.Face(who, within));
        var hasBadge = badgeNumber is >= 0 and < Badges.Count;
        if (hasBadge)
            Put(ref badge, Badges.Of(badgeNumber, within * BadgeSize)).At(within * BadgeX, within * BadgeY);
        badge?.Owner.IsActive = hasBadge;
        return this;
    }

    Image Put(ref Image? image, Picture picture)
    {
        image ??= Ui.Picture(Owner, picture).At(0, 0);
        image.Picture = picture;
        image.Owner.Box!.Size = new(picture.SolidArea.Width, picture.SolidArea.Height);
        return image;
    }
}
