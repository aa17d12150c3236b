namespace CoachHop.Art;

/// <summary>
/// What the people of a vehicle wear on the chest and around the neck, over clothes in the colour of their seat. Each vehicle has its own.
/// </summary>
public enum Outfit
{
    Patch,
    Buttons,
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
