using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>Shows at the end of a line how many more passengers wait there than can be seen.</summary>
public sealed class LineCount : Drawable
{
    const float Width = 150, Height = 66;

    /// <summary>
    /// Distance from the middle of the plate with the number of hidden passengers to a little below the plate, in units of the floor.
    /// </summary>
    internal const float ReachBelow = Height * 0.7f / Camera.PictureUnit;

    /// <summary>
    /// Distance from the middle of the plate with the number of hidden passengers to a little left of the plate, in units of the floor.
    /// </summary>
    internal const float LeftReach = (Width / 2 + 12) / Camera.PictureUnit;

    static readonly Picture plate = WidgetPictures.Pill(Width, Height), person = Icons.Of(Icon.Person, 42);

    Picture? numberPicture;
    int shownNumber;

    public CustomerControl CustomerControl { get; internal set; } = null!;
    public int Door { get; internal set; }

    public override void Draw(Painter painter)
    {
        var hidden = CustomerControl.HiddenCount(Door);
        if (hidden <= 0 || World.Find<Camera>() is not { } camera)
            return;
        if (numberPicture == null || hidden != shownNumber)
        {
            shownNumber = hidden;
            numberPicture = Numbers.Of($"+{hidden}", 42, Tone.Navy.Deep);
        }
        var at = Camera.ToPicture(CustomerControl.Slot(Door, CustomerControl.SeenCount(Door) + CustomerControl.CountDistance));
        // Beside a vehicle with an open extra column, the end of the line can be outside the window. The plate stays inside.
        const float free = LeftReach * Camera.PictureUnit;
        at.X = Math.Clamp(at.X, camera.VisibleArea.Left + free, camera.VisibleArea.Right - free);
        painter.Draw(plate, at.X, at.Y);
        painter.Draw(person, at.X - 40, at.Y - 1);
        painter.Draw(numberPicture, at.X + 24, at.Y - 2);
    }

    protected override void OnCreate() => DrawLayer = 1;
}
