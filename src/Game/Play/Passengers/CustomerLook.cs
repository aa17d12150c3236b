using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>Draws a passenger. Once he is on a seat, the seat's look draws him between its cushion and its backrest.</summary>
public sealed class CustomerLook : Drawn
{
    /// <summary>People stand in the lower half of their cell, so that they fill it as much as sitting ones do.</summary>
    const float Feet = 40;

    readonly Picture?[] pictures = new Picture?[4 * 8];
    Picture?[]? hats;
    (bool Locked, bool Signs) drawnFor;
    Picture? ring;

    public Customer Customer { get; internal set; } = null!;

    Tone Tone => Customer.locked ? Tone.Grey : SeatLook.ToneOf(Customer.colorNumber);

    public override void Draw(Painter painter)
    {
        if (Customer.Seat != null || Customer.IsOutOfSight)
            return;
        if (Customer.IsNext)
            painter.Draw(ring ??= People.Ring(Tone), 0, Feet);
        painter.DrawShadow(People.Shadow, 0, Feet);
        DrawOn(painter, 0, 0, 0);
    }

    /// <summary>Draws the passenger around a point of somebody else's picture.</summary>
    internal void DrawOn(Painter painter, float x, float y, float turn)
    {
        var isStanding = Customer.Pose != Pose.Sit;
        painter.Draw(Choose(), x, y + (isStanding ? Feet : 0), 1, turn);
        if (!Customer.locked && Customer.Hat is { } hat)
            painter.Draw((hats ??= new Picture?[pictures.Length])[Index] ??= People.Wear(hat, Tone, Customer.Facing, Customer.Pose),
                x, y + (isStanding ? Feet : 0), 1, turn);
    }

    /// <summary>Every way he can stand, walk or sit has pictures of its own.</summary>
    int Index => Customer.Facing * 8 + (int)Customer.Pose;

    Picture Choose()
    {
        var wanted = (Customer.locked, World.Preferences.GetFlag("BlindMode"));
        if (wanted != drawnFor)
        {
            Array.Clear(pictures);
            (drawnFor, ring) = (wanted, null);
        }
        ref var picture = ref pictures[Index];
        return picture ??= Customer.locked ? People.Hidden(Customer.Facing, Customer.Pose)
            : People.Of(Person, Tone, Customer.Facing, Customer.Pose, wanted.Item2);
    }

    Look Person => Customer.sofer ? Look.Driver : Customer.yasli ? Look.Elderly : Look.Of(Customer.Number);
}
