/*
 * Builds example scenes with fixed states instead of a player's progress. OpenScene makes a page,
 * lets the given method fill it and only then opens it. The scene methods get a root element from
 * a Build call and add their parts to that.
 */
using CoachHop.Art;

namespace CoachHop.Game.Gallery;

// The scenes at the top of the events' pages.
public static partial class Drawings
{
    /// <summary>
    /// Tower and Stairs take one tone per floor by index, so there must be at least three.
    /// </summary>
    static readonly Tone[] floors = [Tone.Purple, Tone.Orange, Tone.Yellow];

    static void OpenScene(Tone tone, Action<Page> build)
    {
        var page = Ui.Page("A scene", tone);
        build(page);
        page.Open();
    }

    static void Ship(Page page)
    {
        var ship = MissionShip.Build(page);
        // The decks show three states: 0 is neither shown nor locked, 1 is shown, 2 is locked.
        for (var i = 0; i < 3; i++)
            MissionShip.AddDeck(ship, i, isShown: i == 1, isLocked: i == 2);
    }

    static void Jars(Page page)
    {
        var shop = CandyShop.Build(page);
        // The last argument falls from 1 through 0.55 to 0.1.
        for (var i = 0; i < 3; i++)
            CandyShop.AddJar(shop, i, isShown: i == 1, isLocked: i == 2, 1 - i * 0.45f);
    }

    static void Steps(Page page)
    {
        var steps = LeagueSteps.Build(page, city: 0);
        LeagueSteps.AddLast(steps);
        for (var i = 0; i < 5; i++)
            LeagueSteps.Add(steps, i, isShown: i == 1, i == 0 ? Icon.OpenWoodenChest : Icon.Chest);
    }

    static void Tower(Page page)
    {
        var sky = TreasureTower.Build(page);
        Ui.UnscaledPicture(sky, TreasureTower.Foot(Tone.Purple)).At(TreasureTower.TowerX, TreasureTower.BaseHeight, 0.5f, 0);
        for (var i = 0; i < 3; i++)
        {
            // Floors are placed by their middle, hence the added half: floor 1 lies 1.5 floor
            // heights above the base.
            var middle = TreasureTower.BaseHeight + (i + 0.5f) * TreasureTower.FloorHeight;
            Ui.UnscaledPicture(sky, TreasureTower.Floor(floors[i], i + 1, i)).At(TreasureTower.TowerX, middle, 0.5f, 0);
        }
        Ui.UnscaledPicture(sky, TreasureTower.Roof)
            .At(TreasureTower.TowerX, TreasureTower.BaseHeight + 3 * TreasureTower.FloorHeight + 12, 0.5f, 0);
        Ui.UnscaledPicture(sky, TreasureTower.Rider(Portrait.You)).At(TreasureTower.BasketX, 300, 0.5f, 0);
    }

    static void Stairs(Page page)
    {
        var tree = StairTree.Build(page);
        for (var i = 0; i < 3; i++)
            Ui.Picture(tree, StairTree.Plank(680, 178, floors[i])).At(0, StairTree.BaseHeight + (i + 0.5f) * 206, 0.5f, 0);
    }
}
