namespace CoachHop.Art;

/// <summary>The decoration on the backrests of a vehicle's seats. Many vehicles share the ordinary <see cref="Pad"/>.</summary>
public enum SeatTrim
{
    /// <summary>A white pad for the head.</summary>
    Pad,
    Studs,
    Hazard,
    Piping,
    Star,
    Cloth,
    TwinStripes,
    Slot,
    Diamonds,
}
