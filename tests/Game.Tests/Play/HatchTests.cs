using System.Numerics;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.Tests.Board;
using SkiaSharp;

namespace CoachHop.Game.Tests.Play;

/// <summary>Checks what players can see and hear of hatches and blocked cells.</summary>
public sealed class HatchTests : FingerTests
{
    /// <summary>
    /// One hatch covers an empty floor. The other covers a frozen seat, a locked one, a driver's seat, luggage and a blocked cell. Both
    /// must look and sound the same.
    /// </summary>
    [Fact]
    public void A_closed_hatch_does_not_reveal_what_is_below_it()
    {
        var empty = Watch(Design("red green", "1 red", "3 purple"));
        var full = Design("red green", "1 red", "3 purple", "11 blue ice1", "12 green locked", "13 driver");
        full.obstacleList = [new() { seatAreaNumber = 16 }];
        full.seatAreaSettings = [new() { seatAreaNumber = 17, isBlocked = true }];
        var (seen, heard) = Watch(full);
        Assert.Equal(empty.Heard, heard);
        Assert.Equal(empty.Seen, seen);
    }

    (SKColor[] Seen, string Heard) Watch(LevelDesign design)
    {
        int[] cells = [11, 12, 13, 16, 17, 18];
        design.holeObstacles = [TestBoard.Hole("red", 2, cells)];
        finger.Play(design);
        Test.RunUntil(() => finger.Board.Hatches[0].Counts[3] == 1, 5, "The first of two passengers");
        // The spark that flies to the hatch's counter hasn't arrived yet.
        Test.Run(0.1);
        var heard = Clips();
        using var picture = SKBitmap.Decode(Test.TakePicture());
        SKColor[] seen = [.. cells.SelectMany(cell => Enumerable.Range(-40, 80).Select(x => ColorAt(picture, cell, x)))];
        Test.Run(1);
        foreach (var cell in cells)
            Test.Tap(finger.PointOf(cell));
        return (seen, $"{heard}, then {Clips()}");
    }

    /// <summary>Returns the names of the sounds that are playing. Sounds of passengers who sit down are left out, as they vary.</summary>
    static string Clips() => string.Join(' ', SoundManager.instance!.sourceList.Where(source => source.IsPlaying)
        .Select(source => source.Clip!.Name).Where(name => !name.StartsWith("sit")).Order());

    SKColor ColorAt(SKBitmap picture, int cell, float x = 0)
    {
        var point = finger.PointOf(cell);
        var at = (Test.World.View.Size / 2 + new Vector2(point.X + x, -point.Y)) * picture.Width / Test.World.View.Size.X;
        return picture.GetPixel((int)at.X, (int)at.Y);
    }

    [Fact]
    public void The_counters_of_an_opening_hatch_burst_and_its_seats_land_in_smoke()
    {
        var design = Design("red green red", "1 red", "3 green", "12 pink double", "16 green");
        design.holeObstacles = [TestBoard.Hole("red", 1, 11, 12, 13, 16, 17, 18)];
        design.holeObstacles[0].blockSettings.colorCounts[1].count = 1;
        finger.Play(design);
        Test.RunUntil(() => Test.Shows("Sparks"), 10, "The burst");
        Assert.Equal(2, Count("Sparks"));
        Test.RunUntil(() => Test.Shows("Puff"), 4, "The smoke");
        Assert.Equal(3, Count("Puff"));
        Assert.True(Test.World.FindAll<SeatLook>().All(seat => seat.Owner.LocalPosition.Y < 0.01f));

        int Count(string name) => finger.Panel.Owner.GetAllBelow<LoosePieces>().Count(pieces => pieces.Owner.Name == name);
    }

    [Fact]
    public void A_blocked_cell_is_crossed_out_unless_a_hatch_frees_it()
    {
        var design = Design("red", "3 blue", "1 red");
        design.seatAreaSettings = [new() { seatAreaNumber = 8, isBlocked = true }, new() { seatAreaNumber = 13, isBlocked = true }];
        design.holeObstacles = [TestBoard.Hole("red", 1, 13)];
        finger.Play(design);
        finger.Rest();
        Test.Run(1);
        using var picture = SKBitmap.Decode(Test.TakePicture());
        foreach (var (cell, isBlocked) in ((int, bool)[])[(8, true), (13, false)])
            Assert.Equal((isBlocked, !isBlocked), (ColorAt(picture, cell) is { Red: > 200, Green: < 100 }, finger.Board.Fits(0, cell)));
    }
}
