/*
 * Builds the race from the racers that CanoeClash.Advance returns, and goes back to the menu if
 * there are none. Water, finish and display all follow the same fleet, so the fleet is created
 * before they are set up.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Events;

namespace CoachHop.Game.Scenes;

/// <summary>The scene that shows a canoe race on its river.</summary>
static class CanoeRace
{
    public static void Build()
    {
        var racers = CanoeClash.Advance();
        if (racers.Count == 0)
        {
            // The player hasn't joined a canoe race.
            World.Current.Scenes.Load("Main");
            return;
        }
        var river = Ui.Canvas("River", Layer.Street);
        var water = Ui.Element(river, "Water", 0, 0);
        var fleet = Ui.Element(river, "Canoes", 0, 0).Add<CanoeFleet>(it => (it.Goal, it.Racers) = (CanoeClash.Goal, racers));
        water.Add<CanoeRiver>(it =>
        {
            // Keeps the index within the stages: if there were 3, a Stage of 3 would give 2.
            it.Stage = Math.Min(CanoeClash.Stage, CanoeClash.StageCount - 1);
            it.Goal = CanoeClash.Goal;
            it.Fleet = fleet;
        });
        var finish = Ui.Element(river, "Finish", 0, 0).Add<CanoeFinish>(it => (it.Goal, it.Fleet) = (CanoeClash.Goal, fleet));
        CanoeDisplay.Build(Ui.Canvas("Display"), fleet, finish);
    }
}
