namespace CoachHop.Game.Events;

public sealed class CruiseEventSettings
{
    /// <summary>
    /// The menu counts down the wins that the player still needs for the Champions League, once there are only this many.
    /// </summary>
    public int levelToShowButton = 50;

    /// <summary>The number by which the services know the cruise contest.</summary>
    public int tournamentID = 6;

    /// <summary>
    /// Compasses, the points of the cruise contest, are multiplied by these numbers: by the first one for the first win in a row, and so
    /// on. The last one also applies to all further wins.
    /// </summary>
    public List<int> multipliersValues = [1, 5, 10, 20, 100];

    internal bool IsValid => tournamentID > 0 && multipliersValues.Count > 0 && multipliersValues.TrueForAll(value => value > 0);
}
