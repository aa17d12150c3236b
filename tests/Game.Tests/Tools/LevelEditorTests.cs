using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Play;
using CoachHop.Game.Tools;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Tools;

public sealed class LevelEditorTests : IDisposable
{
    readonly Designer designer = new();

    TestWorld Test => designer.Test;

    public void Dispose() => designer.Dispose();

    [Theory]
    [InlineData(1727)] // a hatch, first class
    [InlineData(346)] // two doors
    [InlineData(1735)] // locks, zippers
    [InlineData(1749)] // ice, rockets
    [InlineData(1771)] // glass seats, coloured tiles, covered passengers
    public void A_shipped_level_can_be_drawn_again_from_scratch(int id)
    {
        var before = designer.LevelFile(id);
        var wanted = RecordJson.Read<LevelDesign>(before)!;
        for (var i = 0; i < wanted.seatPanelNumber; i++)
            Test.Tap("Vehicle next");
        if (wanted.secondDoor)
            Test.Tap(Test.Find("Second door").Child("Switch")!);
        foreach (var hatch in wanted.holeObstacles)
            designer.Draw(hatch);
        foreach (var seat in wanted.seatData)
            designer.Draw(seat);
        foreach (var tile in wanted.coloredGridDatas)
        {
            designer.Choose(tile.seatNumber);
            Test.Tap("Tile");
            Test.Tap($"Tile {SeatLook.ToneOf(tile.colorIndex - 1).Name}");
        }
        foreach (var obstacle in wanted.obstacleList)
        {
            designer.Choose(obstacle.seatAreaNumber);
            Test.Tap($"Luggage {obstacle.obstackleNumber + 1}");
        }
        designer.Draw(wanted.customerSiralistesi, door: 0);
        designer.Draw(wanted.customerSiralistesi2, door: 1);
        Test.Tap("Name");
        Test.Run(0.8);
        Test.World.Input.TypeText($"{id}");
        Test.RunFrame();
        designer.Press(Key.Enter);
        Test.Run(0.5);

        designer.Press(Key.S);
        Test.Run(0.8);
        Test.Tap("Replace it");
        Assert.StartsWith("Saved", designer.Answer());
        Assert.Equal(Sorted(before), Sorted(designer.LevelFile(id)));
        Assert.Equal(designer.LevelFile(id).Trim(), RecordJson.WriteChanged(LevelManager.instance!.GetLevelData(id)!));
    }

    /// <summary>
    /// Designers can try levels out in the editor, which needs the game's settings for this. Here the program begins in the editor, without
    /// the launch scene that normally loads the settings.
    /// </summary>
    [Fact]
    public void The_level_editor_loads_the_games_settings() => Assert.NotEmpty(StagedLevelControl.instance!.stagedLevelList);

    [Fact]
    public void Opening_and_saving_a_level_does_not_change_its_files()
    {
        var design = designer.LevelFile(643);
        var moves = designer.LevelFile(643, ".moves");
        OpenAndSave(643);
        Assert.Equal((design, moves), (designer.LevelFile(643), designer.LevelFile(643, ".moves")));
    }

    /// <summary>
    /// After the draft was emptied or got another vehicle, it counts as a different level but keeps its number. So a designer can draw a
    /// level of the game again under its own number.
    /// </summary>
    [Theory]
    [InlineData("Vehicle next")]
    [InlineData("Empty it")]
    public void The_editor_asks_before_a_saved_level_is_replaced_by_another_one(string next)
    {
        OpenAndSave(643);
        var saved = designer.LevelFile(643);

        designer.Press(Key.S);
        // The designer can go on drawing while the level is still being saved.
        Test.Tap(next);
        Assert.StartsWith("Saved", designer.Answer());
        designer.Press(Key.S);
        Test.Run(0.8);
        Test.Tap("Go back");
        Test.Run(0.5);
        Assert.Equal(saved, designer.LevelFile(643));
    }

    [Fact]
    public void The_message_that_a_level_is_saved_disappears_when_a_key_changes_the_draft()
    {
        OpenAndSave(643);
        designer.Choose(5);
        designer.Press(Key.S);
        Assert.StartsWith("Saved", designer.Answer());
        designer.Press(Key.N);
        Assert.False(Test.Shows("Message"));
    }

    [Fact]
    public void The_editor_asks_before_it_replaces_a_level_that_somebody_else_has_changed()
    {
        OpenAndSave(643);
        var theirs = designer.LevelFile(643).Replace("\"colorNumber\":1", "\"colorNumber\":6");
        File.WriteAllText(Path.Combine(designer.Content, "Levels", "643.json"), theirs);
        designer.Press(Key.S);
        Test.Run(0.8);
        Test.Tap("Go back");
        Test.Run(0.5);
        Assert.Equal(theirs, designer.LevelFile(643));
    }

    /// <summary>Changes an orange seat that is in a corner, with a double seat beside it.</summary>
    [Theory]
    [InlineData("right", "{}")] // the next colour is blue, whose number, 0, is left out
    [InlineData("R", "{'colorNumber':6,'turnNumber':1}")]
    [InlineData("Alt", "{'colorNumber':6}")]
    [InlineData("X X C", "{'colorNumber':6,'vanish':true}")]
    [InlineData("X M", "{'colorNumber':6,'transparentSeat':true}")] // nobody could open the lock of a seat without a colour
    [InlineData("M X", "{'isLocked':true,'colorNumber':6}")]
    [InlineData("Z right R", "{'staticSeat':true,'turnNumber':1}")]
    [InlineData("Z Z", "{'colorNumber':6}")]
    [InlineData("Double", "{'colorNumber':6}")] // there is no room for a double seat
    [InlineData("Ctrl", "")]
    [InlineData("Driver R X V", "{'colorNumber':500}")]
    [InlineData("Driver Ctrl", "{}")]
    public void Mouse_and_keys_change_only_the_intended_properties_of_a_seat(string does, string seat)
    {
        designer.Drawn = """
            {"ID":2999,"seatData":[{"seatNumber":16,"colorNumber":6},{"seatNumber":12,"doubleSeat":true,"turnNumber":3}]}
            """;
        designer.OpenEditor();
        Test.Tap(designer.PointOf(16));
        foreach (var what in does.Split(' '))
            if (what == "right")
            {
                Test.World.Input.PressRightButton();
                Test.RunFrame();
            }
            else if (what is "Ctrl" or "V")
                designer.Hold(what == "V" ? Key.V : Key.Control, () => Test.Tap(designer.PointOf(16)));
            else if (Enum.TryParse<Key>(what, out var key))
                designer.Press(key);
            else
                Test.Tap(what);
        Test.RunFrame();

        var drawn = JObject.Parse(designer.Drawn)["seatData"]!.Children<JObject>()
            .FirstOrDefault(one => (int?)one["seatNumber"] == 16);
        drawn?.Remove("seatNumber");
        Assert.Equal(seat.Replace('\'', '"'), drawn?.ToString(Formatting.None) ?? "");
    }

    [Fact]
    public void A_door_cannot_be_blocked()
    {
        var before = designer.Drawn;
        designer.Choose(0);
        designer.Press(Key.B);
        Assert.Equal(("Nothing may block a door", before), (designer.Answer(), designer.Drawn));
    }

    /// <summary>Saved levels become part of the game, so the editor refuses poor ones.</summary>
    [Fact]
    public void A_level_that_is_unsolvable_too_easy_or_not_new_is_not_saved()
    {
        Assert.Equal("There are no seats", Refused(""));
        Assert.Equal("Blue has 0 passengers for 1 place", Refused("""{"seatNumber":6}"""));
        Assert.Equal("No move is needed; levels take at least 3", Refused("""{"seatNumber":6}""", "{}"));
        // Two grey seats, which can't be moved, close the way to the third seat.
        Assert.Equal("No solution was found",
            Refused("""{"seatNumber":1,"staticSeat":true},{"seatNumber":4,"staticSeat":true},{"seatNumber":8,"colorNumber":2}""",
                """{"customerSiralistesi":2},{},{}"""));
        Assert.Equal("One move wins it; levels take at least 3", Saved(Twin(1)));
        Assert.Equal("Level 30 is the same puzzle", Saved(Twin(30)));
        Assert.False(File.Exists(Path.Combine(designer.Content, "Levels", "2999.json")));
        Test.World.Find<LevelEditor>()!.ContentFolder = null;
        designer.Press(Key.S);
        Assert.Equal("Only in the repository can levels be saved", designer.Answer());

        string Twin(int id)
        {
            var twin = JObject.Parse(designer.LevelFile(id));
            twin["ID"] = 2999;
            return $"{twin}";
        }

        string Refused(string seats, string line = "") =>
            Saved($$"""{"ID":2999,"customerSiralistesi":[{{line}}],"seatData":[{{seats}}]}""");

        string Saved(string design)
        {
            designer.Drawn = design;
            designer.OpenEditor();
            designer.Press(Key.S);
            return designer.Answer();
        }
    }

    [Theory]
    [InlineData(540, 960)]
    [InlineData(1280, 800)]
    public void The_editors_tools_cover_no_cell_and_no_first_passenger_of_a_line(int width, int height)
    {
        Test.World.View.Resize(width, height);
        Test.RunFrame();
        var half = Test.World.View.Size / 2;
        for (var vehicle = 0; vehicle < LevelManager.instance!.Vehicles.Count; vehicle++)
        {
            if (LevelManager.instance.Vehicles[vehicle].Doors.Count > 1)
                Test.Tap(Test.Find("Second door").Child("Switch")!);
            var camera = Test.World.Find<Camera>()!;
            var panel = designer.Panel;
            var corners = Enumerable.Range(0, panel.Vehicle.CellCount).Select(panel.Vehicle.Centre)
                .SelectMany(centre => (Vector2[])[centre + new Vector2(0.55f), centre - new Vector2(0.55f)])
                .Concat(Enumerable.Range(0, panel.State.DoorCount).Select(door => CustomerControl.Slot(panel, door, 0)));
            Assert.All(corners, at =>
            {
                var point = camera.ToCanvas(SeatPanel.OnFloor(at));
                Assert.Empty(Test.World.Touch.HitsAt(point));
                Assert.True(Math.Abs(point.X) < half.X && Math.Abs(point.Y) < half.Y);
            });
            Test.Tap("Vehicle next");
        }
        Assert.Equal(0, designer.Panel.panelNumber);
    }

    [Fact]
    public void The_draft_is_still_there_after_a_trial_and_is_not_replaced_without_a_question()
    {
        designer.OpenLevel(379);
        designer.Hold(Key.Control, () => Test.Tap(designer.PointOf(3)));
        var drawn = designer.Drawn;
        Assert.NotEqual(designer.LevelFile(379).Trim(), drawn);

        Test.Tap("Play");
        Test.RunUntil(() => Manager.instance?.seatPanel != null, 3);
        Assert.Equal(9, Manager.instance!.sceneSeatList.Count);
        Test.Run(1);
        // The button "Edit" is at the side of a wide window and at the top of a narrow one, even if the window was resized.
        Test.World.View.Resize(1280, 800);
        Test.RunFrame();
        Assert.True(Test.Find("Edit").Position.X < -1000);
        Test.World.View.Resize(540, 960);
        Test.RunFrame();
        Test.Tap("Edit");
        Test.Run(0.5);
        Assert.Equal(drawn, designer.Drawn);
        // Trying out the draft hasn't changed the game's own level with the same number.
        Assert.Equal(8, LevelManager.instance!.GetLevelData(379)!.seatData.Count);

        Test.Tap("New level");
        Test.Run(0.8);
        Test.Tap("Go back");
        Test.Run(0.5);
        Assert.Equal(drawn, designer.Drawn);
    }

    [Fact]
    public void Waiting_passengers_in_the_editor_wear_the_clothes_of_their_vehicle()
    {
        designer.OpenLevel(1594);
        Assert.Equal([Outfit.Patch, Outfit.Reflector], Test.World.FindAll<Customer>().Select(who => who.Outfit).Distinct().Order());
    }

    /// <summary>
    /// Another version of the game may have stored a draft that this version can't open. If the editor tried to, it would stay blank at
    /// each start.
    /// </summary>
    [Theory]
    [InlineData("""{"seatPanelNumber":99}""")]
    [InlineData("""{"secondDoor":true}""")]
    [InlineData("""{"obstacleList":[{"seatAreaNumber":99}]}""")]
    public void The_level_editor_begins_with_an_empty_draft_if_the_stored_one_is_damaged(string draft)
    {
        designer.Drawn = draft;
        designer.OpenEditor();
        designer.Choose(5);
        Test.Tap("Hatch");
        // A draft that is only unfinished is kept, such as this one, whose hatch doesn't wait for any passengers yet.
        var drawn = designer.Drawn;
        designer.OpenEditor();
        Assert.Equal(drawn, designer.Drawn);
        Assert.Single(designer.Panel.Owner.GetAllBelow<HoleObstacle>());
    }

    void OpenAndSave(int id)
    {
        designer.OpenLevel(id);
        designer.Press(Key.S);
        Test.Run(0.8);
        Test.Tap("Replace it");
        Assert.StartsWith("Saved", designer.Answer());
    }

    /// <summary>
    /// Returns the text of a level for comparisons: the entries of its lists are sorted, and the grid index of hatches is left out. Players
    /// see neither.
    /// </summary>
    static string Sorted(string text)
    {
        var level = JObject.Parse(text);
        foreach (var list in (string[])["seatData", "obstacleList", "coloredGridDatas", "holeObstacles"])
            if (level[list] is JArray entries)
                level[list] = new JArray(entries.OrderBy(entry => entry.ToString(), StringComparer.Ordinal));
        foreach (var settings in level.SelectTokens("holeObstacles[*].blockSettings").OfType<JObject>())
            settings.Remove("gridIndex");
        return level.ToString();
    }
}
