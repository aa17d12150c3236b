/*
 * Turns the data of a level into the taps, keys and typed numbers that draw it in the level
 * editor. The constructor starts a test world on a copy of the content and opens the editor;
 * Dispose ends that world before it deletes the copy. The Draw methods choose a cell or a line and
 * then use the tools for it, while Drawn and LevelFile give the results to compare. The fields for
 * facing and chosen cell only mirror the editor's state, so they are wrong after keys or taps that
 * bypass Draw and Choose.
 */
using System.Numerics;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Play;
using CoachHop.Game.Scenes;
using CoachHop.Game.Tools;

namespace CoachHop.Game.Tests.Tools;

/// <summary>Draws levels as a designer does, with mouse and keys, in a copy of the content folder.</summary>
sealed class Designer : IDisposable
{
    /// <summary>The facing that the editor gives to the next seat.</summary>
    int facing;

    /// <summary>The chosen cell, or -1 if no cell is chosen.</summary>
    int chosen = -1;

    /// <summary>
    /// The property initializer of Content has already made the copy when this body runs. The
    /// scenes must be registered before the editor can be opened by its name.
    /// </summary>
    public Designer()
    {
        Test = new(content: new(Content));
        AllScenes.Register(Test.World);
        OpenEditor();
    }

    public TestWorld Test { get; }

    /// <summary>The copy of the content folder, to which the editor saves levels.</summary>
    public string Content { get; } = CopyContent();

    public SeatPanel Panel => Test.World.FindAll<SeatPanel>().Last();

    /// <summary>The editor's draft as it is stored, in JSON.</summary>
    public string Drawn
    {
        get => Test.World.Preferences.GetString("LevelEditor_Design");
        // This changes only the stored text. The editor shows it after the next OpenEditor.
        set => Test.World.Preferences.SetString("LevelEditor_Design", value);
    }

    /// <summary>
    /// Copies the shipped content to a new folder and returns its path. Editors change the copy, as other tests read the original.
    /// </summary>
    /// <param name="without">A folder whose files aren't copied, or null to copy everything.</param>
    public static string CopyContent(string? without = null)
    {
        var shipped = Path.Combine(AppContext.BaseDirectory, "content");
        var folder = Directory.CreateTempSubdirectory("coach-hop-content").FullName;
        foreach (var file in Directory.GetFiles(shipped, "*", SearchOption.AllDirectories))
        {
            var path = Path.GetRelativePath(shipped, file);
            // Only files directly in that folder are left out; those in its subfolders are still
            // copied.
            if (Path.GetDirectoryName(path) == without)
                continue;
            var copy = Path.Combine(folder, path);
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        return folder;
    }

    public void Dispose()
    {
        Test.Dispose();
        Directory.Delete(Content, recursive: true);
    }

    public string LevelFile(int id, string ending = ".json") => File.ReadAllText(Path.Combine(Content, "Levels", id + ending));

    public void OpenEditor()
    {
        Test.Open(LevelEditor.SceneName);
        // Set after each opening, so that the editor just opened saves to the copy.
        Test.World.Find<LevelEditor>()!.ContentFolder = Content;
        Test.Run(0.2);
    }

    public void OpenLevel(int id)
    {
        Drawn = LevelFile(id).Trim();
        OpenEditor();
    }

    /// <summary>
    /// The result depends on the camera, so it holds only for the present vehicle and window size.
    /// </summary>
    public Vector2 PointOf(int cell) => Test.World.Find<Camera>()!.ToCanvas(SeatPanel.OnFloor(Panel.Vehicle.Centre(cell)));

    /// <summary>Chooses a cell, unless it's chosen already: a second tap would cancel the choice.</summary>
    public void Choose(int cell)
    {
        if (chosen != cell)
            Test.Tap(PointOf(cell));
        chosen = cell;
    }

    public bool Says(string words) => Test.World.FindAll<Label>().Any(label => label.Owner.IsActiveInTree && label.Text.Contains(words));

    public void Press(Key key) => Hold(key, () => { });

    public void Hold(Key key, Action meanwhile)
    {
        // The key is down for a whole frame before the action, so the editor knows of it when the
        // tap comes.
        Test.World.Input.PressKey(key);
        Test.RunFrame();
        meanwhile();
        Test.World.Input.ReleaseKey(key);
        Test.RunFrame();
    }

    public string Answer()
    {
        // The editor checks a level in the background, so its message can take a while.
        Test.WaitUntil(() => Test.Shows("Message"), "An answer");
        var label = Test.Find("Message").GetBelow<Label>()!;
        Assert.True(label.Layout.FontSize > 30, $"\"{label.Text}\" is too small to be read.");
        return label.Text;
    }

    public void Draw(SeatData seat)
    {
        Choose(seat.seatNumber);
        // Drivers and elderly passengers have no facing, shape or colour to set.
        if (seat.colorNumber is CustomerF.Driver or CustomerF.Elderly)
        {
            Test.Tap(seat.colorNumber == CustomerF.Driver ? "Driver" : "Elderly");
            return;
        }
        // The editor keeps the facing from seat to seat, so only the difference is turned: from 3
        // to 1 takes two presses, by way of 0.
        for (; facing != seat.turnNumber; facing = (facing + 1) % 4)
            Press(Key.R);
        var shape = seat.Shape()!.Value;
        if (shape == SeatShape.Double)
            Hold(Key.Shift, () => Test.Tap(PointOf(seat.seatNumber)));
        else
            Test.Tap(shape == SeatShape.FirstClass ? "First class" : $"{shape}");
        Test.Tap($"Paint {SeatLook.ToneOf(seat.colorNumber).Name}");
        // These keys switch a property on or off, so they are pressed only for those that the seat
        // has.
        foreach (var (isOn, key) in ((bool, Key)[])
            [(seat.staticSeat, Key.Z), (seat.isLocked, Key.X), (seat.vanish, Key.C), (seat.transparentSeat, Key.M)])
            if (isOn)
                Press(key);
        if (seat.split)
            Test.Tap("Zipper");
        if (seat.iceCount > 0)
            Type("Ice", "Ice count", seat.iceCount);
    }

    public void Draw(HoleObstacleData hatch)
    {
        var vehicle = Panel.Vehicle;
        // A hatch is drawn from the cell in its highest column and lowest row: one over columns 1
        // and 2 and rows 3 and 4 starts at column 2, row 3.
        Choose(vehicle.CellAt(hatch.affectedSeatAreaNumbers.Max(vehicle.Column), hatch.affectedSeatAreaNumbers.Min(vehicle.Row)));
        Test.Tap("Hatch");
        for (var taps = 3; taps > 0 && !Says($"Hatch, {hatch.xSize} ×"); taps--)
            Test.Tap("Wider");
        // The button's name depends on the present length: "Longer" at 1, otherwise "Shorter".
        for (var taps = 3; taps > 0 && !Says($"× {hatch.ySize}"); taps--)
            Test.Tap(Says("× 1") ? "Longer" : "Shorter");
        foreach (var color in hatch.blockSettings.colorCounts.Where(color => color.count > 0))
            Type(null, $"Wait for {SeatLook.ToneOf(color.colorIndex).Name}", color.count);
    }

    void Type(string? opens, string field, int number)
    {
        // The field for ice appears only after a tap on its tool; a hatch's fields are already
        // there, so null is passed.
        if (opens != null)
            Test.Tap(opens);
        Test.Tap(field);
        Test.World.Input.TypeText($"{number}");
        Test.RunFrame();
        Press(Key.Enter);
    }

    public void Draw(List<CustomerF> line, int door)
    {
        if (line.Count == 0)
            return;
        var head = Test.World.Find<Camera>()!.ToCanvas(SeatPanel.OnFloor(CustomerControl.Slot(Panel, door, 0)));
        Test.Tap(head);
        // Each tap adds one passenger, so the order of taps gives the order of the line.
        foreach (var passenger in line)
            Test.Tap(passenger.customerSiralistesi switch
            {
                CustomerF.Driver => "Let the driver join",
                CustomerF.Elderly => "Let elderly join",
                var color => $"Let {$"{(SeatColorEnum)color}".ToLowerInvariant()} join",
            });
        // Covering waits until the line is complete. Names count doors from 1 but places from 0,
        // so "Passenger 1.3" is the fourth at the first door.
        foreach (var (place, passenger) in line.Index())
        {
            if (passenger.id != CustomerF.Covered)
                continue;
            Customer Who() => Test.Find($"Passenger {door + 1}.{place}").Get<Customer>()!;
            // Passengers far back in a long line are out of sight. Each drag moves the line by
            // 200, and after 20 the search ends.
            for (var drags = 20; drags > 0 && Who().IsOutOfSight; drags--)
                Test.Drag(head - new Vector2(0, 500), head - new Vector2(0, 300));
            Test.Tap(Who().Owner);
            Test.Tap("Cover");
        }
    }
}
