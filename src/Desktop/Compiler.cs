using System.Reflection;
using System.Runtime.CompilerServices;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Scenes;
using CoachHop.Pipes;

namespace CoachHop.Desktop;

/// <summary>
/// Compiles all code of the game in the background while the game runs. When the program is run from its source, each method is otherwise
/// compiled only when it's first called, so the player would have to wait at the first tap on anything. A published game is compiled
/// already, but still needs the system's fonts, which this class also opens.
/// </summary>
static class Compiler
{
    const BindingFlags All = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public
        | BindingFlags.NonPublic;

    /// <summary>
    /// Begins to compile when the player has reached the menu or the first level. Earlier, that would slow down the start.
    /// </summary>
    public static void RunWhenPlayable(Window window, World world)
    {
        window.FrameShown += RunIfPlayable;

        void RunIfPlayable()
        {
            using var _ = world.Enter();
            if (!AllScenes.CanBeTouched)
                return;
            window.FrameShown -= RunIfPlayable;
            Run();
            Task.Run(Typeface.PreloadSystemFonts);
        }
    }

    public static Task Run() => Task.Factory.StartNew(() =>
    {
        CompileAll();
        // Compiling leaves many unused objects in memory, and those from the start of the game haven't been removed yet, either. Removing
        // them takes as long as a frame, so it's better done now than while a page opens.
        GC.Collect();
    }, TaskCreationOptions.LongRunning);

    /// <summary>Compiles a method, unless that has been done already.</summary>
    public static void Compile(MethodBase method)
    {
        // Most virtual methods and methods of interfaces are compiled only once they have an address, so that is requested first.
        method.MethodHandle.GetFunctionPointer();
        RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }

    public static IEnumerable<MethodBase> MethodsOf(Type type) => type.GetMembers(All).OfType<MethodBase>().Where(method => !method.IsAbstract);

    static void CompileAll()
    {
        Type[] oneOfEachAssembly = [typeof(World), typeof(BoardState), typeof(PipeState), typeof(Ui), typeof(AllScenes)];
        var types = oneOfEachAssembly.SelectMany(type => type.Assembly.GetTypes())
            .Where(type => !type.ContainsGenericParameters && !type.IsSubclassOf(typeof(Delegate)));
        var own = types.SelectMany(MethodsOf).Where(method => !method.ContainsGenericParameters).ToList();
        own.ForEach(Compile);
        new CalledCode().CompileFor(own);
    }
}
