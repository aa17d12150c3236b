using System.Numerics;
using CoachHop.Art;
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
    [InlineData(1771)] // clear seats and tiles, covered passengers
    public void A_shipped_level_can_be_drawn_from_nothing_and_is_the_same(int id)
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
        Test.World.Input.TextTyped($"{id}");
        Test.Frame();
        designer.Press(Key.Enter);
        Test.Run(0.5);

        designer.Press(Key.S);
        Test.Run(0.8);
        Test.Tap("Replace it");
        Assert.StartsWith("Saved", designer.Answer());
        Assert.Equal(Sorted(before), Sorted(designer.LevelFile(id)));
        Assert.Equal(designer.LevelFile(id).Trim(), RecordJson.WriteChanged(LevelManager.instance!.GetLevelData(id)!));
    }

    /// <summary>Here the program has begun in the editor, where no launch has brought them.</summary>
    [Fact]
    public void Levels_are_tried_with_the_settings_of_the_game() => Assert.NotEmpty(StagedLevelControl.instance!.stagedLevelList);

    [Fact]
    public void A_level_that_is_opened_and_saved_stays_as_it_was()
    {
        var (design, moves) = (designer.LevelFile(643), designer.LevelFile(643, ".moves"));
        OpenAndSave(643);
        Assert.Equal((design, moves), (designer.LevelFile(643), designer.LevelFile(643, ".moves")));
    }

    /// <summary>The next one keeps its number, so that a level of the game can be drawn anew under its own.</summary>
    [Theory]
    [InlineData("Vehicle next")]
    [InlineData("Empty it")]
    public void A_saved_level_is_replaced_by_its_own_changes_and_by_nothing_else_unasked(string next)
    {
        OpenAndSave(643);
        var saved = designer.LevelFile(643);

        designer.Press(Key.S);
        // Nobody has to wait until it is written.
        Test.Tap(next);
        Assert.StartsWith("Saved", designer.Answer());
        designer.Press(Key.S);
        Test.Run(0.8);
        Test.Tap("Go back");
        Test.Run(0.5);
        Assert.Equal(saved, designer.LevelFile(643));
    }

    [Fact]
    public void A_level_is_not_called_saved_after_a_change_by_key()
    {
        OpenAndSave(643);
        designer.Choose(5);
        designer.Press(Key.S);
        Assert.StartsWith("Saved", designer.Answer());
        designer.Press(Key.N);
        Assert.False(Test.Shows("Message"));
    }

    [Fact]
    public void What_others_have_made_of_a_saved_level_is_not_replaced_unasked()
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

    /// <summary>On an orange seat in a corner, with a double one beside it.</summary>
    [Theory]
    [InlineData("right", "{}")] // blue is the first colour
    [InlineData("R", "{'colorNumber':6,'turnNumber':1}")]
    [InlineData("Alt", "{'colorNumber':6}")]
    [InlineData("X X C", "{'colorNumber':6,'vanish':true}")]
    [InlineData("X M", "{'colorNumber':6,'transparentSeat':true}")] // nobody could open the lock of a seat without a colour
    [InlineData("M X", "{'isLocked':true,'colorNumber':6}")]
    [InlineData("Z right R", "{'staticSeat':true,'turnNumber':1}")]
    [InlineData("Z Z", "{'colorNumber':6}")]
    [InlineData("Double", "{'colorNumber':6}")] // has no room
    [InlineData("Ctrl", "")]
    [InlineData("Driver R X V", "{'colorNumber':500}")]
    [InlineData("Driver Ctrl", "{}")]
    public void Mouse_and_keys_change_what_they_should_and_nothing_else(string does, string seat)
    {
        designer.Drawn = """
            {"ID":2999,"seatData":[{"seatNumber":16,"colorNumber":6},{"seatNumber":12,"doubleSeat":true,"turnNumber":3}]}
            """;
        designer.OpenEditor();
        Test.Tap(designer.PointOf(16));
        foreach (var what in does.Split(' '))
            if (what == "right")
            {
                Test.World.Input.RightDown();
                Test.Frame();
            }
            else if (what is "Ctrl" or "V")
                designer.Hold(what == "V" ? Key.V : Key.Control, () => Test.Tap(designer.PointOf(16)));
            else if (Enum.TryParse<Key>(what, out var key))
                designer.Press(key);
            else
                Test.Tap(what);
        Test.Frame();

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

    /// <summary>What the game's own levels may not be isn't written.</summary>
    [Fact]
    public void What_players_could_not_win_is_not_saved()
    {
        Assert.Equal("There are no seats", Refused(""));
        Assert.Equal("Blue has 0 passengers for 1 place", Refused("""{"seatNumber":6}"""));
        Assert.Equal("No move is needed; a level takes at least 3", Refused("""{"seatNumber":6}""", "{}"));
        // A wall of seats that never move.
        Assert.Equal("No solution was found",
            Refused("""{"seatNumber":1,"staticSeat":true},{"seatNumber":4,"staticSeat":true},{"seatNumber":8,"colorNumber":2}""",
                """{"customerSiralistesi":2},{},{}"""));
        Assert.Equal("One move wins it; a level takes at least 3", Saved(Twin(1)));
        Assert.Equal("Level 30 is the same puzzle", Saved(Twin(30)));
        Assert.False(File.Exists(Path.Combine(designer.Content, "Levels", "2999.json")));
        Test.World.Find<LevelEditor>()!.Content = null;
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
    public void No_tool_covers_a_cell_or_the_head_of_a_line_on_any_vehicle(int width, int height)
    {
        Test.World.View.Resize(width, height);
        Test.Frame();
        var half = Test.World.View.Size / 2;
        for (var vehicle = 0; vehicle < LevelManager.instance!.Vehicles.Count; vehicle++)
        {
            if (LevelManager.instance.Vehicles[vehicle].Doors.Count > 1)
                Test.Tap(Test.Find("Second door").Child("Switch")!);
            var (camera, panel) = (Test.World.Find<Camera>()!, designer.Panel);
            var corners = Enumerable.Range(0, panel.Vehicle.Count).Select(panel.Vehicle.Centre)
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
    public void The_level_in_work_is_there_again_after_a_trial_and_nothing_replaces_it_unasked()
    {
        designer.OpenLevel(379);
        designer.Hold(Key.Control, () => Test.Tap(designer.PointOf(3)));
        var drawn = designer.Drawn;
        Assert.NotEqual(designer.LevelFile(379).Trim(), drawn);

        Test.Tap("Play");
        Test.RunUntil(() => Manager.instance?.seatPanel != null, 3);
        Assert.Equal(9, Manager.instance!.sceneSeatList.Count);
        Test.Run(1);
        // The way back stands at the side of a wide window and at the top of a narrow one, whichever it was before.
        Test.World.View.Resize(1280, 800);
        Test.Frame();
        Assert.True(Test.Find("Edit").Position.X < -1000);
        Test.World.View.Resize(540, 960);
        Test.Frame();
        Test.Tap("Edit");
        Test.Run(0.5);
        Assert.Equal(drawn, designer.Drawn);
        // The game's own level is still as it was.
        Assert.Equal(8, LevelManager.instance!.GetLevelData(379)!.seatData.Count);

        Test.Tap("New level");
        Test.Run(0.8);
        Test.Tap("Go back");
        Test.Run(0.5);
        Assert.Equal(drawn, designer.Drawn);
    }

    [Fact]
    public void Whoever_waits_for_a_vehicle_wears_what_belongs_to_it()
    {
        designer.OpenLevel(1594);
        Assert.Equal([Outfit.Patch, Outfit.Reflector], Test.World.FindAll<Customer>().Select(who => who.Outfit).Distinct().Order());
    }

    /// <summary>As another version of the game may have left it. The editor would stay blank at each start.</summary>
    [Theory]
    [InlineData("""{"seatPanelNumber":99}""")]
    [InlineData("""{"secondDoor":true}""")]
    [InlineData("""{"obstacleList":[{"seatAreaNumber":99}]}""")]
    public void In_place_of_a_damaged_draft_an_empty_one_begins(string draft)
    {
        designer.Drawn = draft;
        designer.OpenEditor();
        designer.Choose(5);
        Test.Tap("Hatch");
        // Work in progress is no damage: it waits for nobody yet.
        var drawn = designer.Drawn;
        designer.OpenEditor();
        Assert.Equal(drawn, designer.Drawn);
        Assert.Single(designer.Panel.Owner.AllBelow<HoleObstacle>());
    }

    void OpenAndSave(int id)
    {
        designer.OpenLevel(id);
        designer.Press(Key.S);
        Test.Run(0.8);
        Test.Tap("Replace it");
        Assert.StartsWith("Saved", designer.Answer());
    }

    /// <summary>The text of a level without what nobody sees: the order of its entries and the grid of its hatches.</summary>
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
