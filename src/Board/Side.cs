namespace CoachHop.Game.Board;

/// <summary>The four sides of a cell, in the order in which the neighbours of a seat are listed.</summary>
public enum Side
{
    Front,
    Right,
    Left,
    Behind,
}

public static class Sides
{
    /// <summary>Where the back of a seat with this facing is. Only four-seat pieces can be entered from there.</summary>
    public static Side Back(int facing) => facing switch
    {
        0 => Side.Behind,
        1 => Side.Left,
        2 => Side.Front,
        _ => Side.Right,
    };
}
