using CoachHop.Engine;
using CoachHop.Levels;

namespace CoachHop.Game.Tools;

/// <summary>The way of the work into the files of the repository.</summary>
partial class Workbench
{
    bool isSaving;

    /// <summary>The folder that saved work goes to; none outside the repository.</summary>
    public string? Content { get; set; } = Shelf.FindContent();

    /// <summary>How the attempt to save something has ended.</summary>
    /// <param name="Text">Why it wasn't written, or what is to be said of it.</param>
    /// <param name="Keep">Lets the running game have it, too. There is nothing to keep when it wasn't written.</param>
    protected readonly record struct Outcome(string Text, Action? Keep = null);

    /// <summary>Checks and writes the work beside the game, since that takes longer than a frame.</summary>
    /// <param name="isNew">Whether nothing of this number would be lost.</param>
    /// <param name="write">Gets the content folder. It has to work on a copy.</param>
    protected void Write(bool isNew, Func<string, Outcome> write)
    {
        if (isSaving)
            return;
        if (Content is not { } content)
            Say("Only in the repository can levels be saved");
        else
            AskFirst(isNew, $"There is a {Kind.ToLowerInvariant()} {Id} already.", "Replace it", () => World.Run(Write(() => write(content))));
    }

    async Task Write(Func<Outcome> write)
    {
        isSaving = true;
        try
        {
            var outcome = await Task.Run(write);
            // Whoever has gone on to a trial meanwhile has saved it all the same.
            outcome.Keep?.Invoke();
            if (IsAlive)
                Say(outcome.Text, isGood: outcome.Keep != null);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or FormatException)
        {
            Say(failure is FormatException ? "A file in the repository is broken" : "The file can't be written");
            Log.Warning($"{Kind} {Id} wasn't saved: {failure.Message}");
        }
        finally
        {
            isSaving = false;
        }
    }
}
