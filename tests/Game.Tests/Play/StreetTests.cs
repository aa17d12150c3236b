using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using SkiaSharp;

namespace CoachHop.Game.Tests.Play;

public class StreetTests : FingerTests
{
    /// <summary>Who leaves the menu in winter doesn't play in summer.</summary>
    [Theory]
    [InlineData(Season.Usual, false)]
    [InlineData(Season.Winter, true)]
    public void A_level_has_the_season_of_the_menu(Season season, bool isWhite)
    {
        Stored.SetInt("LoadingSkinNumber", (int)season);
        Test.World.View.Resize(1280, 800);
        finger.Play(1);
        using var picture = SKBitmap.Decode(Test.Picture());
        // Beside the street there is either grass or snow, and now and then a tree.
        var white = Enumerable.Range(0, 400).Count(i => picture.GetPixel(picture.Width - 1 - i % 50, i * 2) is { Red: > 200, Blue: > 200 });
        Assert.Equal(isWhite, white > 200);
    }

    /// <summary>Short and long ones, with the number of a design for each.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    [InlineData(9)]
    [InlineData(82)]
    public void The_row_of_vehicles_leaves_the_one_in_play_free(int level)
    {
        finger.Play([level, 2, 2], 600);
        var row = Display.stageLevelUI.mainParent.Child("Plate")!;
        var vehicle = finger.Panel.Vehicle;
        var bow = Test.World.Find<Camera>()!.ToCanvas(new(vehicle.MaxX, 0, vehicle.Front));
        Assert.True(row.Position.X - row.Box!.Size.X / 2 * row.Parent!.LocalScale.X > bow.X || row.Position.Y > bow.Y + 48);
    }

    /// <summary>The second one is wider than the first.</summary>
    [Fact]
    public void Each_vehicle_of_a_row_finds_the_pavement_where_it_has_it_alone()
    {
        Stored.SetInt("LEVEL", 40);
        Lessons.LearnAll();
        const int van = 1, bus = 2;
        finger.Play(bus).Rest();
        using var alone = SKBitmap.Decode(Test.Picture());

        finger.Play([van, bus], 600).Solve(van);
        Test.RunUntil(() => Level.levelNumber == bus && !Level.busMoving, 20, "The next vehicle");
        using var inRow = SKBitmap.Decode(Test.Picture());

        var belowTheLine = alone.Height * 5 / 6;
        for (var x = alone.Width * 2 / 3; x < alone.Width; x++)
            Assert.Equal(alone.GetPixel(x, belowTheLine), inRow.GetPixel(x, belowTheLine));
    }
}
