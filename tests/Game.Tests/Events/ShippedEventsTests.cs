using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Tests.Flow;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Events;

/// <summary>The events as they ship.</summary>
public sealed class ShippedEventsTests : IDisposable
{
    readonly MenuWorld game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Every_prize_in_the_settings_can_be_given()
    {
        game.OpenMenu(level: 60);
        var prizes = ((string[])["settings", "remote"]).SelectMany(folder => game.Test.World.Content.Texts(folder))
            .SelectMany(text => JToken.Parse(text.Text).SelectTokens("$..*").OfType<JObject>().Select(it => (text.Path, Prize: Read(it))))
            .Where(it => it.Prize != null).ToList();
        Assert.True(prizes.Count > 150, $"Only {prizes.Count} prizes were found.");
        foreach (var (path, prize) in prizes)
            Assert.True(RewardRow.All.Any(row => row.In(prize!) > 0), $"{path} has a prize that nobody knows.");

        var all = Rewards.Sum(prizes.Select(it => it.Prize!));
        Rewards.Grant(all, "Test");
        Assert.DoesNotContain(RewardRow.All, row => row.In(all) > 0 && row.Take == null);
    }

    /// <summary>Settings name prizes in three ways.</summary>
    static AnimationElement? Read(JObject it) => it switch
    {
        _ when it["itemID"] is { } item => Rewards.Sum([new EventReward { itemID = (int)item, itemCount = (int)it["itemCount"]! }]),
        _ when it["prizeName"] is { } name => Rewards.Named((string)name!, (int)it["prizeCount"]!),
        _ when it.Parent?.Parent is JProperty { Name: "battleItemListFree" or "battleItemListPass" } =>
            Rewards.OfPass((int)it["id"]!, (int)it["count"]!),
        _ => null
    };
}
