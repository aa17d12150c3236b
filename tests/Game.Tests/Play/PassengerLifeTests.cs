/*
 * Runs levels in a simulated world and checks what the passengers' faces, poses and pixels show at
 * chosen moments. A test builds a design, lets the inherited finger play it, lets game time pass
 * with Run or RunUntil, and then reads the result from the level's customerControl. Time adds up
 * within a test, so the order of waits, touches and checks matters. Two tests decode a picture of
 * the window instead and look at pixels, which they find by converting board positions through the
 * view.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.Tests.Board;
using SkiaSharp;

namespace CoachHop.Game.Tests.Play;

/// <summary>Checks how passengers look and behave while the player plays, thinks or reads.</summary>
public sealed class PassengerLifeTests : FingerTests
{
    /// <summary>
    /// Looks the passenger up again at each call, so the mood is the one at that moment. A number
    /// without a passenger ends the test with an exception.
    /// </summary>
    Mood Face(int passenger) => Level.customerControl.Passenger(passenger)!.Appearance.Mood;

    [Fact]
    public void The_first_in_line_gets_cross_without_a_way_to_a_seat_and_then_sleeps_until_a_touch()
    {
        finger.Play(OneMove());
        Test.Run(1);
        Assert.NotEqual(Mood.Cross, Face(0));
        Test.Run(8);
        Assert.Equal(Mood.Cross, Face(0));
        // The waits now add up to 1 + 8 + 24 = 33 seconds without a touch, enough for the
        // passenger behind the first one to sleep too.
        Test.Run(24);
        Assert.Equal((Mood.Asleep, Mood.Asleep), (Face(0), Face(1)));
        Test.Tap(new Vector2(0, 800));
        Assert.Equal(Mood.Cross, Face(0));
    }

    [Fact]
    public void Passengers_do_not_get_cross_while_the_game_is_paused()
    {
        finger.Play(OneMove());
        Test.Hit(Key.Escape);
        // Twelve seconds are longer than the 9 after which the test above finds the first
        // passenger cross. If the pause counted as waiting, the face would be cross soon after
        // Continue.
        Test.Run(12);
        Assert.Equal("Paused", Page);
        Test.Tap("Continue");
        Test.Run(1);
        Assert.NotEqual(Mood.Cross, Face(0));
    }

    [Fact]
    public void Passengers_are_awake_when_a_level_begins_even_after_a_long_time_in_the_menu()
    {
        // Forty seconds exceed the 33 after which both passengers sleep in a level, so time
        // carried over from the menu would show here.
        Test.Run(40);
        finger.Play(OneMove());
        Assert.NotEqual(Mood.Asleep, Face(1));
    }

    [Fact]
    public void A_covered_passenger_who_is_first_in_line_from_the_start_shows_the_colour()
    {
        var design = Design("green red", "2 red", "16 green");
        design.customerSiralistesi.ForEach(passenger => passenger.id = CustomerF.Covered);
        finger.Play(design);
        bool[] covered = [.. Enumerable.Range(0, 2).Select(passenger => Level.customerControl.Passenger(passenger)!.locked)];
        Assert.Equal([false, true], covered);
    }

    [Fact]
    public void Passengers_look_worried_when_little_time_is_left_and_after_it_is_up()
    {
        var design = OneMove();
        // The same drag from 2 to 7 wins the unchanged OneMove in the cheering test below. With a
        // green seat at 16 the level goes on instead, and the clock can run down while passenger 1
        // is watched.
        design.seatData.Find(seat => seat.seatNumber == 16)!.colorNumber = (int)SeatColorEnum.Green;
        LevelManager.instance!.Add(design);
        finger.Play([design.ID], 40);
        finger.Move(2, 7);
        Test.RunUntil(() => Display.totalSeconds == 8);
        Assert.Equal(Mood.Worry, Face(1));
        Test.RunUntil(() => Page != null);
        Assert.Equal(Mood.Worry, Face(1));
    }

    [Fact]
    public void Passengers_do_not_look_worried_while_the_next_vehicle_comes()
    {
        List<LevelDesign> stages = [Design("red", "2 red"), Design("blue blue", "2 blue", "16 blue")];
        stages.ForEach(LevelManager.instance!.Add);
        finger.Play([.. stages.Select(stage => stage.ID)], 600);
        // The first vehicle fills without a drag. The loop below needs this wait: if gameEnd were
        // still false, it would finish at once and check nothing.
        Test.RunUntil(() => Level.gameEnd);
        while (Level.gameEnd)
        {
            Assert.DoesNotContain(Test.World.FindAll<Customer>(), passenger => passenger.Appearance.Mood == Mood.Worry);
            Test.RunFrame();
        }
    }

    [Fact]
    public void Beginners_are_told_more_than_once_that_nobody_climbs_over_a_backrest()
    {
        // The red seat turns its back to the free row. Two suitcases and a blue seat block its other sides.
        var design = Design("red blue", "12 red t2", "17 blue t2", "7 pink");
        // Cells count five to a row, so the red seat at 12 borders on 7, 11, 13 and 17. With the
        // last three blocked, moving the pink seat from 7 to 2 frees only the cell behind the
        // backrest.
        design.obstacleList = [new() { seatAreaNumber = 11 }, new() { seatAreaNumber = 13 }];
        finger.Play(design);
        Stored.SetFlag("Backrest_Tutorial_Showed", false);
        finger.Move(7, 2);
        Test.Run(0.5);
        Assert.True(Test.Shows("Speech"));
        // Counting the move above, the speech shows after moves 1 and 4 but not after 2 and 3.
        // Cell 7 stays free throughout, so the backrest is what stops the passenger each time.
        foreach (var (from, to, isSaid) in ((int, int, bool)[])[(2, 1, false), (1, 2, false), (2, 1, true)])
        {
            finger.Move(from, to);
            Test.Run(0.5);
            Assert.Equal(isSaid, Test.Shows("Speech"));
        }
    }

    [Fact]
    public void First_class_passengers_put_their_feet_up_after_they_have_sat_down()
    {
        // No seat is green, so the last passenger keeps the level from being won while the feet
        // are checked.
        var design = Design("blue red green", "2 blue", "16 red first t2", "18 pink");
        design.obstacleList = [new() { seatAreaNumber = 1 }, new() { seatAreaNumber = 3 }];
        finger.Play(design);
        for (var time = 0; time < 2; time++)
        {
            finger.Move(2, 7);
            Test.RunUntil(() => Level.customerControl.Passenger(1) is { Pose: Pose.Sit }, 5);
            Assert.False(AreUp());
            Test.Run(1);
            Assert.True(AreUp());
            // The legs must be down again one frame after the undo. The second round drags from
            // cell 2 once more, so it relies on the blue seat being back there.
            Level.SaveUndo();
            Level.SetUndo();
            Test.RunFrame();
            Assert.False(AreUp());
        }

        // When the passenger's legs are up, dark trousers cover the red seat.
        bool AreUp()
        {
            using var seen = SKBitmap.Decode(Test.TakePicture());
            // Cell 21 lies one row from 16, so the midpoint between them is where raised legs
            // cross the edge of the seat.
            var knees = Test.World.View.ToPixel((finger.PointOf(16) + finger.PointOf(21)) / 2);
            return seen.GetPixel((int)knees.X, (int)knees.Y).Red < 180;
        }
    }

    [Fact]
    public void The_passengers_of_a_full_vehicle_cheer_and_look_at_the_player()
    {
        finger.Play(OneMove());
        finger.Move(2, 7);
        Test.RunUntil(() => Level.customerControl.Passenger(1)!.Owner.LocalPosition.Y > 0.5f, 5, "The hop onto the seat");
        Test.RunUntil(() => Level.gameEnd);
        Test.Run(0.5);
        foreach (var passenger in (int[])[0, 1])
        {
            var appearance = Level.customerControl.Passenger(passenger)!.Appearance;
            Assert.Equal((Pose.SitCheer, 2, Mood.Joy), (appearance.Pose, appearance.Gaze, appearance.Mood));
        }
    }

    /// <summary>Players who can't tell the colours apart plan their moves by the symbols on the passengers' chests.</summary>
    [Fact]
    public void The_colour_symbols_of_waiting_passengers_are_not_covered_by_others()
    {
        const int cityBus = 11;
        StoredPreferencesManager.HasSymbols = true;
        var colors = string.Join(' ', Enumerable.Repeat("blue green orange pink purple red yellow", 2));
        // The design has no seats, so nobody can leave the line and hide or reveal a symbol by
        // walking off.
        var design = Design(colors);
        design.seatPanelNumber = cityBus;
        design.secondDoor = true;
        design.customerSiralistesi2 = TestBoard.Line(colors);
        finger.Play(design).Rest();
        using var picture = SKBitmap.Decode(Test.TakePicture());
        var signs = Level.customerControl.Waiting.Where(passenger => !passenger.IsOutOfSight).ToLookup(passenger => passenger.colorNumber, SignOn);
        Assert.Equal(7, signs.Count);
        // Symbols differ in their white area, so counts are compared only within a colour. If the
        // clearest sign of a colour has 200 white pixels, its worst one needs at least 180.
        Assert.All(signs, ofColor => Assert.InRange(ofColor.Min(), ofColor.Max() * 0.9, ofColor.Max()));

        // Counts the white pixels where the symbol of a passenger is drawn.
        int SignOn(Customer passenger)
        {
            const float half = 16 / Camera.PictureUnit;
            var camera = Test.World.Find<Camera>()!;
            // PixelOf moves x and z in opposite directions, which makes this the upper left corner
            // and the next one the lower right. Swapped corners would give Enumerable.Range a
            // negative count, and it would throw.
            var corner = PixelOf(-half);
            var end = PixelOf(half);
            return (from x in Enumerable.Range((int)corner.X, (int)(end.X - corner.X) + 1)
                    from y in Enumerable.Range((int)corner.Y, (int)(end.Y - corner.Y) + 1)
                    select picture.GetPixel(x, y)).Count(color => color is { Red: > 225, Green: > 225, Blue: > 225 });

            Vector2 PixelOf(float way) => Test.World.View.ToPixel(camera.ToCanvas(passenger.Owner.Position + new Vector3(way, 0, -way)));
        }
    }
}
