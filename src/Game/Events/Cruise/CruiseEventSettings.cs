namespace CoachHop.Game.Events;

public sealed class CruiseEventSettings
{
    /// <summary>Levels before the league from which on the menu counts down to it.</summary>
    public int levelToShowButton = 50;

    /// <summary>The cruise's contest at the services.</summary>
    public int tournamentID = 6;

    /// <summary>By which the compasses of a win are multiplied, for the first, second … one in a row.</summary>
    public List<int> multipliersValues = [1, 5, 10, 20, 100];

    internal bool MakesSense => tournamentID > 0 && multipliersValues.Count > 0 && multipliersValues.TrueForAll(value => value > 0);
}
