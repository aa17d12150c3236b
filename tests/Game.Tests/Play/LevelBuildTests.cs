using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Board;
using SkiaSharp;

namespace CoachHop.Game.Tests.Play;

/// <summary>Checks how levels are set up and what they look like before the first move.</summary>
public sealed class LevelBuildTests : FingerTests
{
    const int Aeroplane = 9, CityBus = 11, CarnivalBus = 19;

    [Fact]
    public void A_missing_level_leads_back_to_the_menu_and_costs_no_life()
    {
        NoADSControl.instance!.heartControl.PayForLevel();
        StagedLevelControl.instance!.SetGameData([411, 98765], 60);
        Test.ExpectError("There is no level");
        Test.Open("Game");
        Test.Run(0.5);
        Assert.Equal(("Main", 5), (Test.World.Scenes.Active.Name, Stored.GetInt("Heart")));
    }

    /// <summary>
    /// Of ten levels, such as 20 to 29, at most two have the carnival bus, with at least one level between them. Levels with several
    /// vehicles or with first-class seats keep the city bus.
    /// </summary>
    [Fact]
    public void The_carnival_bus_sometimes_replaces_the_city_bus()
    {
        RemoteConfig.GetInstance().Set("progressive_active", "true");
        int VehicleAt(int level, int stages = 1, string seat = "2 red")
        {
            var design = TestBoard.Design("red", seat);
            design.ID = 83000 + level;
            design.seatPanelNumber = CityBus;
            LevelManager.instance!.Add(design);
            Stored.SetInt("LEVEL", level);
            finger.Play([.. Enumerable.Repeat(design.ID, stages)], 60);
            return finger.Panel.Vehicle.Number;
        }

        Assert.Equal([CityBus, CityBus], [VehicleAt(20, stages: 2), VehicleAt(21, seat: "2 red first")]);
        Assert.Equal([CarnivalBus, CityBus, CarnivalBus], [VehicleAt(25), VehicleAt(26), VehicleAt(27)]);
        // Another try at the level has the carnival bus again, but doesn't count as a further level with that bus.
        StagedLevelControl.instance!.ReplayGame();
        Test.Open("Game");
        Test.Run(0.6);
        Assert.Equal((CarnivalBus, 2, CityBus), (finger.Panel.Vehicle.Number, Stored.GetInt("ProgressiveLevelShown2"), VehicleAt(29)));
    }

    /// <summary>A star on a seat could be mistaken for the symbol of a colour.</summary>
    [Fact]
    public void Vehicles_have_seats_of_different_styles_unless_colours_have_symbols()
    {
        const int partyBus = 14, metro = 25, minivan = 1;
        finger.Play([partyBus, metro, minivan], 600);
        SeatPanel[] vehicles = [finger.Panel, .. Level.WaitingVehicles];
        Assert.Equal([SeatTrim.Star, SeatTrim.Slot, SeatTrim.Pad], vehicles.Select(vehicle => vehicle.Trim));
        StoredPreferencesManager.HasSymbols = true;
        Assert.All(vehicles, vehicle => Assert.Equal(SeatTrim.Pad, vehicle.Trim));
    }

    /// <summary>Without symbols, only the colour shows who may sit on a seat.</summary>
    [Fact]
    public void Seats_have_the_colour_of_their_passengers()
    {
        // With a purple seat in the door, nobody gets in.
        finger.Play(Design("blue green yellow red pink purple orange",
            "0 purple", "7 blue", "8 green", "12 yellow", "13 red", "16 pink", "18 orange"));
        using var picture = SKBitmap.Decode(Test.TakePicture());
        foreach (var seat in Level.sceneSeatList)
        {
            var passenger = Level.customerControl.Passenger(seat.colorNumber)!.Owner.Position;
            Assert.Equal(ToneAt(Test.World.Find<Camera>()!.ToCanvas(passenger)), ToneAt(finger.PointOf(seat.seatNumber)));
        }

        Tone ToneAt(Vector2 point)
        {
            const int reach = 20;
            var at = Test.World.View.ToPixel(point);
            var near = from x in Enumerable.Range((int)at.X - reach, 2 * reach)
                       from y in Enumerable.Range((int)at.Y - reach, 2 * reach)
                       select picture.GetPixel(x, y);
            return Assert.Single(Tone.Passengers.IntersectBy(near, tone => tone.Main));
        }
    }

    /// <summary>
    /// An inner wall stops seats, so the player must see all of it. Seats that are close to the wall or reach past its end could cover it.
    /// </summary>
    [Fact]
    public void Seats_do_not_cover_the_inner_wall_between_them()
    {
        Stored.SetInt("LEVEL", 30);
        Assert.Equal(WallAmong("0 blue"), WallAmong("23 blue", "24 blue", "30 blue triple t1", "31 blue t3"));

        IEnumerable<SKColor> WallAmong(params string[] seats)
        {
            var design = Design("red", seats);
            design.seatPanelNumber = Aeroplane;
            finger.Play(design).Rest();
            using var picture = SKBitmap.Decode(Test.TakePicture());
            var far = Test.World.View.ToPixel(finger.PointOf(24));
            var near = Test.World.View.ToPixel(finger.PointOf(30));
            var middle = (far.X + near.X) / 2;
            return [.. from x in Enumerable.Range((int)middle - 2, 5)
                       from y in Enumerable.Range((int)far.Y, (int)(near.Y - far.Y))
                       select picture.GetPixel(x, y)];
        }
    }

    [Fact]
    public void The_clock_shows_the_whole_seconds_that_are_left()
    {
        finger.Play(411, 150);
        var panel = UIManager.instance!._inGameUpperPanel;
        for (var seconds = 0; seconds <= 150; seconds++)
        {
            panel.SetTimer(seconds, 150);
            Assert.Equal(TimeSpan.FromSeconds(seconds).ToString(@"mm\:ss"), panel.Timer.Get<Label>()!.Text);
        }
    }
}
