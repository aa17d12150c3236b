/*
 * Runs a world without a window, one fixed step of 1/60 second after another and without pauses,
 * and records the time and the allocated memory of each frame. Run adds the level from FullCoach
 * to the level manager, then loads it anew in each round and passes it through three phases:
 * boarding, settling and rest. Measure appends to the lists it's given, so each median covers all
 * rounds.
 */
using System.Diagnostics;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Scenes;

namespace CoachHop.Desktop;

/// <summary>Measures frames of a full level without drawing them, both while nothing moves and while the passengers board.</summary>
static class LevelBenchmark
{
    /// <summary>
    /// In game time, a round boards for 4 seconds, settles for 15 and rests for 2.5. With 20
    /// rounds, that makes 4800 values for boarding and 3000 for rest.
    /// </summary>
    const int BoardingFrames = 240, SettlingFrames = 900, RestingFrames = 150, Rounds = 20, Id = 1_000_000;

    /// <summary>The number of the coach that this benchmark fills with seats.</summary>
    const int VehicleNumber = 16;

    public static void Run()
    {
        using var world = new World();
        using var held = world.Enter();
        AllScenes.Register(world);
        RemoteConfig.GetInstance().InitShipped();
        world.Scenes.Load("Boot");
        for (var i = 0; i < 5; i++)
            world.RunFrame(1 / 60.0);
        // The level must be added before the first round, which asks for it by its Id. The frames
        // above come first because the level manager's instance is used from here on.
        LevelManager.instance!.Add(FullCoach());

        List<double> rest = [], boarding = [], restBytes = [], boardingBytes = [];
        for (var round = 0; round < Rounds; round++)
        {
            StagedLevelControl.instance!.SetGameData([Id], 600);
            world.Scenes.Load("Game");
            Measure(world, BoardingFrames, boarding, boardingBytes);
            // These frames only bring the level to rest, so their values go into lists that nobody
            // reads.
            Measure(world, SettlingFrames, [], []);
            Measure(world, RestingFrames, rest, restBytes);
        }
        BenchmarkTable.PrintRow("frame of a real level at rest", BenchmarkTable.Median(rest), "µs", 50);
        BenchmarkTable.PrintRow("allocated in it", BenchmarkTable.Median(restBytes), "bytes", 0);
        BenchmarkTable.PrintRow("frame while everybody boards", BenchmarkTable.Median(boarding), "µs", 50);
        BenchmarkTable.PrintRow("allocated in it", BenchmarkTable.Median(boardingBytes), "bytes", 4096);
    }

    static void Measure(World world, int frames, List<double> times, List<double> bytes)
    {
        for (var i = 0; i < frames; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var begun = Stopwatch.GetTimestamp();
            world.RunFrame(1 / 60.0);
            var time = Stopwatch.GetElapsedTime(begun);
            var allocated = GC.GetAllocatedBytesForCurrentThread() - before;
            // Both values are stored only after the counters have been read, so a growing list
            // doesn't count as memory of the frame.
            times.Add(time.TotalMicroseconds);
            bytes.Add(allocated);
        }
    }

    static LevelDesign FullCoach()
    {
        var design = new LevelDesign { ID = Id, seatPanelNumber = VehicleNumber };
        var vehicle = LevelManager.instance!.Vehicles[VehicleNumber];
        for (var cell = 1; cell < vehicle.CellCount; cell++)
        {
            // Closed cells, expander cells and column 1 get no seat. Each other cell gets a seat
            // and a passenger of the same colour: cell 9, for example, gets colour 9 % 7 = 2 for
            // both.
            if (((vehicle.ClosedCells | vehicle.ExpanderCells) & Vehicle.Bit(cell)) != 0 || vehicle.Column(cell) == 1)
                continue;
            design.seatData.Add(new() { seatNumber = cell, colorNumber = cell % 7, turnNumber = vehicle.Column(cell) == 0 ? 3 : 1 });
            design.customerSiralistesi.Add(new() { customerSiralistesi = cell % 7 });
        }
        // This makes one passenger more than there are seats.
        design.customerSiralistesi.Add(new() { customerSiralistesi = 0 });
        return design;
    }
}
