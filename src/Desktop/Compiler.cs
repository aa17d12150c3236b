using System.Reflection;
using System.Runtime.CompilerServices;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Scenes;
using CoachHop.Pipes;

namespace CoachHop.Desktop;

/// <summary>
/// A program run from its source is compiled bit by bit, each when it is first needed, and the player would wait at the first tap on
/// anything. So a thread beside the game compiles everything. A published program is compiled already, but also needs the system's fonts.
/// </summary>
static class Compiler
{
    const BindingFlags All = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public
        | BindingFlags.NonPublic;

    /// <summary>Begins when the player has come into the menu or the first level: the start needs the processor for itself.</summary>
    public static void Follow(Window window, World world)
    {
        window.Shown += Look;

        void Look()
        {
            using var _ = world.Enter();
            if (!AllScenes.CanBeTouched)
                return;
            window.Shown -= Look;
            Run();
            Task.Run(Typeface.GetOthersReady);
        }
    }

    public static Task Run() => Task.Factory.StartNew(() =>
    {
        CompileAll();
        // What that has made is much, and the memory of the start was never looked through, which takes as long as a frame: better now than
        // while a page opens.
        GC.Collect();
    }, TaskCreationOptions.LongRunning);

    /// <summary>Compiles a method, if that wasn't done.</summary>
    public static void Compile(MethodBase method)
    {
        // Of most methods that others can override or that an interface names, nothing is compiled before they have an address.
        method.MethodHandle.GetFunctionPointer();
        RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }

    public static IEnumerable<MethodBase> MethodsOf(Type type) => type.GetMembers(All).OfType<MethodBase>().Where(method => !method.IsAbstract);

    static void CompileAll()
    {
        var own = new[] { typeof(World), typeof(BoardState), typeof(PipeState), typeof(Ui), typeof(AllScenes) }
            .SelectMany(part => part.Assembly.GetTypes()).Where(type => !type.ContainsGenericParameters && !type.IsSubclassOf(typeof(Delegate)))
            .SelectMany(MethodsOf).Where(method => !method.ContainsGenericParameters).ToList();
        own.ForEach(Compile);
        new CalledCode().CompileFor(own);
    }
}
