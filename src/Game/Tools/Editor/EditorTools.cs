using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tools;

/// <summary>The debug page that opens the editors.</summary>
static class EditorTools
{
    public static void Fill(DebugPage page)
    {
        page.Text(() => $"In work: level {LevelEditor.InWork.Read().ID}{(LevelEditor.InWork.IsSaved ? "" : ", not saved")}");
        page.Button("Edit the level in work", () => Open(page, LevelEditor.Scene));
        page.Button("Edit a new level", () => Replace(page, LevelEditor.Empty(0)));
        page.Id("Edit level", "its id", id => LevelEditor.Find(id), design => Replace(page, design));
        page.Text(() => $"In work: pipe stage {PipeEditor.InWork.Read().id}{(PipeEditor.InWork.IsSaved ? "" : ", not saved")}");
        page.Button("Edit the pipe stage in work", () => Open(page, PipeEditor.Scene));
        page.Id("Edit pipe stage", "its id", PipeEditor.Find, stage => Replace(page, stage));
    }

    /// <summary>The names of the levels that were edited and haven't been saved.</summary>
    public static IEnumerable<string> Unsaved
    {
        get
        {
            if (!LevelEditor.InWork.IsSaved)
                yield return $"level {LevelEditor.InWork.Read().ID}";
            if (!PipeEditor.InWork.IsSaved)
                yield return $"pipe stage {PipeEditor.InWork.Read().id}";
        }
    }

    static void Replace(DebugPage page, PipeSheet stage)
    {
        page.Panel.Close();
        Workbench.AskFirst(PipeEditor.InWork.IsSaved, $"Stage {PipeEditor.InWork.Read().id} isn't saved.", "Discard it", () =>
        {
            PipeEditor.InWork.Begin(stage);
            Open(page, PipeEditor.Scene);
        });
    }

    static void Replace(DebugPage page, Board.LevelDesign design)
    {
        page.Panel.Close();
        Workbench.AskFirst(LevelEditor.InWork.IsSaved, $"Level {LevelEditor.InWork.Read().ID} isn't saved.", "Discard it", () =>
        {
            LevelEditor.InWork.Begin(design);
            Open(page, LevelEditor.Scene);
        });
    }

    static void Open(DebugPage page, string scene)
    {
        page.Panel.Close();
        EventBus.Instance.Fire(new ReturnPoolObjects());
        World.Current.Scenes.Load(scene);
    }
}
