using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace CoachHop.Engine.Tests.Data;

/// <summary>Starts this test program again and again in a process of its own, and kills it while it stores preferences.</summary>
public class KilledProcessTests
{
    const string VictimFile = "COACHHOP_TEST_VICTIM_FILE";

    [Fact]
    public void A_killed_process_keeps_its_finished_frames_and_nothing_of_an_unfinished_one()
    {
        var folder = Directory.CreateTempSubdirectory("coachhop-").FullName;
        var file = Path.Combine(folder, "preferences.db");
        var random = new Random(7);
        var reports = new List<string>();

        for (var kill = 0; kill < 20; kill++)
        {
            var finished = PlayAndDie(file, TimeSpan.FromMilliseconds(random.Next(40)));

            using var preferences = new Preferences(file, reports.Add);
            var frame = preferences.GetInt("frame");
            Assert.InRange(frame, finished, finished + 1);
            Assert.Equal(frame, preferences.GetFloat("coins"));
            Assert.Equal($"after frame {frame}", preferences.GetString("text"));
            Assert.Equal(frame % 2 == 0, preferences.HasKey("even"));
        }

        Assert.Empty(reports);
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Starts a process and kills it some time after its first frame. Returns the last frame that it reported as finished.
    /// </summary>
    static int PlayAndDie(string file, TimeSpan time)
    {
        using var victim = Process.Start(Victim.Start(VictimFile, file))!;
        var output = victim.StandardOutput;
        var finished = int.Parse(output.ReadLine()!);
        var rest = output.ReadToEndAsync();
        Thread.Sleep(time);
        victim.Kill();
        victim.WaitForExit();

        var lines = rest.Result.Split('\n');
        return lines.Length > 1 ? int.Parse(lines[^2]) : finished;
    }

    /// <summary>
    /// If a test started this process in order to kill it, this method stores one frame after another until then. It runs before the test
    /// runner begins.
    /// </summary>
    [ModuleInitializer]
    internal static void PlayWhenVictim()
    {
        if (Environment.GetEnvironmentVariable(VictimFile) is not { } file)
            return;

        using var preferences = new Preferences(file, Console.Error.WriteLine);
        for (var frame = preferences.GetInt("frame") + 1; ; frame++)
        {
            preferences.SetInt("frame", frame);
            preferences.SetFloat("coins", frame);
            if (frame % 3 != 0)
                preferences.Save();
            preferences.SetString("text", $"after frame {frame}");
            if (frame % 2 == 0)
                preferences.SetInt("even", frame);
            else
                preferences.Delete("even");
            preferences.EndFrame();
            Console.Out.Write($"{frame}\n");
        }
    }
}
