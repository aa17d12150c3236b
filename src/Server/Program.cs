using CoachHop.Server;

try
{
    var options = Options.Read(args);
    if (options.ShowHelp)
    {
        Console.WriteLine(Options.Help);
        return 0;
    }
    await using var server = new FriendServer(options.Folder, options.Port, options.Address);
    await server.Start();
    Console.WriteLine($"""
        Your friends can join as long as this window is open. Send them this line, which they paste into the game: Ranks, then Teams.

        {server.Invitation}
        """);
    await server.Wait();
    return 0;
}
catch (FormatException e)
{
    Console.Error.WriteLine($"{e.Message} --help shows what can be asked for.");
    return 2;
}
catch (Exception e) when (e is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
