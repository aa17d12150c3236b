/*
 * Loads the game's scenes in a world of its own, adds a made-up level with a full vehicle and
 * times single frames of it. Each round loads the level afresh and measures the boarding frames
 * first, then the frames at rest that follow. Median times and the bytes allocated per frame at
 * rest are printed at the end.
 */
using System.Diagnostics;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Scenes;

namespace CoachHop.Game.Play;

/// <summary>Measures what a frame of a real, full level costs without a picture, while nothing moves and while everything does.</summary>
public static class LevelBenchmark
{
    const int Frames = 3000, BoardingFrames = 1000, Rounds = 20, Id = 1_000_000;

    /// <summary>A coach full of seats, with everybody in line.</summary>
    const int Vehicle = 16;

    public static void Run()
    {
        using var world = new World();
        using var held = world.Enter();
        AllScenes.Register(world);
        world.Scenes.Load("Boot");
        for (var i = 0; i < 5; i++)
            world.Frame(1 / 60.0);
        // FullCoach reads the vehicle list from LevelManager, so the boot scene has to be loaded
        // by now.
        LevelManager.instance!.Add(FullCoach());

        var (rest, boarding) = (new List<double>(), new List<double>());
        var bytes = 0L;
        for (var round = 0; round < Rounds; round++)
        {
            StagedLevelControl.instance!.SetGameData([Id], 600);
            world.Scenes.Load("Game");
            Measure(world, BoardingFrames, round < 3 ? [] : boarding);
            // The first three rounds only warm up: their times go into a throwaway list, which
            // leaves 17 × 150 = 2550 samples. Their bytes still count, so the total covers 20 ×
            // 150 = 3000 frames, the divisor used below.
            Measure(world, Frames / Rounds, round < 3 ? [] : rest, ref bytes);
        }
        Figure.Print("frame of a real level at rest", Median(rest), "µs", 50);
        Figure.Print("allocated in it", bytes / (double)Frames, "bytes", 0);
        Figure.Print("frame while everybody boards", Median(boarding), "µs", 50);
    }

    static void Measure(World world, int frames, List<double> times)
    {
        var bytes = 0L;
        Measure(world, frames, times, ref bytes);
    }

    static void Measure(World world, int frames, List<double> times, ref long bytes)
    {
        // Room is reserved before the bytes are first read, so that a growing list doesn't count
        // as allocation of the frames.
        times.Capacity = Math.Max(times.Capacity, times.Count + frames);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < frames; i++)
        {
            var begun = Stopwatch.GetTimestamp();
            world.Frame(1 / 60.0);
            times.Add(Stopwatch.GetElapsedTime(begun).TotalMicroseconds);
        }
        bytes += GC.GetAllocatedBytesForCurrentThread() - before;
    }

    /// <summary>
    /// Sorts the caller's list in place and needs at least one entry. With an even count it takes
    /// the upper of the two middle values.
    /// </summary>
    static double Median(List<double> times)
    {
        times.Sort();
        return times[times.Count / 2];
    }

    static LevelDesign FullCoach()
    {
        var design = new LevelDesign { ID = Id, seatPanelNumber = Vehicle };
        var vehicle = LevelManager.instance!.Vehicles[Vehicle];
        for (var cell = 1; cell < vehicle.Count; cell++)
        {
            if (((vehicle.Closed | vehicle.Expander) & Board.Vehicle.Bit(cell)) != 0 || vehicle.Column(cell) == 1)
                continue;
            // Seat and passenger get the same colour number, such as 9 % 7 = 2 for cell 9.
            design.seatData.Add(new() { seatNumber = cell, colorNumber = cell % 7, turnNumber = vehicle.Column(cell) == 0 ? 3 : 1 });
            design.customerSiralistesi.Add(new() { customerSiralistesi = cell % 7 });
        }
        design.customerSiralistesi.Add(new() { customerSiralistesi = 0 });
        return design;
    }
}
