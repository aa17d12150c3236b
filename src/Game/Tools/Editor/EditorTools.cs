/*
 * Leads from a debug page into the level and pipe stage editors, and lists the drafts with unsaved
 * changes. Both editors keep their work in a static CurrentDraft, which the texts here read. The
 * buttons for work in progress go straight to Open, while a new or found design passes through a
 * Replace overload, which begins a draft with it and then calls Open.
 */
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tools;

/// <summary>The debug page that opens the editors.</summary>
static class EditorTools
{
    public static void Fill(DebugPage page)
    {
        // The text is a lambda, so it reads the draft when it's evaluated, not when the page is
        // filled.
        page.AddText(() => $"In work: level {LevelEditor.CurrentDraft.Read().ID}{(LevelEditor.CurrentDraft.IsSaved ? "" : ", not saved")}");
        page.AddButton("Edit the level in work", () => Open(page, LevelEditor.SceneName));
        page.AddButton("Edit a new level", () => Replace(page, LevelEditor.Empty(0)));
        page.AddId("Edit level", "its id", id => LevelEditor.Find(id), design => Replace(page, design));
        page.AddText(() =>
            $"In work: pipe stage {PipeEditor.CurrentDraft.Read().id}{(PipeEditor.CurrentDraft.IsSaved ? "" : ", not saved")}");
        page.AddButton("Edit the pipe stage in work", () => Open(page, PipeEditor.SceneName));
        page.AddId("Edit pipe stage", "its id", PipeEditor.Find, stage => Replace(page, stage));
    }

    /// <summary>The names of the levels that were edited and haven't been saved.</summary>
    public static IEnumerable<string> Unsaved
    {
        get
        {
            // The iterator runs lazily: each draft is checked only when the enumeration reaches
            // it.
            if (!LevelEditor.CurrentDraft.IsSaved)
                yield return $"level {LevelEditor.CurrentDraft.Read().ID}";
            if (!PipeEditor.CurrentDraft.IsSaved)
                yield return $"pipe stage {PipeEditor.CurrentDraft.Read().id}";
        }
    }

    static void Replace(DebugPage page, PipeSheet stage)
    {
        page.Panel.Close();
        Workbench.AskFirst(PipeEditor.CurrentDraft.IsSaved, $"Stage {PipeEditor.CurrentDraft.Read().id} isn't saved.", "Discard it", () =>
        {
            // Begin has to come before Open, so that the new draft is in place when the scene is
            // requested.
            PipeEditor.CurrentDraft.Begin(stage);
            Open(page, PipeEditor.SceneName);
        });
    }

    static void Replace(DebugPage page, LevelDesign design)
    {
        page.Panel.Close();
        Workbench.AskFirst(LevelEditor.CurrentDraft.IsSaved, $"Level {LevelEditor.CurrentDraft.Read().ID} isn't saved.", "Discard it", () =>
        {
            LevelEditor.CurrentDraft.Begin(design);
            Open(page, LevelEditor.SceneName);
        });
    }

    static void Open(DebugPage page, string scene)
    {
        // The buttons for work in progress don't go through Replace, so the panel has to be closed
        // here too.
        page.Panel.Close();
        EventBus.Instance.Fire(new ReturnPoolObjects());
        World.Current.Scenes.Load(scene);
    }
}
