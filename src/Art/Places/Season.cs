namespace CoachHop.Art;

/// <summary>The seasons in which a street can be shown. Their numbers are stored, so their order must not change.</summary>
public enum Season
{
    Usual,
    Summer,
    Autumn,
    Winter,
}
