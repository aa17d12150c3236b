using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>
/// Draws a passenger. When the passenger is on a seat, <see cref="SeatLook"/> calls this class to draw them between the cushion and the
/// backrest.
/// </summary>
public sealed class CustomerLook : Drawable
{
    /// <summary>
    /// Distance from the middle of a cell down to the feet of a passenger who stands on it, in picture units. This way standing passengers
    /// fill the cell as much as sitting ones do.
    /// </summary>
    const float FeetOffset = 40;

    const int Poses = 8, Moods = 7;

    readonly Picture?[] bodies = new Picture?[4 * Poses], heads = new Picture?[4 * Moods], hats = new Picture?[4];
    (bool Locked, bool Signs) drawnFor;
    Picture? ring, longHair;

    public Customer Customer { get; internal set; } = null!;

    public Look Person { get; private set; } = null!;

    /// <summary>Returns what the person at a place in the current level's line looks like.</summary>
    public static Look PersonOf(int color, int place) => color switch
    {
        CustomerF.Driver => Look.Driver,
        CustomerF.Elderly => Look.Elderly,
        _ => Look.ForPassenger(LevelManager.CurrentLevel, place),
    };

    /// <summary>
    /// Returns what a passenger wears over their clothes, which have the colour of their seat. It depends on the vehicle, except for
    /// drivers and elderly passengers.
    /// </summary>
    public static Outfit OutfitOf(int color, Vehicle vehicle) =>
        color is CustomerF.Driver or CustomerF.Elderly ? Outfit.Patch : Bodies.OutfitOf(vehicle);

    /// <summary>A picture of the cheering passenger from the front, to be shown on a page.</summary>
    public Picture Cheering => People.Of(Person, Tone, 2, Pose.Cheer, mood: Mood.Joy, outfit: Customer.Outfit);

    Tone Tone => Customer.locked ? Tone.Grey : SeatLook.ToneOf(Customer.colorNumber);

    public override void Draw(Painter painter)
    {
        if (Customer.Seat != null || Customer.IsOutOfSight)
            return;
        if (Customer.IsNext)
            painter.Draw(ring ??= People.Ring(Tone), 0, FeetOffset);
        painter.DrawShadow(People.Shadow, 0, FeetOffset);
        DrawOn(painter, 0, 0, 0);
    }

    /// <summary>Draws the passenger as part of another object, such as a seat: at this point and turned by this angle in degrees.</summary>
    internal void DrawOn(Painter painter, float x, float y, float turn)
    {
        Refresh();
        var (facing, gaze, pose, mood, hop) = Customer.Appearance;
        y += (pose is Pose.Sit or Pose.SitCheer ? 0 : FeetOffset) - hop;
        ref var body = ref bodies[facing * Poses + (int)pose];
        if (Customer.locked)
        {
            painter.Draw(body ??= People.Hidden(facing, pose), x, y, 1, turn);
            return;
        }
        var (sin, cos) = turn == 0 ? (0, 1) : MathF.SinCos(turn * MathF.PI / 180);
        var neck = People.Neck(facing, pose);
        var headX = x + neck.X * cos - neck.Y * sin;
        var headY = y + neck.X * sin + neck.Y * cos;
        if (gaze == 2 && longHair != null)
            painter.Draw(longHair, headX, headY, 1, turn);
        painter.Draw(body ??= People.Body(Person, Tone, facing, pose, drawnFor.Signs, Customer.Outfit), x, y, 1, turn);
        ref var head = ref heads[gaze * Moods + (int)mood];
        painter.Draw(head ??= People.Head(Person, gaze, mood), headX, headY, 1, turn);
        if (Customer.Hat is { } hat)
            painter.Draw(hats[gaze] ??= People.WornHat(hat, Tone, gaze), headX, headY, 1, turn);
    }

    protected override void OnCreate()
    {
        Person = PersonOf(Customer.colorNumber, Customer.Number);
        longHair = People.LongHair(Person);
        DepthBias = FeetOffset / Camera.PictureUnit;
    }

    /// <summary>Drops outdated pictures, after the passenger's colour was revealed or colour symbols were switched on or off.</summary>
    void Refresh()
    {
        var wanted = (Customer.locked, StoredPreferencesManager.HasSymbols);
        if (wanted == drawnFor)
            return;
        Array.Clear(bodies);
        drawnFor = wanted;
        ring = null;
    }
}
