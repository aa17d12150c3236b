using System.Diagnostics;
using System.Numerics;
using CoachHop.Engine;

namespace CoachHop.Desktop;

/// <summary>Measures how long the engine takes for a frame of a scene as full as a level, without drawing it.</summary>
static class EngineBenchmark
{
    const int Runs = 20_000;

    /// <summary>Prints a row for each measurement, with its name, result and target.</summary>
    public static void Run()
    {
        using var world = new World();
        using var held = world.Enter();
        world.Log.Written += (_, line) => Console.WriteLine(line);
        world.Scenes.Register("Level", MakeLevel);
        world.Scenes.Load("Level");

        var (frame, bytes) = Measure(() => world.RunFrame(1 / 60.0));
        var (ray, _) = Measure(() => world.CastRay(Ray.Down(new(3, 10, 3)), layer: 1));
        BenchmarkTable.PrintRow("frame of a full level without a picture", frame, "µs", 50);
        BenchmarkTable.PrintRow("allocated in it", bytes, "bytes", 0);
        BenchmarkTable.PrintRow("ray", ray, "µs", 5);
    }

    /// <summary>
    /// Returns the median time of many runs, and the bytes that a run allocates on average. As many runs come before that, to warm up.
    /// </summary>
    static (double Microseconds, double Bytes) Measure(Action action)
    {
        var times = new double[Runs];
        for (var i = 0; i < Runs; i++)
            action();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Runs; i++)
        {
            var begun = Stopwatch.GetTimestamp();
            action();
            times[i] = Stopwatch.GetElapsedTime(begun).TotalMicroseconds;
        }
        var bytes = (GC.GetAllocatedBytesForCurrentThread() - before) / (double)Runs;
        Array.Sort(times);
        return (times[Runs / 2], bytes);
    }

    /// <summary>
    /// Creates 300 objects: 60 check their own position, as seats do, and 40 walk, as passengers do. Tweens move 20 of the others.
    /// </summary>
    static void MakeLevel()
    {
        var floor = new SceneObject("Floor");
        for (var i = 0; i < 300; i++)
        {
            var it = new SceneObject($"{i}", floor) { LocalPosition = new(i % 20, 0, i / 20), CollisionLayer = i % 3 };
            it.Add<Collider>();
            if (i < 60)
                it.Add<Watcher>();
            else if (i < 100)
                it.Add<Walker>();
            if (i >= 280)
                it.MoveLocalYTo(1, 0.7).Loop(andBack: true);
        }
    }

    sealed class Watcher : Component
    {
        bool isTaken;

        protected override void OnFrame() => isTaken = Owner.Position.Y > 0;

        protected override void OnLateFrame()
        {
            if (isTaken)
                Owner.LocalAngles = Vector3.Zero;
        }
    }

    sealed class Walker : Component
    {
        protected override void OnFrame()
        {
            var way = World.Clock.Delta * new Vector3(1, 0, 0);
            Owner.LocalPosition = Owner.Position.X > 20 ? Vector3.Zero : Owner.LocalPosition + way;
            Owner.LocalAngles = new(0, Owner.LocalAngles.Y + 1, 0);
        }
    }
}
