namespace CoachHop.Game.Events;

public sealed class CruiseEventSettings
{
    /// <summary>Wins that are left before the league when the menu begins to count them down.</summary>
    public int levelToShowButton = 50;

    /// <summary>The number of the cruise's contest at the services.</summary>
    public int tournamentID = 6;

    /// <summary>
    /// The compasses of a win are multiplied by these numbers: by the first one for the first win in a row, and so on. The last one also
    /// applies to all further wins.
    /// </summary>
    public List<int> multipliersValues = [1, 5, 10, 20, 100];

    internal bool MakesSense => tournamentID > 0 && multipliersValues.Count > 0 && multipliersValues.TrueForAll(value => value > 0);
}
