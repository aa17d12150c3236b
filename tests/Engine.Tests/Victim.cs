using System.Diagnostics;

namespace CoachHop.Engine.Tests;

/// <summary>This test program once more, in a process that can be killed or may crash. A module initializer gives it something to do.</summary>
static class Victim
{
    /// <param name="task">The name in the environment by which it knows what it is for.</param>
    /// <param name="value">What it finds there.</param>
    public static ProcessStartInfo Start(string task, string value)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet")
            start.ArgumentList.Add(typeof(Victim).Assembly.Location);
        start.Environment[task] = value;
        return start;
    }
}
