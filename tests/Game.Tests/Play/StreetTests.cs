using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;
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

    /// <summary>In such windows tiles of grass once lay a pixel apart.</summary>
    [Theory]
    [InlineData(630, 350)]
    [InlineData(714, 394)]
    public void Nothing_shines_through_the_grass_beside_a_street(int width, int height)
    {
        Test.World.View.Resize(width, height);
        finger.Play(1);
        Assert.Equal(Grass(SKColors.Black), Grass(SKColors.White));

        SKColor[] Grass(SKColor behind)
        {
            Test.World.Screen.Background = behind;
            using var picture = SKBitmap.Decode(Test.Picture());
            return [.. picture.Pixels.Where((_, i) => i % width > width * 0.97f)];
        }
    }

    /// <summary>The first in line shows his colour also where he would be covered.</summary>
    [Theory]
    [InlineData(92, "elderly in teal, Patch")]
    [InlineData(113, "driver in navy, Patch")]
    [InlineData(671, "covered")]
    public void The_menu_shows_those_who_wait_in_the_level(int level, string special)
    {
        LevelSchedule.GoTo(level);
        Test.Open("Main");
        Test.Run(0.5);
        var waiting = Test.World.FindAll<WaitingPassenger>().OrderBy(one => one.Number)
            .Select(one => Tell(one.Person, one.Clothes, one.Outfit, one.IsCovered)).ToList();
        MainControl.instance!.OpenLevel();
        Test.RunUntil(() => CustomerControl.instance?.Passenger(4) != null, 5, "The level");
        var inLine = Enumerable.Range(0, 5).Select(place => CustomerControl.instance!.Passenger(place)!)
            .Select(one => Tell(one.Look.Person, SeatLook.ToneOf(one.colorNumber), one.Outfit, one.locked));
        Assert.Equal(inLine, waiting);
        Assert.Contains(special, waiting);

        static string Tell(Look person, Tone clothes, Outfit outfit, bool isCovered) =>
            isCovered ? "covered" : $"{person.Name} in {clothes.Name}, {outfit}";
    }

    /// <summary>Short, long and wide ones, with the number of a design for each.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    [InlineData(9)]
    [InlineData(12)]
    [InlineData(82)]
    public void The_row_of_vehicles_leaves_the_one_in_play_free(int level)
    {
        finger.Play([level, 2, 2], 600);
        var row = Display.stageLevelUI.mainParent.Child("Plate")!;
        var vehicle = finger.Panel.Vehicle;
        var bow = Test.World.Find<Camera>()!.ToCanvas(new(vehicle.MaxX, 0, vehicle.Front));
        Assert.True(row.Position.X - row.Box!.Size.X / 2 * row.Parent!.LocalScale.X > bow.X || row.Position.Y > bow.Y + 48);
    }

    /// <summary>A limousine's line stands near the middle of the window, a coach's at its edge.</summary>
    [Theory]
    [InlineData(11)]
    [InlineData(12)]
    public void The_banner_of_a_row_leaves_the_line_free(int level)
    {
        finger.Play([level, 2, 2], 600);
        Test.Run(0.5);
        var banner = Test.Find("Level banner");
        var last = Level.customerControl.Slot(0, Level.customerControl.SeenCount(0));
        var line = Test.World.Find<Camera>()!.ToCanvas(new(last.X, 0, last.Y));
        const int halfAPerson = 50;
        Assert.True(banner.Position.X + banner.Box!.Size.X / 2 * banner.LocalScale.X < line.X - halfAPerson);
    }

    /// <summary>There is room for it behind a minibus, but none behind the long tail of a convertible.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(82, false)]
    public void The_next_vehicle_can_be_known_or_isnt_seen(int level, bool isSeen)
    {
        const float enough = 80;
        finger.Play([level, 4], 600);
        Assert.Equal(isSeen, Seen() > enough);
        Assert.True(isSeen || Seen() < 0);
        // A higher window has room for it.
        Test.World.View.Resize(480, 1040);
        Test.Run(0.1);
        Assert.True(Seen() > enough);

        float Seen()
        {
            var (next, shelf) = (Level.WaitingVehicles[0], Test.Find("Shelf"));
            var front = Test.World.Find<Camera>()!.ToCanvas(next.Owner.Position + new Vector3(0, 0, next.Vehicle.Front)).Y;
            return front - Test.CentreOf(shelf).Y - shelf.Box!.Size.Y / 2;
        }
    }

    [Fact]
    public void Nobody_changes_clothes_when_the_next_vehicle_comes()
    {
        const int van = 1, bus = 2;
        finger.Play([van, bus], 600);
        var last = Level.customerControl.Waiting.Last();
        Assert.Equal(Bodies.OutfitOf(finger.Panel.Vehicle), last.Outfit);
        finger.Solve(van);
        Test.RunUntil(() => Level.levelNumber == bus && !Level.busMoving, 20, "The next vehicle");
        Assert.Same(last, Level.customerControl.Waiting.Last());
        Assert.NotEqual(Bodies.OutfitOf(finger.Panel.Vehicle), last.Outfit);
    }

    [Fact]
    public void The_dark_that_takes_a_metro_has_gone_when_the_next_vehicle_arrives()
    {
        const int metro = 25, bus = 2;
        finger.Play([metro, bus], 600).Solve(metro);
        Test.RunUntil(() => Test.World.Find<Fog>() != null, 5, "The dark");
        Test.RunUntil(() => Level.levelNumber == bus && !Level.busMoving, 20, "The next vehicle");
        Assert.Null(Test.World.Find<Fog>());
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
