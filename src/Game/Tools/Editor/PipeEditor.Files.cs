using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Levels;
using CoachHop.Pipes;

namespace CoachHop.Game.Tools;

// The level as a whole: its board and its number, and how it's opened, saved and tried.
partial class PipeEditor
{
    internal static Draft<PipeSheet> CurrentDraft { get; } = new("PipeEditor_Level", () => PipeSheet.Empty(Levels.Count, 0));

    static List<PipeLevelData> Levels => Assets.PipeLevels.levelData;

    /// <summary>Returns a copy of a level of the game. Changes to the copy don't affect the game.</summary>
    internal static PipeSheet? Find(int id) => PipeEvent.LevelOf(id) is { } level ? PipeSheet.Of(id, level) : null;

    /// <summary>Changes the size of the board. The new board starts out empty, because the pieces might not fit on it.</summary>
    void AskLayout(int layout)
    {
        if (layout != sheet.level.sceneIndex)
            AskFirst(sheet.level.pipes.Count == 0 || IsSaved, "A different board starts out empty.", "Switch",
                () => Open(CurrentDraft.Begin(PipeSheet.Empty(Id, layout))));
    }

    void AskNew() => AskFirst(IsSaved, $"Stage {Id} isn't saved.", "Discard it",
        () => Open(CurrentDraft.Begin(PipeSheet.Empty(Levels.Count, sheet.level.sceneIndex))));

    void AskOpen() => AskFirst(IsSaved, $"Stage {Id} isn't saved.", "Discard it", () => AskForNumber("LOAD", "Open", null, id =>
    {
        if (id == null)
            return "ID cannot be empty.";
        if (Find(id.Value) is not { } stage)
            return "ID is out of range.";
        Open(CurrentDraft.Begin(stage));
        return null;
    }));

    /// <summary>
    /// Asks for another number for the level. When the level is saved, it replaces the one that has this number in the game. With the
    /// number after the last one, it becomes a new level.
    /// </summary>
    protected override void Rename() => AskForNumber("Override?", "Take it", Id, id =>
    {
        if (id == null)
            return "ID cannot be empty.";
        if (id > Levels.Count)
            return "ID is out of range.";
        sheet.id = id.Value;
        Apply();
        return null;
    });

    protected override void Play()
    {
        PipeVisit.PrepareTrial(sheet.level, SceneName);
        World.Scenes.Load(PipePage.SceneName);
    }

    protected override void Save()
    {
        if (sheet.Unfed.Any())
            return;
        var work = CurrentDraft.Number;
        var taken = PipeSheet.Of(Id, sheet.level);
        Write(!ReplacesStage, content =>
        {
            var library = new PipeLevelLibrary(content);
            var answer = library.AddOrReplace(taken.id, taken.level);
            if (answer.Refusal != null)
                return new(answer.Refusal);
            return new($"Saved. Turns to win: {answer.Turns}", () =>
            {
                Assets.PipeLevels.levelData = library.Levels;
                World.Content.Write("settings/PipeLevels", library.Text);
                CurrentDraft.MarkWritten(work, taken);
            });
        });
    }

    /// <summary>
    /// Whether saving would replace a level to which this draft was never saved, or which somebody has changed since then. Checks the file,
    /// which may have more levels than the running game knows.
    /// </summary>
    bool ReplacesStage
    {
        get
        {
            try
            {
                return ContentFolder != null && new PipeLevelLibrary(ContentFolder).Levels.ElementAtOrDefault(Id) is { } there
                    && !CurrentDraft.HasWritten(RecordJson.WriteChanged(PipeSheet.Of(Id, there)));
            }
            catch (FormatException)
            {
                // There is nothing to replace: saving will fail because of the broken file, and a message will say so.
                return false;
            }
        }
    }
}
