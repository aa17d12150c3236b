using CoachHop.Desktop;
using CoachHop.Engine;
using CoachHop.Game.Art;

Options options;
try
{
    options = Options.Read(args);
}
catch (FormatException e)
{
    Console.Error.WriteLine($"{e.Message}\n\n{Options.Help}");
    return 2;
}
if (options.ShowHelp)
{
    Console.WriteLine(Options.Help);
    return 0;
}
if (options.Gallery is { } pages)
{
    Gallery.Write(pages);
    return 0;
}

var folder = DataFolder.Open(options.Data);
using var world = new World(new(Path.Combine(folder, "progress.db"), Console.Error.WriteLine), new(), new(Path.Combine(folder, "files")));
world.Log.Written += (level, text) =>
{
    if (level != LogLevel.Info)
        Console.Error.WriteLine($"{level}: {text}");
};

try
{
    using var window = new Window(world, folder, options.Size);
    using var speaker = new Speaker(world.Sound);
    window.Run();
    return 0;
}
catch (NotSupportedException e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
