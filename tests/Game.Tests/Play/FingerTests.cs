using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Play;
using CoachHop.Game.Tests.Board;

namespace CoachHop.Game.Tests.Play;

/// <summary>For tests that play levels. Each begins in the menu of a game of its own.</summary>
public abstract class FingerTests : IDisposable
{
    private protected Finger finger = new();

    /// <summary>The last number that <see cref="Design"/> has given.</summary>
    private protected int lastId = 80000;

    public void Dispose() => finger.Dispose();

    private protected TestWorld Test => finger.Test;
    private protected Preferences Stored => Test.World.Preferences;
    private protected Manager Level => finger.Manager;
    private protected static UIManager Display => UIManager.instance!;

    /// <summary>The title of the page in front.</summary>
    private protected static string? Page => Ui.OpenPage?.Title?.Text;

    /// <summary>A design of the short notation in the minibus, whose rows have five cells with the expander's.</summary>
    private protected LevelDesign Design(string line, params string[] seats)
    {
        var design = TestBoard.Design(line, seats);
        (design.ID, design.seatPanelNumber) = (++lastId, 1);
        return design;
    }

    /// <summary>The red passenger reaches his seat only when that is moved from cell 2 to 7; the blue one comes after him.</summary>
    private protected LevelDesign OneMove()
    {
        var design = Design("red blue", "2 red", "16 blue");
        design.obstacleList = [new() { seatAreaNumber = 1 }, new() { seatAreaNumber = 3 }];
        return design;
    }
}
