using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.Tests.Services;
using CoachHop.Pipes;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Pipes;

/// <summary>
/// Checks which pipe levels the services choose for an event run. The choice is part of the answer that the game gets at its launch.
/// </summary>
public sealed class PipeSetTests : IDisposable
{
    readonly Town town = new("2026-03-09 11:00");
    readonly Caller anna;

    public PipeSetTests() => anna = town.Player("Anna");

    public void Dispose() => town.Dispose();

    /// <summary>Each event run begins two days after the player has started the game, which may still be open then.</summary>
    [Fact]
    public void Four_event_runs_in_a_row_have_different_pipe_levels()
    {
        using var test = new TestWorld();
        var runs = Enumerable.Range(0, 5).Select(_ =>
        {
            var atStart = Levels();
            town.Now += TimeSpan.FromDays(2 + 5);
            Assert.Equal(atStart, Levels());
            town.Now += TimeSpan.FromDays(7);
            return atStart;
        }).ToList();

        Assert.Distinct(runs.Take(4).SelectMany(levels => levels));
        Assert.Equal(runs[0], runs[4]);
        Assert.All(runs.SelectMany(levels => levels), id => Assert.Empty(PipeCheck.FindFaults(Assets.PipeLevels.levelData[id])));
    }

    List<int> Levels()
    {
        var config = JObject.Parse((string)anna.Ask("/v3/open")["remote_config_json"]!)["data"]!;
        var funnel = RecordJson.Read<FlowControlFunnel>((string)config["values"]![config["keys"]!.Select(key => (string)key!).ToList().IndexOf("FlowControlFunnel")]!)!;
        return [.. Enumerable.Range(0, PipeEvent.MaxStages).Select(stage => funnel.LevelAt(stage)!.Value)];
    }
}
