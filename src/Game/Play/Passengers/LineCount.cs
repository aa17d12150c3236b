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
    internal const float Reach = Height * 0.7f / Camera.PictureUnit;

    /// <summary>
    /// Distance from the middle of the plate with the number of hidden passengers to a little left of the plate, in units of the floor.
    /// </summary>
    internal const float Side = (Width / 2 + 12) / Camera.PictureUnit;

    static readonly Picture plate = WidgetPictures.Pill(Width, Height), person = Icons.Of(Icon.Person, 42);

    Picture? number;
    int shown;

    public CustomerControl Lines { get; internal set; } = null!;
    public int Door { get; internal set; }

    public override void Draw(Painter painter)
    {
        var hidden = Lines.HiddenCount(Door);
        if (hidden <= 0 || World.Find<Camera>() is not { } camera)
            return;
        if (number == null || hidden != shown)
            number = Numbers.Of($"+{shown = hidden}", 42, Tone.Navy.Deep);
        var at = Camera.ToPicture(Lines.Slot(Door, Lines.SeenCount(Door) + CustomerControl.ToCount));
        // Beside a vehicle with an open extra column, the end of the line can be outside the window. The plate stays inside.
        const float free = Side * Camera.PictureUnit;
        at.X = Math.Clamp(at.X, camera.Seen.Left + free, camera.Seen.Right - free);
        painter.Draw(plate, at.X, at.Y);
        painter.Draw(person, at.X - 40, at.Y - 1);
        painter.Draw(number, at.X + 24, at.Y - 2);
    }

    protected override void OnCreate() => DrawLayer = 1;
}
