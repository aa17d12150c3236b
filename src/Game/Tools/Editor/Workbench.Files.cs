using CoachHop.Engine;
using CoachHop.Levels;

namespace CoachHop.Game.Tools;

// How editors save levels to the files of the repository.
partial class Workbench
{
    bool isSaving;

    /// <summary>The content folder of the repository, to which levels are saved. Null if the game isn't in a repository.</summary>
    public string? ContentFolder { get; set; } = LevelLibrary.FindContentFolder();

    /// <summary>The result of an attempt to save a level.</summary>
    /// <param name="Text">The message for the designer: why the level wasn't saved, or that it was.</param>
    /// <param name="ApplyToGame">Called to use the saved level in the running game, too. Null if the level wasn't saved.</param>
    protected readonly record struct Outcome(string Text, Action? ApplyToGame = null);

    /// <summary>Checks and saves the level on another thread, since that takes longer than a frame.</summary>
    /// <param name="isNew">Whether saving replaces no other level. Otherwise, the designer is asked first.</param>
    /// <param name="write">
    /// Saves the level. Called on the other thread, with the content folder. It must use a copy of the level, because the designer may
    /// change the original meanwhile.
    /// </param>
    protected void Write(bool isNew, Func<string, Outcome> write)
    {
        if (isSaving)
            return;
        if (ContentFolder is not { } folder)
        {
            SetMessage("Only in the repository can levels be saved");
            return;
        }
        AskFirst(isNew, $"There is a {Kind.ToLowerInvariant()} {Id} already.", "Replace it",
            () => World.FireAndForget(Write(() => write(folder))));
    }

    async Task Write(Func<Outcome> write)
    {
        isSaving = true;
        try
        {
            var outcome = await Task.Run(write);
            // The designer may have left the editor meanwhile, for example to try the level. The running game uses the saved level anyway.
            outcome.ApplyToGame?.Invoke();
            if (IsAlive)
                SetMessage(outcome.Text, isGood: outcome.ApplyToGame != null);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or FormatException)
        {
            SetMessage(failure is FormatException ? "A file in the repository is broken" : "The file can't be written");
            Log.Warning($"{Kind} {Id} wasn't saved: {failure.Message}");
        }
        finally
        {
            isSaving = false;
        }
    }
}
