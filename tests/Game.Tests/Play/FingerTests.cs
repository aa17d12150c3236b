using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Play;
using CoachHop.Game.Tests.Board;

namespace CoachHop.Game.Tests.Play;

/// <summary>The base of tests that play levels. Each test begins in the menu of a game of its own.</summary>
public abstract class FingerTests : IDisposable
{
    private protected Finger finger = new();

    /// <summary>The ID of the last design that <see cref="Design"/> has made.</summary>
    private protected int lastId = 80000;

    public void Dispose() => finger.Dispose();

    private protected TestWorld Test => finger.Test;
    private protected Preferences Stored => Test.World.Preferences;
    private protected Manager Level => finger.Manager;
    private protected static UIManager Display => UIManager.instance!;

    /// <summary>The title of the open page, or null if no page is open.</summary>
    private protected static string? Page => Ui.TopPage?.Title?.Text;

    /// <summary>
    /// Makes a level in the minibus from the short texts that <see cref="TestBoard"/> explains. A row of the minibus has five cells,
    /// including the one in the extra column.
    /// </summary>
    private protected LevelDesign Design(string line, params string[] seats)
    {
        var design = TestBoard.Design(line, seats);
        design.ID = ++lastId;
        design.seatPanelNumber = 1;
        return design;
    }

    /// <summary>
    /// Makes a level that can be won with one move: the red passenger can reach the red seat only after it has been moved from cell 2 to
    /// cell 7. The blue passenger then follows.
    /// </summary>
    private protected LevelDesign OneMove()
    {
        var design = Design("red blue", "2 red", "16 blue");
        design.obstacleList = [new() { seatAreaNumber = 1 }, new() { seatAreaNumber = 3 }];
        return design;
    }
}
