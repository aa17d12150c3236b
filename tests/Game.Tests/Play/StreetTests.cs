/*
 * Checks what the player sees around the vehicles: ground, passengers, markers, banner and the
 * next vehicle. Some tests take a picture and compare pixels. Others project a point of the world
 * onto the canvas with the camera and compare it with the edges of a sign there, where X grows to
 * the right and Y upwards. Where a second vehicle matters, the test solves the first and waits
 * until levelNumber has changed and busMoving is false, because positions aren't final before
 * that.
 */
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
    [Theory]
    [InlineData(Season.Usual, false)]
    [InlineData(Season.Winter, true)]
    public void A_level_has_the_same_season_as_the_menu(Season season, bool isWhite)
    {
        Stored.SetInt("LoadingSkinNumber", (int)season);
        // The samples below reach down to row 399 * 2 = 798, so the window has to be high enough
        // for them.
        Test.World.View.Resize(1280, 800);
        finger.Play(1);
        using var picture = SKBitmap.Decode(Test.TakePicture());
        // Beside the street there is either grass or snow, and now and then a tree.
        var white = Enumerable.Range(0, 400).Count(i => picture.GetPixel(picture.Width - 1 - i % 50, i * 2) is { Red: > 200, Blue: > 200 });
        // The 400 samples are spread over the 50 columns at the right edge. More than half must be
        // white, so a few trees don't change the result.
        Assert.Equal(isWhite, white > 200);
    }

    /// <summary>In windows of these sizes, the tiles of grass once had gaps of a pixel between them.</summary>
    [Theory]
    [InlineData(630, 350)]
    [InlineData(714, 394)]
    public void The_grass_beside_a_street_has_no_gaps(int width, int height)
    {
        Test.World.View.Resize(width, height);
        finger.Play(1);
        // The background shines through a gap. If the strip looks the same in front of black and
        // white, there is none.
        Assert.Equal(Grass(SKColors.Black), Grass(SKColors.White));

        SKColor[] Grass(SKColor behind)
        {
            Test.World.Screen.Background = behind;
            using var picture = SKBitmap.Decode(Test.TakePicture());
            // Pixels are stored row by row, so i % width is the column. At a width of 630, the
            // strip is columns 612 to 629.
            return [.. picture.Pixels.Where((_, i) => i % width > width * 0.97f)];
        }
    }

    /// <summary>Level 671 has covered passengers, of whom only the first in line shows a colour.</summary>
    [Theory]
    [InlineData(92, "elderly in teal, Patch")]
    [InlineData(113, "driver in navy, Patch")]
    [InlineData(671, "covered")]
    public void The_menu_shows_the_passengers_who_wait_in_the_next_level(int level, string special)
    {
        LevelSchedule.GoTo(level);
        Test.Open("Main");
        Test.Run(0.5);
        // The list is made immediately, because these passengers belong to the menu, which is left
        // before the comparison.
        var waiting = Test.World.FindAll<WaitingPassenger>().OrderBy(one => one.Number)
            .Select(one => Tell(one.Person, one.Clothes, one.Outfit, one.IsCovered)).ToList();
        MainControl.instance!.OpenLevel();
        // Five passengers are compared, so the one at place 4 has to exist first.
        Test.RunUntil(() => CustomerControl.instance?.Passenger(4) != null, 5, "The level");
        var inLine = Enumerable.Range(0, 5).Select(place => CustomerControl.instance!.Passenger(place)!)
            .Select(one => Tell(one.Look.Person, SeatLook.ToneOf(one.colorNumber), one.Outfit, one.locked));
        Assert.Equal(inLine, waiting);
        // Makes sure that the level still has the special passenger for whose sake it was chosen.
        Assert.Contains(special, waiting);

        // Describes a passenger in words, so that those of the menu and of the level can be
        // compared. A covered one is only "covered", since nobody can see the rest.
        static string Tell(Look person, Tone clothes, Outfit outfit, bool isCovered) =>
            isCovered ? "covered" : $"{person.Name} in {clothes.Name}, {outfit}";
    }

    /// <summary>Each number is a design with a vehicle of a different size: short, long or wide.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    [InlineData(9)]
    [InlineData(12)]
    [InlineData(82)]
    public void The_row_of_markers_for_a_levels_vehicles_does_not_cover_the_vehicle_in_play(int level)
    {
        finger.Play([level, 2, 2], 600);
        var row = Display.stageLevelUI.mainParent.Child("Plate")!;
        var vehicle = finger.Panel.Vehicle;
        // This is the front corner of the vehicle on its right side, at the height of the ground.
        var bow = Test.World.Find<Camera>()!.ToCanvas(new(vehicle.MaxX, 0, vehicle.Front));
        // It's enough if the left edge of the plate is to the right of the corner, or if its
        // middle is more than 48 above it.
        Assert.True(row.Position.X - row.Box!.Size.X / 2 * row.Parent!.LocalScale.X > bow.X || row.Position.Y > bow.Y + 48);
    }

    /// <summary>Passengers wait near the middle of the window beside a limousine, and at its edge beside a coach.</summary>
    [Theory]
    [InlineData(11)]
    [InlineData(12)]
    public void The_banner_of_a_level_with_several_vehicles_does_not_cover_the_waiting_passengers(int level)
    {
        finger.Play([level, 2, 2], 600);
        Test.Run(0.5);
        var banner = Test.Find("Level banner");
        var last = Level.customerControl.Slot(0, Level.customerControl.SeenCount(0));
        // A slot is a point on the ground, so its Y is the depth in the world.
        var line = Test.World.Find<Camera>()!.ToCanvas(new(last.X, 0, last.Y));
        const int halfAPerson = 50;
        Assert.True(banner.Position.X + banner.Box!.Size.X / 2 * banner.LocalScale.X < line.X - halfAPerson);
    }

    [Fact]
    public void The_banner_of_a_level_leaves_a_wide_window_before_it_disappears()
    {
        Test.World.View.Resize(1600, 600);
        finger.Play([11, 2, 2], 600);
        var banner = Test.Find("Level banner");
        var x = 0f;
        // The position is read before each frame runs. After the loop, x is the last one from
        // before the banner disappeared.
        for (; banner.IsAlive; Test.RunFrame())
            x = banner.Position.X;
        // The last frame of the movement isn't seen any more.
        Assert.True(x > Test.World.View.Size.X / 2 * 0.9f);
    }

    /// <summary>There is room for the next vehicle behind a minibus, but not behind the long tail of a convertible.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(82, false)]
    public void The_next_vehicle_is_either_visible_enough_to_be_recognised_or_not_at_all(int level, bool isSeen)
    {
        const float enough = 80;
        finger.Play([level, 4], 600);
        Assert.Equal(isSeen, Seen() > enough);
        // A vehicle that shouldn't be seen must be hidden completely. A strip of 40, for example,
        // fails in both cases: it's too little to recognise and too much to overlook.
        Assert.True(isSeen || Seen() < 0);
        // A taller window has room for the next vehicle.
        Test.World.View.Resize(480, 1040);
        Test.Run(0.1);
        Assert.True(Seen() > enough);

        // Measures how far the front of the next vehicle rises above the top edge of the shelf.
        // The result is negative if the shelf hides it.
        float Seen()
        {
            var next = Level.WaitingVehicles[0];
            var shelf = Test.Find("Shelf");
            var front = Test.World.Find<Camera>()!.ToCanvas(next.Owner.Position + new Vector3(0, 0, next.Vehicle.Front)).Y;
            return front - Test.CentreOf(shelf).Y - shelf.Box!.Size.Y / 2;
        }
    }

    [Fact]
    public void Waiting_passengers_keep_their_clothes_when_the_next_vehicle_comes()
    {
        const int van = 1, bus = 2;
        finger.Play([van, bus], 600);
        var last = Level.customerControl.Waiting.Last();
        // The outfits of the two vehicles must differ, or the last check of this test would fail.
        Assert.Equal(Bodies.OutfitOf(finger.Panel.Vehicle), last.Outfit);
        finger.Solve(van);
        Test.RunUntil(() => Level.levelNumber == bus && !Level.busMoving, 20, "The next vehicle");
        // It has to be the same object, not a new passenger who was created for the second
        // vehicle.
        Assert.Same(last, Level.customerControl.Waiting.Last());
        Assert.NotEqual(Bodies.OutfitOf(finger.Panel.Vehicle), last.Outfit);
    }

    [Fact]
    public void The_darkness_of_a_metro_tunnel_is_gone_when_the_next_vehicle_arrives()
    {
        const int metro = 25, bus = 2;
        finger.Play([metro, bus], 600).Solve(metro);
        // Without this wait, the test would also pass if the tunnel never got dark.
        Test.RunUntil(() => Test.World.Find<Fog>() != null, 5, "The dark");
        Test.RunUntil(() => Level.levelNumber == bus && !Level.busMoving, 20, "The next vehicle");
        Assert.Null(Test.World.Find<Fog>());
    }

    /// <summary>The second vehicle is wider than the first, so the pavement has to be in another place.</summary>
    [Fact]
    public void The_pavement_beside_a_second_vehicle_is_where_it_would_be_without_the_first()
    {
        Stored.SetInt("LEVEL", 40);
        Lessons.SkipAll();
        const int van = 1, bus = 2;
        // This picture shows the bus as the only vehicle. The window keeps its size, so both
        // pictures can be compared pixel by pixel.
        finger.Play(bus).Rest();
        using var alone = SKBitmap.Decode(Test.TakePicture());

        finger.Play([van, bus], 600).Solve(van);
        Test.RunUntil(() => Level.levelNumber == bus && !Level.busMoving, 20, "The next vehicle");
        using var inRow = SKBitmap.Decode(Test.TakePicture());

        // Rows count from the top, so this one is low in the picture. Only its right third is
        // compared, where the pavement is.
        var belowTheLine = alone.Height * 5 / 6;
        for (var x = alone.Width * 2 / 3; x < alone.Width; x++)
            Assert.Equal(alone.GetPixel(x, belowTheLine), inRow.GetPixel(x, belowTheLine));
    }
}
