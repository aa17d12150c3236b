/*
 * Replaces, renames, saves and tries the level as a whole, and shows the tools for that. The
 * design in work belongs to the static CurrentDraft. Tools that swap the design ask first, then
 * hand the result of CurrentDraft.Begin to Open; the door switch and Rename write into
 * level.Design instead and call Apply. Saving works on a copy of the design, and the draft is
 * marked as written only in the callback of a successful write.
 */
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Levels;

namespace CoachHop.Game.Tools;

// The level as a whole: its vehicle and its number, and how it's opened, saved and tried.
partial class LevelEditor
{
    /// <summary>
    /// Static, so that the draft doesn't depend on an editor instance: the debug page begins a
    /// design here before it loads the scene.
    /// </summary>
    internal static Draft<LevelDesign> CurrentDraft { get; } = new("LevelEditor_Design", () => Empty(0));

    /// <summary>
    /// The ID comes from the content folder. If no folder is found, it's 1.
    /// </summary>
    internal static LevelDesign Empty(int vehicle) => new()
    {
        ID = LevelLibrary.FindContentFolder() is { } content ? LevelLibrary.NextId(content) : 1, seatPanelNumber = vehicle,
    };

    protected override void FillLevelTools(ToolPanel panel)
    {
        var vehicle = level.Vehicle;
        var name = vehicle.Title;
        // The switch for the second door can only be used in a vehicle with at least two doors;
        // otherwise it's shown pale and doesn't react.
        var hasDoor = vehicle.Doors.Count > 1;
        if (panel.IsWide)
        {
            panel.AddRow(300, (body, width) => MakeVehicle(body, width, 300, name));
            panel.AddRow(92, (body, width) => MakeDoorSwitch(body, width, hasDoor));
            panel.AddRow(112, (body, width) => Ui.Button(body, "New", Tone.Blue, AskNew, width, 112).Owner,
                (body, width) => Ui.Button(body, "Open", Tone.Blue, AskOpen, width, 112).Owner);
            panel.AddRow(112, (body, width) => Ui.Button(body, "Empty it", Tone.Red, AskEmpty, width, 112).Owner);
            return;
        }
        panel.AddHeading("Vehicle Select", AreaText);
        // Two columns with a gap of 20 fill the width. If it's 1000, half is 490, and the second
        // column runs from 510 to 1000.
        var half = panel.Width / 2 - 10;
        panel.Place(MakeVehicle(panel.Body, half, 252, name), 0, half, 252);
        panel.Place(MakeDoorSwitch(panel.Body, half, hasDoor), half + 20, half, 92, 14);
        panel.Place(Ui.Button(panel.Body, "Open a level", Tone.Blue, AskOpen, half, 116).Owner, half + 20, half, 116, 130);
        panel.Place(Ui.Button(panel.Body, "New level", Tone.Blue, AskNew, half, 116).Owner, 0, half, 116, 268);
        panel.Place(Ui.Button(panel.Body, "Empty it", Tone.Red, AskEmpty, half, 116).Owner, half + 20, half, 116, 268);
    }

    SceneObject MakeVehicle(SceneObject parent, float width, float height, string name)
    {
        var it = Ui.Element(parent, "Vehicle", width, height);
        it.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Card(w, h));
        Ui.Picture(it, Coaches.Thumbnail(level.Vehicle, width * 0.52f)).At(0, 16);
        Ui.Label(it, name, 42).In(width - 40, 56).At(0, 36, 0.5f, 0);
        Ui.Button(it, Icon.Back, Tone.Blue, () => AskToSwitchVehicle(-1), 92).At(52, 20, 0, 0.5f).Owner.Name = "Vehicle before";
        Ui.Button(it, Icon.Next, Tone.Blue, () => AskToSwitchVehicle(1), 92).At(-52, 20, 1, 0.5f).Owner.Name = "Vehicle next";
        return it;
    }

    SceneObject MakeDoorSwitch(SceneObject parent, float width, bool isAllowed)
    {
        var it = Ui.Element(parent, "Second door", width, 92);
        var style = TextStyles.Plain(44, isAllowed ? null : TextStyles.Pale) with { HorizontalAlign = TextAlign.Start };
        Ui.Label(it, "Second door", style: style).In(width - 170, 80).At((width - 170) / 2, 0, 0);
        var place = Ui.Element(it, "Switch", 150, 80).At(-75, 0, 1);
        place.Add<SwitchLook>();
        place.Add<Switch>(it =>
        {
            // The value is set before Changed is assigned, so that showing the present state can't
            // run the handler and its Apply.
            it.Value = level.Design.secondDoor;
            it.IsInteractable = isAllowed;
            it.Changed = value =>
            {
                level.Design.secondDoor = value;
                // The chosen passenger may stand in the line of the door that is being switched
                // off, so the choice is dropped before Apply.
                door = -1;
                passenger = -1;
                Apply();
            };
        });
        if (!isAllowed)
            it.Add<Group>(group => group.Alpha = 0.5f);
        return it;
    }

    /// <summary>
    /// Looks only at these lists. The ID, the vehicle and the second door don't count, so a level
    /// without content can change its vehicle or be emptied without being saved.
    /// </summary>
    bool IsEmpty => level.Design is
    {
        seatData.Count: 0, obstacleList.Count: 0, coloredGridDatas.Count: 0, holeObstacles.Count: 0, seatAreaSettings.Count: 0,
        customerSiralistesi.Count: 0, customerSiralistesi2.Count: 0,
    };

    /// <summary>
    /// Changes the vehicle to the next or previous one. The new vehicle starts out empty, because the seats might not fit into it.
    /// </summary>
    void AskToSwitchVehicle(int step) => AskFirst(IsEmpty || CurrentDraft.IsSaved, "A different vehicle starts out empty.", "Switch", () =>
    {
        // Adding the count keeps the result from turning negative, since % keeps the sign of its
        // left side. With 15 vehicles, a step of -1 from vehicle 0 gives (0 - 1 + 15) % 15 = 14.
        var next = (level.Design.seatPanelNumber + step + Vehicles.Count) % Vehicles.Count;
        Open(CurrentDraft.Begin(new() { ID = Id, seatPanelNumber = next }));
    });

    /// <summary>
    /// Begins a fresh design that keeps only the ID and the vehicle.
    /// </summary>
    void AskEmpty() => AskFirst(IsEmpty || CurrentDraft.IsSaved,
        "Everything on board and in the lines will be gone.", "Empty it",
        () => Open(CurrentDraft.Begin(new() { ID = Id, seatPanelNumber = level.Design.seatPanelNumber })));

    /// <summary>
    /// IsEmpty doesn't count here, unlike in AskEmpty, because the new level also takes another ID.
    /// The vehicle stays the same.
    /// </summary>
    void AskNew() => AskFirst(CurrentDraft.IsSaved, $"Level {Id} isn't saved.", "Discard it",
        () => Open(CurrentDraft.Begin(Empty(level.Design.seatPanelNumber))));

    void AskOpen() => AskFirst(CurrentDraft.IsSaved, $"Level {Id} isn't saved.", "Discard it", AskForLevel);

    void AskForLevel() => AskForNumber("Open a level", "Open", null, id =>
    {
        // Find returns null for a missing number, for an unknown level and when there is no
        // LevelManager, so this answer covers all three. A returned text is a refusal, and null
        // means that the number was taken.
        if (Find(id) is not { } design)
            return "There is no such level.";
        Open(CurrentDraft.Begin(design));
        return null;
    });

    /// <summary>Returns a copy of a level of the game. Changes to the copy don't affect the game.</summary>
    internal static LevelDesign? Find(int? id) =>
        id is { } number && LevelManager.instance?.GetLevelData(number) is { } design ? Blueprint.Copy(design) : null;

    protected override void Rename() => AskForNumber("The level's number", "Take it", Id, id =>
    {
        // Null doesn't match the range either, so id.Value below has a value. Whether the number
        // belongs to another level isn't checked here; ReplacesLevel looks at that when the level
        // is saved.
        if (id is not (>= 1 and < LevelLibrary.FirstSampleId))
            return $"It must lie between 1 and {LevelLibrary.FirstSampleId - 1}.";
        level.Design.ID = id.Value;
        Apply();
        return null;
    });

    protected override void Save()
    {
        // The draft's number and the copy are taken together before the write, so that MarkWritten
        // gets the state that was written, even if the design has changed by the time the callback
        // runs.
        var work = CurrentDraft.Number;
        var design = Blueprint.Copy(level.Design);
        Write(!ReplacesLevel, content =>
        {
            // With a refusal, the result carries no callback, so neither the game's levels nor the
            // draft's saved state change here.
            var answer = Intake.TryAdd(new(content), design);
            if (answer.Refusal != null)
                return new(answer.Refusal);
            return new($"Saved. Moves to win: {answer.Drops}", () =>
            {
                // Reads the level's .moves file from the content folder, so that file must exist
                // once TryAdd has succeeded.
                LevelManager.instance!.AddPermanently(design, File.ReadAllText(Path.Combine(content, "Levels", $"{design.ID}.moves")));
                CurrentDraft.MarkWritten(work, design);
            });
        });
    }

    /// <summary>
    /// Whether saving would replace a file to which this draft was never saved, or which somebody has changed since then.
    /// </summary>
    bool ReplacesLevel
    {
        get
        {
            if (ContentFolder == null)
                return false;
            var file = Path.Combine(ContentFolder, "Levels", $"{Id}.json");
            // Trimmed, so that white space at the ends of the file, such as a final line break,
            // doesn't count as somebody's change.
            return File.Exists(file) && !CurrentDraft.HasWritten(File.ReadAllText(file).Trim());
        }
    }

    protected override void Play() => World.Scenes.Load(LevelTrial.SceneName);
}
