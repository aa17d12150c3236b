using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Play;
using CoachHop.Game.Scenes;
using CoachHop.Game.Tools;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Tools;

/// <summary>Draws levels as a designer does, with mouse and keys, in a copy of the content folder.</summary>
public sealed class LevelEditorTests : IDisposable
{
    readonly string content = Directory.CreateTempSubdirectory("coach-hop-content").FullName;
    readonly TestWorld test;

    /// <summary>Where the next seat that is drawn looks.</summary>
    int facing;

    int chosen = -1;

    public LevelEditorTests()
    {
        var shipped = Path.Combine(AppContext.BaseDirectory, "content");
        foreach (var file in Directory.GetFiles(shipped, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(content, Path.GetRelativePath(shipped, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        test = new(content: new(content));
        AllScenes.Register(test.World);
        OpenEditor();
    }

    public void Dispose()
    {
        test.Dispose();
        Directory.Delete(content, recursive: true);
    }

    SeatPanel Panel => test.World.FindAll<SeatPanel>().Last();
    string LevelFile(int id, string ending = ".json") => File.ReadAllText(Path.Combine(content, "Levels", id + ending));

    [Theory]
    [InlineData(180)] // a hatch, first class, rockets
    [InlineData(346)] // two doors
    [InlineData(629)] // locks, zippers, covered passengers
    [InlineData(667)] // ice
    [InlineData(170)] // clear seats and tiles
    public void A_shipped_level_can_be_drawn_from_nothing_and_is_the_same(int id)
    {
        var before = LevelFile(id);
        var wanted = RecordJson.Read<LevelDesign>(before)!;
        for (var i = 0; i < wanted.seatPanelNumber; i++)
            test.Tap("Vehicle next");
        if (wanted.secondDoor)
            test.Tap(test.Find("Second door").Child("Switch")!);
        foreach (var hatch in wanted.holeObstacles)
            Draw(hatch);
        foreach (var seat in wanted.seatData)
            Draw(seat);
        foreach (var tile in wanted.coloredGridDatas)
        {
            Choose(tile.seatNumber);
            test.Tap("Tile");
            test.Tap($"Tile {SeatLook.ToneOf(tile.colorIndex - 1).Name}");
        }
        foreach (var obstacle in wanted.obstacleList)
        {
            Choose(obstacle.seatAreaNumber);
            test.Tap($"Luggage {obstacle.obstackleNumber + 1}");
        }
        Draw(wanted.customerSiralistesi, door: 0);
        Draw(wanted.customerSiralistesi2, door: 1);
        test.Tap("Name");
        test.Run(0.8);
        test.World.Touch.Focused!.Owner.Get<TextInput>()!.Text = $"{id}";
        test.Tap("Take it");
        test.Run(0.5);

        Press(Key.S);
        test.Run(0.8);
        test.Tap("Replace it");
        Assert.StartsWith("Saved", Answer());
        Assert.Equal(Sorted(before), Sorted(LevelFile(id)));
        Assert.Equal(LevelFile(id).Trim(), RecordJson.WriteChanged(LevelManager.instance!.GetLevelData(id)!));
    }

    [Fact]
    public void A_level_that_is_opened_and_saved_stays_as_it_was()
    {
        var (design, moves) = (LevelFile(633), LevelFile(633, ".moves"));
        OpenLevel(633);
        Press(Key.S);
        test.Run(0.8);
        test.Tap("Replace it");
        Assert.StartsWith("Saved", Answer());
        Assert.Equal((design, moves), (LevelFile(633), LevelFile(633, ".moves")));
    }

    /// <summary>What the game's own levels may not be isn't written.</summary>
    [Fact]
    public void What_players_could_not_win_is_not_saved()
    {
        Assert.Equal("There is no seat", Refused(""));
        Assert.Equal("Blue has 0 passengers for 1 places", Refused("""{"seatNumber":6}"""));
        Assert.Equal("It is won without a drop", Refused("""{"seatNumber":6}""", "{}"));
        // A wall of seats that never move.
        Assert.Equal("No way to win it was found",
            Refused("""{"seatNumber":1,"staticSeat":true},{"seatNumber":4,"staticSeat":true},{"seatNumber":8,"colorNumber":2}""",
                """{"customerSiralistesi":2},{},{}"""));
        var twin = JObject.Parse(LevelFile(30));
        twin["ID"] = 2999;
        Assert.Equal("Level 30 is the same puzzle", Saved($"{twin}"));
        Assert.False(File.Exists(Path.Combine(content, "Levels", "2999.json")));

        string Refused(string seats, string line = "") =>
            Saved($$"""{"ID":2999,"customerSiralistesi":[{{line}}],"seatData":[{{seats}}]}""");

        string Saved(string design)
        {
            test.World.Preferences.SetString("LevelEditor_Design", design);
            OpenEditor();
            Press(Key.S);
            return Answer();
        }
    }

    [Theory]
    [InlineData(540, 960)]
    [InlineData(1280, 800)]
    public void No_tool_covers_a_cell_or_the_head_of_a_line_on_any_vehicle(int width, int height)
    {
        test.World.View.Resize(width, height);
        test.Frame();
        var half = test.World.View.Size / 2;
        for (var vehicle = 0; vehicle < LevelManager.instance!.Vehicles.Count; vehicle++)
        {
            if (LevelManager.instance.Vehicles[vehicle].Doors.Count > 1)
                test.Tap(test.Find("Second door").Child("Switch")!);
            var (camera, panel) = (test.World.Find<Camera>()!, Panel);
            var corners = Enumerable.Range(0, panel.Vehicle.Count).Select(panel.Vehicle.Centre)
                .SelectMany(centre => (Vector2[])[centre + new Vector2(0.55f), centre - new Vector2(0.55f)])
                .Concat(Enumerable.Range(0, panel.State.DoorCount).Select(door => CustomerControl.Slot(panel, door, 0)));
            Assert.All(corners, at =>
            {
                var point = camera.ToCanvas(SeatPanel.OnFloor(at));
                Assert.Empty(test.World.Touch.HitsAt(point));
                Assert.True(Math.Abs(point.X) < half.X && Math.Abs(point.Y) < half.Y);
            });
            test.Tap("Vehicle next");
        }
        Assert.Equal(0, Panel.panelNumber);
    }

    [Fact]
    public void The_level_in_work_is_there_again_after_a_trial_and_nothing_replaces_it_unasked()
    {
        OpenLevel(379);
        Hold(Key.Control, () => test.Tap(PointOf(3)));
        var drawn = test.World.Preferences.GetString("LevelEditor_Design");
        Assert.NotEqual(LevelFile(379).Trim(), drawn);

        test.Tap("Play");
        test.RunUntil(() => Manager.instance?.seatPanel != null, 3);
        Assert.Equal(9, Manager.instance!.sceneSeatList.Count);
        test.Run(1);
        test.Tap("Edit");
        test.Run(0.5);
        Assert.Equal(drawn, test.World.Preferences.GetString("LevelEditor_Design"));
        // The game's own level is still as it was.
        Assert.Equal(8, LevelManager.instance!.GetLevelData(379)!.seatData.Count);

        test.Tap("New level");
        test.Run(0.8);
        test.Tap("Go back");
        test.Run(0.5);
        Assert.Equal(drawn, test.World.Preferences.GetString("LevelEditor_Design"));
    }

    void OpenEditor()
    {
        test.Open(LevelEditor.Scene);
        test.World.Find<LevelEditor>()!.Content = content;
        test.Run(0.2);
    }

    void OpenLevel(int id)
    {
        test.World.Preferences.SetString("LevelEditor_Design", LevelFile(id).Trim());
        OpenEditor();
    }

    Vector2 PointOf(int cell) => test.World.Find<Camera>()!.ToCanvas(SeatPanel.OnFloor(Panel.Vehicle.Centre(cell)));

    /// <summary>A second tap on the chosen cell would let go of it.</summary>
    void Choose(int cell)
    {
        if (chosen != cell)
            test.Tap(PointOf(cell));
        chosen = cell;
    }

    bool Says(string words) => test.World.FindAll<Label>().Any(label => label.Owner.IsOnInTree && label.Text.Contains(words));

    void Press(Key key) => Hold(key, () => { });

    void Hold(Key key, Action meanwhile)
    {
        test.World.Input.KeyDown(key);
        test.Frame();
        meanwhile();
        test.World.Input.KeyUp(key);
        test.Frame();
    }

    string Answer()
    {
        test.RunUntil(() => test.Shows("Message"), 600, "An answer");
        return test.Find("Message").GetBelow<Label>()!.Text;
    }

    void Draw(SeatData seat)
    {
        Choose(seat.seatNumber);
        if (seat.colorNumber is CustomerF.Driver or CustomerF.Elderly)
        {
            test.Tap(seat.colorNumber == CustomerF.Driver ? "Driver" : "Elderly");
            return;
        }
        for (; facing != seat.turnNumber; facing = (facing + 1) % 4)
            Press(Key.R);
        var shape = seat.Shape()!.Value;
        if (shape == SeatShape.Double)
            Hold(Key.Shift, () => test.Tap(PointOf(seat.seatNumber)));
        else
            test.Tap(shape == SeatShape.FirstClass ? "First class" : $"{shape}");
        test.Tap($"Paint {SeatLook.ToneOf(seat.colorNumber).Name}");
        foreach (var (isOn, key) in ((bool, Key)[])
            [(seat.staticSeat, Key.Z), (seat.isLocked, Key.X), (seat.vanish, Key.C), (seat.transparentSeat, Key.M)])
            if (isOn)
                Press(key);
        if (seat.split)
            test.Tap("Zipper");
        if (seat.iceCount > 0)
            Type("Ice", "Ice count", seat.iceCount);
    }

    void Draw(HoleObstacleData hatch)
    {
        var vehicle = Panel.Vehicle;
        Choose(vehicle.CellAt(hatch.affectedSeatAreaNumbers.Max(vehicle.Column), hatch.affectedSeatAreaNumbers.Min(vehicle.Row)));
        test.Tap("Hatch");
        while (!Says($"Hatch, {hatch.xSize} ×"))
            test.Tap("Wider");
        while (!Says($"× {hatch.ySize}"))
            test.Tap(Says("× 1") ? "Longer" : "Shorter");
        foreach (var color in hatch.blockSettings.colorCounts.Where(color => color.count > 0))
            Type(null, $"Wait for {SeatLook.ToneOf(color.colorIndex).Name}", color.count);
    }

    void Type(string? opens, string field, int number)
    {
        if (opens != null)
            test.Tap(opens);
        test.Tap(field);
        test.World.Input.TextTyped($"{number}");
        test.Frame();
        Press(Key.Enter);
    }

    void Draw(List<CustomerF> line, int door)
    {
        if (line.Count == 0)
            return;
        var head = test.World.Find<Camera>()!.ToCanvas(SeatPanel.OnFloor(CustomerControl.Slot(Panel, door, 0)));
        test.Tap(head);
        foreach (var passenger in line)
            test.Tap(passenger.customerSiralistesi switch
            {
                CustomerF.Driver => "Let the driver join",
                CustomerF.Elderly => "Let an elderly join",
                var color => $"Let {SeatLook.ToneOf(color).Name} join",
            });
        foreach (var (place, passenger) in line.Index())
        {
            if (passenger.id != CustomerF.Covered)
                continue;
            Customer Who() => test.Find($"Passenger {door + 1}.{place}").Get<Customer>()!;
            while (Who().IsOutOfSight)
                test.Drag(head - new Vector2(0, 500), head - new Vector2(0, 300));
            test.Tap(Who().Owner);
            test.Tap("Cover");
        }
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
