using CoachHop.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.Tests.Flow;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Events;

/// <summary>Checks the settings of the events that ship with the game.</summary>
public sealed class ShippedEventsTests : IDisposable
{
    readonly MenuWorld game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Every_prize_in_the_settings_can_be_given()
    {
        game.OpenMenu(level: 60);
        var prizes = ((string[])["settings", "remote"]).SelectMany(folder => game.Test.World.Content.ReadFolder(folder))
            .SelectMany(text => JToken.Parse(text.Text).SelectTokens("$..*").OfType<JObject>().Select(it => (text.Path, Prize: Read(it))))
            .Where(it => it.Prize != null).ToList();
        Assert.True(prizes.Count > 150, $"Only {prizes.Count} prizes were found.");
        foreach (var (path, prize) in prizes)
            Assert.True(RewardInfo.All.Any(reward => reward.AmountIn(prize!) > 0), $"{path} has a prize that nobody knows.");

        var all = Rewards.Sum(prizes.Select(it => it.Prize!));
        Rewards.Grant(all, "Test");
        Assert.DoesNotContain(RewardInfo.All, reward => reward.AmountIn(all) > 0 && reward.Give == null);
    }

    /// <summary>
    /// Some missions can be completed only in other events, which a beginner can't play yet. The remaining missions must be enough to open
    /// every chest.
    /// </summary>
    [Fact]
    public void Every_mission_chest_can_be_opened_without_playing_other_events()
    {
        game.OpenMenu(level: 2);
        MissionData[] tables = [Assets.CaptainMissionsOne, Assets.CaptainMissionsTwo, Assets.CaptainMissionsPipes, Assets.LeagueMissions];
        Assert.All(tables, table => Assert.All(table.stages, stage => Assert.True(stage.targetCount <= stage.missions
            .Where(mission => MissionManager.IsPossible(mission.Key)).Sum(mission => mission.Value.reward))));
    }

    /// <summary>
    /// The services also simulate rivals, who get points for won levels. They can't ask the game how many points a level brings, so they
    /// have their own numbers, which must be the same.
    /// </summary>
    [Fact]
    public void A_win_brings_rivals_as_many_points_as_the_player()
    {
        game.OpenMenu(level: 60);
        var contests = JArray.Parse(game.Test.World.Content.ReadText("services/Contests")!).ToDictionary(it => (int)it["id"]!);
        LevelDifficulty[] levels = [LevelDifficulty.Normal, LevelDifficulty.Hard, LevelDifficulty.VeryHard];
        foreach (var id in (int[])[Assets.DriversCup.tournament_first, Assets.DriversCup.tournament_second])
            Assert.Equal(levels.Select(DriversCup.CupsOf), contests[id]["points"]!.Values<int>());
        Assert.Equal(levels.Select(Cruise.CompassesOf), contests[6]["points"]!.Values<int>());
        Assert.Equal(Cruise.Multipliers, contests[6]["multipliers"]!.Values<int>());
    }

    /// <summary>
    /// While the pipe game runs, prizes of these events contain moves for it instead of some coins. The pipe game can begin or end in the
    /// middle of an event. So apart from moves and coins, both tables of prizes must be equal.
    /// </summary>
    [Theory]
    [InlineData("WinStreak", "WinStreak_RewardData", "WinStreak4BFlowControlOverride")]
    [InlineData("DynamicQuest", "RudaReduRewards", "RudaRedu4BFlowControlOverride")]
    [InlineData("DriversCup", "DriversCup_Rewards", "DriversCup4BFlowControlOverride")]
    [InlineData("CanoeClash", "CanoeClashRewards", "CanoeClashRewards_FlowControl")]
    public void Prizes_contain_moves_instead_of_some_coins_while_the_pipe_game_runs(string file, string key, string keyWhileItRuns)
    {
        var settings = JObject.Parse(game.Test.World.Content.ReadText($"remote/{file}")!);
        var usual = settings[key]!;
        var other = settings[keyWhileItRuns]!;
        Assert.InRange(Take(usual, "4", "coin") - Take(other, "4", "coin"), 1, 2000);
        Assert.Equal(0, Take(usual, "8", "flowControlTurn"));
        Assert.InRange(Take(other, "8", "flowControlTurn"), 10, 40);
        Assert.Equal($"{usual}", $"{other}");

        static int Take(JToken table, string item, string name)
        {
            var prizes = table.SelectTokens("$..*").OfType<JObject>().Where(it => (string?)it["itemID"] == item || (string?)it["prizeName"] == name).ToList();
            prizes.ForEach(it => it.Remove());
            return prizes.Sum(it => (int)(it["itemCount"] ?? it["prizeCount"])!);
        }
    }

    /// <summary>Reads a prize in any of the three formats that settings use. Returns null if the object isn't a prize.</summary>
    static AnimationElement? Read(JObject it) => it switch
    {
        _ when it["itemID"] is { } item => Rewards.Sum([new EventReward { itemID = (int)item, itemCount = (int)it["itemCount"]! }]),
        _ when it["prizeName"] is { } name => Rewards.FromName((string)name!, (int)it["prizeCount"]!),
        _ when it.Parent?.Parent is JProperty { Name: "battleItemListFree" or "battleItemListPass" } =>
            Rewards.FromPassItem((int)it["id"]!, (int)it["count"]!),
        _ => null
    };
}
