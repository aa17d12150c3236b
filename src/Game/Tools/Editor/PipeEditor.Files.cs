using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Levels;
using CoachHop.Pipes;

namespace CoachHop.Game.Tools;

/// <summary>The level as a whole, and the way into the game.</summary>
partial class PipeEditor
{
    /// <summary>The number under which the level in work was last saved.</summary>
    const string WrittenKey = "PipeEditor_Written";

    bool isSaving;

    internal static Draft<PipeSheet> InWork { get; } = new("PipeEditor_Level", () => PipeSheet.Empty(Levels.Count, 0));

    /// <summary>The folder that saved levels go to; none outside the repository.</summary>
    public string? Content { get; set; } = Shelf.FindContent();

    static List<PipeLevelData> Levels => Assets.PipeLevels.levelData;

    /// <summary>Takes a level that lies in the file, or an empty one, as the work to go on with.</summary>
    internal static PipeSheet Begin(PipeSheet sheet)
    {
        InWork.Begin(sheet);
        World.Current.Preferences.Delete(WrittenKey);
        return sheet;
    }

    /// <summary>A level of the game, to be changed without changing the game's own.</summary>
    internal static PipeSheet? Find(int id) => Levels.ElementAtOrDefault(id) is { } level ? PipeSheet.Of(id, level) : null;

    /// <summary>Pieces of one board don't fit onto another, which begins empty.</summary>
    void AskLayout(int layout)
    {
        if (layout != sheet.level.sceneIndex)
            AskFirst(sheet.level.pipes.Count == 0, "Another board begins empty.", "Exchange it", () =>
            {
                var empty = PipeSheet.Empty(Id, layout);
                InWork.Store(empty);
                Open(empty);
            });
    }

    void AskNew() => AskFirst(IsSaved, $"Stage {Id} isn't saved.", "Leave it", () => Open(Begin(PipeSheet.Empty(Levels.Count, sheet.level.sceneIndex))));

    void AskOpen() => AskFirst(IsSaved, $"Stage {Id} isn't saved.", "Leave it", () => AskForNumber("LOAD", "Open", null, id =>
    {
        if (id == null)
            return "ID cannot be empty.";
        if (Find(id.Value) is not { } stage)
            return "ID is out of range.";
        Open(Begin(stage));
        return null;
    }));

    /// <summary>A level replaces another one, or becomes the one after the last.</summary>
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
        PipeVisit.Try(sheet.level, Scene);
        World.Scenes.Load(PipePage.Scene);
    }

    protected override void Save()
    {
        if (isSaving || sheet.Unfed.Any())
            return;
        if (Content == null)
            Say("Only in the repository can levels be saved");
        else
            AskFirst(Id >= Levels.Count || World.Preferences.GetInt(WrittenKey, -1) == Id, $"There is a stage {Id} already.", "Replace it", () => World.Run(Write(Content)));
    }

    /// <summary>Solving it may take longer than a frame.</summary>
    async Task Write(string content)
    {
        (isSaving, var taken) = (true, PipeSheet.Of(Id, sheet.level));
        try
        {
            var shelf = new PipeShelf(content);
            var answer = await Task.Run(() => shelf.Take(taken.id, taken.level));
            if (!IsAlive)
                return;
            if (answer.Refusal != null)
            {
                Say(answer.Refusal);
                return;
            }
            Assets.PipeLevels.levelData = shelf.Levels;
            InWork.MarkSaved(taken);
            World.Preferences.SetInt(WrittenKey, taken.id);
            Say($"Saved: {answer.Turns} turns", isGood: true);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or FormatException)
        {
            Say("The file can't be written");
            Log.Warning($"Stage {taken.id} wasn't saved: {failure.Message}");
        }
        finally
        {
            isSaving = false;
        }
    }
}
