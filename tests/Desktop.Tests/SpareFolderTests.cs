using CoachHop.Engine;
using CoachHop.Engine.Tests.Data;

namespace CoachHop.Desktop.Tests;

/// <summary>What the player wins while his own folder can't be written. The real program runs, with a folder for temporary files of its own.</summary>
public sealed class SpareFolderTests : IDisposable
{
    readonly DirectoryInfo own = Directory.CreateTempSubdirectory("player"), temporary = Directory.CreateTempSubdirectory("spare");

    public static bool CanHold => HeldFile.IsPossible && !OperatingSystem.IsWindows();

    string Spare => Path.Combine(temporary.FullName, $"Coach Hop {Environment.UserName}");

    public void Dispose()
    {
        own.Delete(recursive: true);
        temporary.Delete(recursive: true);
    }

    /// <summary>If the player has gone on in his own folder meanwhile, he is told where the rest lies.</summary>
    [Theory(SkipUnless = nameof(CanHold), Skip = "Here nobody can keep a folder from being written")]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void What_is_won_while_the_folder_can_not_be_written_comes_back(bool hasPlayed, bool goesOn)
    {
        if (hasPlayed)
            Start();
        using (new HeldFile(own.FullName))
            for (var level = 32; level <= 33; level++)
            {
                Start();
                Reach(Spare, level);
            }
        if (goesOn)
            Reach(own.FullName, 12);

        Assert.Equal(goesOn, Start().Contains("What was won"));
        Assert.Equal(goesOn ? 12 : 33, Reach(own.FullName, 34));
        Assert.DoesNotContain("What was won", Start());
        Assert.Equal(34, Reach(own.FullName, 35));
    }

    /// <summary>They left no note for whom it is.</summary>
    [Fact(SkipUnless = nameof(CanHold), Skip = "Here nobody can keep a folder from being written")]
    public void What_was_won_there_with_an_older_game_goes_on()
    {
        Directory.CreateDirectory(Spare);
        Reach(Spare, 32);
        using (new HeldFile(own.FullName))
            Start();
        Assert.Equal(32, Reach(Spare, 33));
        Start();
        Assert.Equal(33, Reach(own.FullName, 34));
    }

    /// <summary>There may be room for the file, but not for the log of a killed game, without which it is older.</summary>
    [Fact(SkipUnless = nameof(CanHold), Skip = "Here nobody can keep a folder from being written")]
    public void What_can_come_back_only_in_part_stays_in_use_until_all_of_it_can()
    {
        using (new HeldFile(own.FullName))
            Start();
        string[] files = [Path.Combine(Spare, "progress.db"), Path.Combine(Spare, "progress.db-wal")];
        using (var killed = new Preferences(files[0], Assert.Fail))
        {
            killed.SetInt("LEVEL", 33);
            killed.EndFrame();
            foreach (var file in files)
                File.Copy(file, file + ".killed");
        }
        foreach (var file in files)
            File.Move(file + ".killed", file, overwrite: true);

        var obstacle = own.CreateSubdirectory("progress.db-wal.new");
        Assert.Contains("Cannot write", Start());
        Assert.Equal(33, Reach(Spare, 34));
        obstacle.Delete();
        Start();
        Assert.Equal(34, Reach(own.FullName, 35));
    }

    /// <summary>Plays for a moment, and gives what the player was told.</summary>
    string Start()
    {
        using var game = new RunningGame(temporary, $"--frames 2 --data \"{own}\"", "SDL_VIDEO_DRIVER=dummy", "TMPDIR=.");
        Assert.Equal(0, game.WaitForEnd());
        return game.Errors;
    }

    /// <summary>Gives the level at which the player was.</summary>
    static int Reach(string folder, int level)
    {
        using var stored = new Preferences(Path.Combine(folder, "progress.db"), Assert.Fail);
        var before = stored.GetInt("LEVEL");
        stored.SetInt("LEVEL", level);
        return before;
    }
}
