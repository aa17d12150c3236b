namespace CoachHop.Game.Board;

/// <summary>The four sides of a cell. Their order decides which way the older path search finds.</summary>
public enum Side
{
    Front,
    Right,
    Left,
    Behind,
}

public static class Sides
{
    /// <summary>
    /// The side on which a seat with this facing has its back. Inside the vehicle, passengers step over it only onto four-seat pieces.
    /// </summary>
    public static Side Back(int facing) => facing switch
    {
        0 => Side.Behind,
        1 => Side.Left,
        2 => Side.Front,
        _ => Side.Right,
    };
}
