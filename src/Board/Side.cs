namespace CoachHop.Board;

/// <summary>The four sides of a cell, in the order in which the older path search tries them.</summary>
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
    /// The side on which a seat that faces this way has its backrest. Passengers inside the vehicle can't step over a backrest, except onto
    /// four-seat pieces.
    /// </summary>
    public static Side BackrestSide(int facing) => facing switch
    {
        0 => Side.Behind,
        1 => Side.Left,
        2 => Side.Front,
        _ => Side.Right,
    };
}
