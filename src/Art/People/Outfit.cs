namespace CoachHop.Art;

/// <summary>
/// What people wear on the chest and around the neck, over clothes in the colour of their seat. Each vehicle has something of its own for
/// its ordinary passengers.
/// </summary>
public enum Outfit
{
    /// <summary>A patch on the chest, for everybody else.</summary>
    Patch,
    Hoodie,
    Cardigan,
    Satchel,
    Checks,
    Dungarees,
    Kerchief,
    Reflector,
    BowTie,
    Garland,
    Wings,
    Tie,
    ShoulderBag,
    Headphones,
    Ticket,
    SailorCollar,
    Muffler,
    Camera,
    Stripes,
    FurCollar,
    Ruff,
}
