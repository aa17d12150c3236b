using System.Globalization;
using CoachHop.Desktop;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Gallery;
using CoachHop.Game.Scenes;

var home = ProcessCulture.UseInvariant();
LinuxHeap.KeepFreed();
try
{
    if (Content.DefaultFolder == "")
        throw new IOException("Unpack the whole folder, then start the game from there.");
    var options = Options.Read(args);
    var scene = options.Scene ?? AllScenes.DefaultStartScene;
    if (options.ShowHelp || options.WatchStart || options.Benchmark)
        Notice.JoinTerminal();
    if (options.ShowHelp)
        Console.WriteLine(Options.Help);
    else if (options.Gallery is { } folder)
    {
        Drawings.Write(folder);
        ProgramIcon.Write(folder);
    }
    else if (options.Picture is { } file)
        Snapshot.Write(file, scene, options.Frames ?? 60, options.Size ?? (540, 960));
    else if (options.Benchmark)
        Benchmark.Run();
    else
        Play(scene, options, home);
    return 0;
}
catch (FormatException e)
{
    Notice.Tell($"{e.Message} --help lists all options.");
    return 2;
}
catch (Exception e) when (e is NotSupportedException or IOException or UnauthorizedAccessException)
{
    Notice.Tell(e.Message);
    return 1;
}
catch (Exception e)
{
    Notice.Tell($"Coach Hop has to close, but your progress is safe.\n\n{e}");
    return 3;
}

static void Play(string scene, Options options, CultureInfo home)
{
    var folder = Path.GetFullPath(options.Data ?? DataFolder.Usual);
    using var claim = DataFolder.Claim(folder);
    using var services = new HomeServices(folder);
    // The game is loaded on another thread while the system opens the window. Only the window's own thread may show a message box, so
    // messages to the player wait until the window is open.
    var notices = new List<string>();
    Action<string> tell = notices.Add;
    using var opened = new ManualResetEventSlim();
    var making = Task.Run(Make);
    using var window = new Window(folder, options.Size);
    opened.Set();
    var first = making.GetAwaiter().GetResult();
    notices.ForEach(Notice.Tell);
    // If progress can't be saved, the player has just read a message about that and may have solved the problem. So the game is loaded
    // again, and may now find the player's earlier progress.
    var beginsAgain = !first.Preferences.CanSave;
    if (beginsAgain)
        first.Dispose();
    using var lateClaim = claim == null ? DataFolder.Claim(folder) : null;
    tell = text =>
    {
        if (!notices.Contains(text))
            Notice.Tell(text);
    };
    using var world = beginsAgain ? Make() : first;
    tell = Notice.Tell;
    using var speaker = new Speaker(world.Sound, window);
    if (options.WatchStart)
        window.FrameShown += new StartWatch(world).Check;
    Compiler.RunWhenPlayable(window, world);
    window.Run(world, options.Frames);

    World Make() => MakeWorld(scene, options, folder, text => tell(text), services, home, opened);
}

static World MakeWorld(string scene, Options options, string folder, Action<string> tell, HomeServices services, CultureInfo home,
    ManualResetEventSlim opened)
{
    var world = new World(new(Path.Combine(folder, "progress.db"), tell), new(), new(Path.Combine(folder, "files"))) { Culture = home };
    world.Log.Written += (level, text) =>
    {
        if (level != LogLevel.Info || options.Debug)
            Console.Error.WriteLine($"{level}: {text}");
    };
    using (world.Enter())
    {
        if (options.Debug)
            RemoteValues.EnableDebugPanel();
        if (options.Link is { } link)
            DeepLinkManager.CheckDeepLink(link);
    }
    services.Connect(world);
    AllScenes.Register(world);
    world.Scenes.Load(scene);
    // The game already starts while the window is still opening, so that the player has to wait less afterwards.
    do
        world.RunFrame(0);
    while (AllScenes.IsLaunching(world) && !opened.Wait(millisecondsTimeout: 1));
    return world;
}
