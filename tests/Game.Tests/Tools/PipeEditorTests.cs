/*
 * Drives the pipe editor with simulated taps and keys and compares what it saves with the level
 * data. The constructor copies the content, registers the scenes and opens the editor, so each
 * test begins there with a board of its own. Tests place pieces with Put or Draw, which choose a
 * cell and then tap a tool, and end with Save, which presses S and returns the message on the
 * screen. The draft is read from the preferences, saved levels from the list in Assets or from the
 * copied folder through a new PipeLevelLibrary.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.Scenes;
using CoachHop.Game.Tools;
using CoachHop.Levels;
using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Game.Tests.Tools;

/// <summary>Draws levels of the pipe game as a designer does, in a copy of the content folder.</summary>
public sealed class PipeEditorTests : IDisposable
{
    /// <summary>
    /// The words on the editor's buttons for each type of piece. Draw puts the colour before the
    /// word for sources and fountains, as in "Yellow Source", and a number after it for the others,
    /// as in "Elbow 2".
    /// </summary>
    static readonly Dictionary<PipeType, string> names = new()
    {
        [PipeType.Straight] = "Pipe", [PipeType.Turn] = "Elbow", [PipeType.Multiplier] = "Branch", [PipeType.Start] = "Source", [PipeType.End] = "Fountain",
    };

    readonly string content = Designer.CopyContent();
    readonly TestWorld test;

    public PipeEditorTests()
    {
        // Field initialisers run before this body, so the folder already exists here.
        test = new(content: new(content));
        AllScenes.Register(test.World);
        OpenEditor();
    }

    public void Dispose()
    {
        // The world ends first, while the folder it works with still exists.
        test.Dispose();
        Directory.Delete(content, recursive: true);
    }

    /// <summary>
    /// Asks Assets at each use, so a test sees the list as it is at that moment, including a level
    /// that was saved a line before.
    /// </summary>
    static List<PipeLevelData> Levels => Assets.PipeLevels.levelData;

    /// <summary>One pipe level on each of the five boards.</summary>
    [Theory]
    [InlineData(2, 540, 960)]
    [InlineData(4, 1280, 800)]
    [InlineData(8, 540, 960)]
    [InlineData(11, 1280, 800)]
    [InlineData(14, 540, 960)]
    public void A_shipped_pipe_level_can_be_drawn_again_from_scratch(int id, int width, int height)
    {
        // The cases alternate between an upright and a wide window. The frame after the change
        // lets the new size take effect before the first tap.
        test.World.View.Resize(width, height);
        test.RunFrame();
        var wanted = Levels[id];
        // The button for a board carries its size. The board has to be chosen before drawing,
        // because Choose computes the cells from this layout.
        test.Tap($"{wanted.Layout.Columns} × {wanted.Layout.Rows}");
        foreach (var piece in wanted.pipes)
            Draw(piece, wanted.Layout);

        // The arguments are evaluated in order, so Save runs here, and the lines below depend on
        // it: the drawn level is then the last in memory, and the file must hold the same list as
        // the game.
        Assert.Equal($"Saved. Turns to win: {PipeSolver.CountTurns(wanted, new PipeSolver().Solve(wanted)!)}", Save());
        Assert.Equal(RecordJson.Write(wanted), RecordJson.Write(Levels[^1]));
        Assert.Equal(RecordJson.Write(Levels), RecordJson.Write(new PipeLevelLibrary(content).Levels));

        // A trial mustn't change the draft, so the stored draft is compared with the wanted level
        // after the return.
        Try();
        Assert.Equal(RecordJson.Write(wanted), RecordJson.Write(PipeSheetInWork.level));
    }

    /// <summary>Tries the draft, finished or not, and returns to the editor.</summary>
    void Try()
    {
        test.Tap("Play");
        test.RunUntil(() => test.World.Scenes.Active.Name == PipePage.SceneName, 5, "The trial");
        test.Run(2);
        test.Tap("Home");
        test.RunUntil(() => test.World.Find<PipeEditor>() != null, 5, "The way back");
        // The editor found after the way back is given the folder again, as in OpenEditor, so that
        // later saves go to the copy.
        test.World.Find<PipeEditor>()!.ContentFolder = content;
        test.Run(0.5);
    }

    [Fact]
    public void A_pipe_level_is_saved_only_if_it_can_be_solved_and_is_not_solved_already()
    {
        // The steps build on each other: each one removes the reason for the previous refusal and
        // meets the next.
        var before = Levels.Count;
        Assert.Equal("There is no fountain", Save());
        Try();
        Put(0, 0, "Yellow Fountain");
        // S isn't pressed here. Placing the fountain alone has to bring up the message.
        Assert.Equal("Yellow has no source", Answer());
        Assert.Equal("Yellow has no source", Save());
        Try();
        // The source is in the corner opposite the fountain with no pipes between them, so no
        // turning can connect the two.
        Put(4, 4, "Yellow Source");
        Assert.Equal("No solution was found", Save());
        Put(0, 1, "Yellow Source");
        test.Tap("Turn");
        // Placing the fountain again chooses its cell, so the presses of R turn the fountain and
        // not the source, which was turned just before.
        Put(0, 0, "Yellow Fountain");
        Press(Key.R);
        Press(Key.R);
        Press(Key.R);
        Assert.Equal("Solved already", Save());
        // The fountain has passed the solved position by one quarter turn. Pieces turn one way
        // only, so 4 - 1 = 3 turns lead back to it, which is the number in the message.
        Press(Key.R);
        Assert.Equal("Saved. Turns to win: 3", Save());
        // The unused source at (4, 4) is saved too, and the two sources have different numbers.
        // Sorting makes the check independent of the order of the pieces.
        Assert.Equal([0, 1], Levels[^1].pipes.Where(piece => piece.type == PipeType.Start).Select(piece => piece.sourceID).Order());
        // Four refused saves and a successful one add exactly one level.
        Assert.Equal(before + 1, Levels.Count);
    }

    /// <summary>A red cross marks a fountain without a source. The green ring around the chosen cell mustn't cover the cross.</summary>
    [Fact]
    public void The_cross_on_a_chosen_fountain_without_a_source_is_fully_visible()
    {
        Put(2, 2, "Blue Fountain");
        var whileChosen = Cross();
        // Put has left this cell chosen, and a second tap on it ends the choice. The second
        // picture is therefore taken without the green ring.
        Choose(2, 2, PipeLayout.All[0]);
        var later = Cross();
        // Makes sure that the sampled square really contains the red cross. Without this, two
        // equal pictures of an empty spot would pass the comparison below.
        Assert.Contains(later, color => color is { Red: > 200, Green: < 100, Blue: < 100 });
        Assert.Equal(later, whileChosen);

        // Returns the colours around the cross. The fountain is in the middle of the board.
        SKColor[] Cross()
        {
            test.Run(0.5);
            using var picture = SKBitmap.Decode(test.TakePicture());
            var place = test.Find("Place");
            // Pixels of the picture for each unit of the view, which needn't be 1.
            var unit = picture.Width / test.World.View.Size.X;
            // The centre of the cross, 22 units inside the upper right corner of the cell. Y grows
            // upwards in the world but downwards in the picture, so the position's Y is negated
            // and the corner has a negative Y.
            var corner = new Vector2(place.Position.X, -place.Position.Y) + new Vector2(1, -1) * (Pipework.CellSize / 2 - 22) * place.LocalScale.X;
            var at = (test.World.View.Size / 2 + corner) * unit;
            // Half the side of the sampled square in pixels. The ranges below run from -reach to
            // reach - 1, so a reach of 16 gives 32 × 32 colours.
            var reach = (int)(16 * place.LocalScale.X * unit);
            return [.. from y in Enumerable.Range(-reach, 2 * reach) from x in Enumerable.Range(-reach, 2 * reach)
                select picture.GetPixel((int)at.X + x, (int)at.Y + y)];
        }
    }

    /// <summary>
    /// The level tool may have added a level with the draft's number while the game was running. The designer may also leave the editor
    /// before the level has been saved.
    /// </summary>
    [Fact]
    public void Saving_asks_before_it_replaces_a_level_and_succeeds_even_if_the_editor_is_left()
    {
        // Plays the part of the level tool. It has its own list, so saving it puts a level with
        // the number id into the file while the game's list still ends at id - 1.
        var library = new PipeLevelLibrary(content);
        var id = Levels.Count;
        library.Levels.Add(library.Levels[3]);
        library.Save();
        Put(0, 0, "Yellow Fountain");
        Put(0, 1, "Yellow Source");
        Press(Key.S);
        // The helper Save can't be used here, as it waits for a message and S brings up a question
        // this time.
        test.Run(0.8);
        test.Tap("Go back");
        test.Run(0.5);
        // Going back must leave the file exactly as the other library wrote it.
        Assert.Equal(library.Text, new PipeLevelLibrary(content).Text);

        Press(Key.S);
        test.Run(0.8);
        test.Tap("Replace it");
        // The scene changes right after the tap, with no wait for an answer. The level with its
        // two pieces must still reach both the list in memory and the file.
        test.World.Scenes.Load("Main");
        test.WaitUntil(() => Levels.Count > id, "The stage");
        Assert.Equal(2, Levels[id].pipes.Count);
        Assert.Equal(2, new PipeLevelLibrary(content).Levels[id].pipes.Count);
    }

    [Fact]
    public void The_editor_asks_before_a_saved_pipe_level_is_replaced_by_another_board()
    {
        var id = Levels.Count;
        Put(0, 0, "Yellow Fountain");
        Put(0, 1, "Yellow Source");
        Assert.StartsWith("Saved", Save());
        // The draft is now changed on the same board. Saving it again must succeed without a
        // question, and the result is the state that has to survive below.
        test.Tap("Turn");
        Assert.StartsWith("Saved", Save());
        var saved = RecordJson.Write(Levels[id]);

        // The buttons for the boards are shown while no cell is chosen.
        Choose(0, 1, PipeLayout.All[0]);
        test.Tap($"{PipeLayout.All[1].Columns} × {PipeLayout.All[1].Rows}");
        Press(Key.S);
        test.Run(0.8);
        test.Tap("Go back");
        test.Run(0.5);
        // Reads the file anew, because the list in memory alone wouldn't show whether the file was
        // overwritten.
        Assert.Equal(saved, RecordJson.Write(new PipeLevelLibrary(content).Levels[id]));
    }

    /// <summary>
    /// If the editor opened a level that can't be built, that level would become the draft, and the editor would stay blank at each start.
    /// </summary>
    [Fact]
    public void A_pipe_level_that_cannot_be_built_is_not_opened()
    {
        // Spoils only the level in memory. No board has the index 99, so the level can't be built.
        Levels[0].sceneIndex = 99;
        test.Tap("Open");
        test.Run(0.8);
        test.World.Input.TypeText("0");
        // The frame lets the field take in the typed text before Enter confirms it.
        test.RunFrame();
        Press(Key.Enter);
        Assert.Contains(test.World.FindAll<Label>(), label => label.Text == "ID is out of range.");
    }

    /// <summary>
    /// Another version of the game may have stored a draft that this version can't open. If the editor tried to, it would stay blank at
    /// each start.
    /// </summary>
    [Theory]
    [InlineData("""{"sceneIndex":5}""")]
    [InlineData("""{"pipes":[{"position":{"x":5,"y":0}}]}""")]
    [InlineData("""{"pipes":[{"type":5}]}""")]
    [InlineData("""{"pipes":[{"type":"End","color":"Pink"}]}""")]
    public void The_pipe_editor_begins_with_an_empty_draft_if_the_stored_one_is_damaged(string level)
    {
        // In this string only double braces insert a value. The first case gives
        // {"id":3,"level":{"sceneIndex":5}}.
        test.World.Preferences.SetString("PipeEditor_Level", $$"""{"id":3,"level":{{level}}}""");
        OpenEditor();
        Put(0, 0, "Yellow Fountain");
        // The number is the next free one and not the stored 3, and the only piece is the one just
        // placed, so nothing of the damaged draft is left.
        Assert.Equal((Levels.Count, 1), (PipeSheetInWork.id, PipeSheetInWork.level.pipes.Count));
    }

    [Fact]
    public void Saving_does_not_change_a_file_that_a_merge_has_broken()
    {
        var file = Path.Combine(content, "settings", "PipeLevels.json");
        // The marker makes the file invalid JSON. If it's still at the end after the attempt to
        // save, the file hasn't been written anew.
        File.AppendAllText(file, "<<<<<<< HEAD");
        Put(0, 0, "Yellow Fountain");
        Put(0, 1, "Yellow Source");
        Assert.Equal("A file in the repository is broken", Save());
        Assert.EndsWith("<<<<<<< HEAD", File.ReadAllText(file));
    }

    /// <summary>
    /// Also called in the middle of a test to make the editor read the stored draft again. The
    /// folder can be set only after the scene is open, when the editor exists.
    /// </summary>
    void OpenEditor()
    {
        test.Open(PipeEditor.SceneName);
        test.World.Find<PipeEditor>()!.ContentFolder = content;
        test.Run(0.2);
    }

    /// <summary>
    /// Parses the stored preference at each use, so it shows the draft as the editor last stored
    /// it.
    /// </summary>
    PipeSheet PipeSheetInWork => RecordJson.Read<PipeSheet>(test.World.Preferences.GetString("PipeEditor_Level"))!;

    void Draw(PipePiece piece, PipeLayout layout)
    {
        Choose(piece.position.x, piece.position.y, layout);
        if (piece.type is PipeType.Start or PipeType.End)
        {
            test.Tap($"{piece.color} {names[piece.type]}");
            // A new source or fountain faces 1, and each R adds 1 and wraps from 3 to 0. The sum
            // is computed before the &. Direction 0 takes three presses: 1, 2, 3, 0. A direction
            // outside 0 to 3 would never end the loop.
            for (var facing = 1; facing != piece.desiredDirection; facing = facing + 1 & 3)
                Press(Key.R);
        }
        else
        {
            // These pieces have a button for each facing that looks different, counted from 1.
            // With a FacingCount of 2, direction 3 taps button 3 % 2 + 1 = 2, which stands for
            // direction 1, and the two presses of R below turn it to 3.
            test.Tap($"{names[piece.type]} {piece.desiredDirection % piece.type.FacingCount() + 1}");
            if (piece.desiredDirection >= piece.type.FacingCount())
            {
                Press(Key.R);
                Press(Key.R);
            }
        }
    }

    /// <summary>
    /// Works only on the first board of PipeLayout.All, and leaves the cell chosen.
    /// </summary>
    void Put(int x, int y, string tool)
    {
        Choose(x, y, PipeLayout.All[0]);
        test.Tap(tool);
    }

    void Choose(int x, int y, PipeLayout layout)
    {
        var place = test.Find("Place");
        // Cells are counted from the middle of the board. With 5 columns, column 0 is 2 cells to
        // the left and column 2 is in the centre. Dividing by 2f keeps the half cell that an even
        // number of columns needs.
        var at = place.Position + new Vector3(x - (layout.Columns - 1) / 2f, y - (layout.Rows - 1) / 2f, 0) * Pipework.CellSize * place.LocalScale.X;
        test.Press(new(at.X, at.Y));
        test.Release();
    }

    /// <summary>
    /// Returns at once if a message is already on the screen, so it must follow the action whose
    /// answer is wanted.
    /// </summary>
    string Answer()
    {
        test.WaitUntil(() => test.Shows("Message"), "An answer");
        return test.Find("Message").GetBelow<Label>()!.Text;
    }

    string Save()
    {
        Press(Key.S);
        return Answer();
    }

    /// <summary>
    /// Each state of the key gets a frame of its own, so that repeated presses of the same key
    /// count separately.
    /// </summary>
    void Press(Key key)
    {
        test.World.Input.PressKey(key);
        test.RunFrame();
        test.World.Input.ReleaseKey(key);
        test.RunFrame();
    }
}
