namespace CoachHop.Art;

/// <summary>
/// Jackets, bags, ties and the like, which people wear over their coloured clothes. Each kind of vehicle has an outfit of its own for
/// ordinary passengers.
/// </summary>
public enum Outfit
{
    /// <summary>A patch on the chest, for people without any other outfit.</summary>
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
