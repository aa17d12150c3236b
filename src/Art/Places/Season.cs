namespace CoachHop.Art;

/// <summary>How the street is dressed, in the order of the stored numbers.</summary>
public enum Season
{
    Usual,
    Summer,
    Autumn,
    Winter,
}
