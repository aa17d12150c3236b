namespace CoachHop.Art;

/// <summary>What lies on the backrests of a vehicle's seats. Most vehicles share the ordinary ones.</summary>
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
