using System.Diagnostics;

namespace CoachHop.Engine.Tests;

/// <summary>
/// Prepares to start this test program again, in a process that a test can kill or let crash. There, a module initializer finds its task in
/// the environment and carries it out before any test runs.
/// </summary>
static class Victim
{
    /// <param name="task">The name of the environment variable by which the module initializer recognises its task.</param>
    /// <param name="value">The value of that variable, such as the path of a file for the task.</param>
    public static ProcessStartInfo Start(string task, string value)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet")
            start.ArgumentList.Add(typeof(Victim).Assembly.Location);
        start.Environment[task] = value;
        return start;
    }
}
