using System.Runtime.InteropServices;
using CoachHop.Server;

try
{
    var options = Options.Read(args);
    if (options.ShowHelp)
    {
        Console.WriteLine(Options.Help);
        return 0;
    }
    await using var server = new FriendServer(options.Folder, options.Port, Console.WriteLine, options.Address);
    await server.Start();
    // Closing the window ends the server as Ctrl+C does.
    var closing = PosixSignalRegistration.Create(PosixSignal.SIGHUP, signal =>
    {
        signal.Cancel = true;
        server.Stop();
        // Windows ends the program as soon as this handler returns, or after some seconds. Waiting leaves the server that time to stop.
        if (OperatingSystem.IsWindows())
            Thread.Sleep(Timeout.Infinite);
    });
    Console.WriteLine($"""
        The server keeps everything in {Path.GetFullPath(options.Folder)}.
        Take this folder along if you move the server to another computer.

        Your friends can join as long as this window is open. Send them the line below, to paste into the game under Ranks, then Teams.

        {server.Invitation}
        """);
    await server.Wait();
    // `closing` isn't disposed, because that would wait for its handler, which doesn't return on Windows.
    GC.KeepAlive(closing);
    return 0;
}
catch (FormatException e)
{
    return Complain($"{e.Message} --help lists all options.", 2);
}
catch (Exception e) when (e is IOException or UnauthorizedAccessException)
{
    return Complain(e.Message, 1);
}
catch (Exception e)
{
    return Complain($"The server has to stop.\n\n{e}", 3);
}

static int Complain(string text, int code)
{
    Console.Error.WriteLine(text);
    // If the server was started with a double click, its window would close before anybody has read this.
    if (OperatingSystem.IsWindows() && !Console.IsInputRedirected)
    {
        Console.Error.WriteLine("Press Enter to exit.");
        Console.ReadLine();
    }
    return code;
}
