using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

public sealed class BoardViewTests : IDisposable
{
    readonly TestWorld test = new();
    readonly BoardView board;

    public BoardViewTests() => board = BoardView.Build(Ui.Canvas("Page"), new(Tone.Blue));

    public void Dispose() => test.Dispose();

    static List<BoardPlayer> Players(int count) =>
        [.. Enumerable.Range(1, count).Select(place => new BoardPlayer { playerName = $"Nr {place}", socialId = $"{place}", score = 2000 - place })];

    /// <summary>What somebody reads on a row.</summary>
    internal static string Text(SceneObject it, string name) => it.Child($"Content/{name}")!.Get<Label>()!.Text;

    /// <summary>Shows 1,200 players, of whom one sits here.</summary>
    void Show(int place)
    {
        test.World.Preferences.SetRecord("SocialDataStorePlayerDataStoreKey", new SocialPlayer { socialId = $"{place}" });
        board.Show(Players(1200));
    }

    /// <summary>What the player reads on the row at the lower edge, if there is one.</summary>
    string? Waiting => test.Shows("Own row") ? Text(test.Find("Own row"), "Place") : null;

    [Theory]
    [InlineData(2, null)] // On the podium.
    [InlineData(4, null)] // In the first row of the list.
    [InlineData(603, "603")]
    [InlineData(1000, "1000")]
    [InlineData(1001, "1000+")]
    public void The_own_row_waits_at_the_lower_edge_while_the_player_is_out_of_sight(int place, string? waiting)
    {
        Show(place);
        test.Run(0.5);
        Assert.Equal((waiting, place == 2), (Waiting, test.Shows("You")));
    }

    [Fact]
    public void Only_the_row_in_the_list_counts_beyond_a_thousand()
    {
        Show(1001);
        var list = test.World.Find<RowList>()!;
        list.JumpTo(1001 - PodiumBus.Steps.Count - 1);
        test.Run(0.5);
        Assert.Equal((null, "1001"), (Waiting, Text(list[1001 - PodiumBus.Steps.Count - 1]!, "Place")));
    }

    [Fact]
    public void It_lets_go_while_the_real_row_passes()
    {
        Show(20);
        var seen = new List<string?>();
        for (var i = 0; i < 12; i++)
        {
            if (seen.LastOrDefault("none") != Waiting)
                seen.Add(Waiting);
            test.Drag(new(0, -300), new(0, 100), 0.5);
            test.Run(1);
        }
        Assert.Equal(["20", null, "20"], seen);
    }

    /// <summary>Whoever opens a contest that has just begun wants to know what it's worth.</summary>
    [Fact]
    public void Prizes_are_there_before_the_first_point()
    {
        board.Owner.Destroy();
        BoardView.Build(Ui.Canvas("Contest"), new(Tone.Red) { Prize = place => new() { money = 100 * place } })
            .Show([.. Enumerable.Range(1, 5).Select(id => new BoardPlayer { socialId = $"{id}" })]);
        test.Run(1);
        SceneObject[] prizes = [.. test.Find("Podium").AllBelow<Button>().Select(it => it.Owner), test.Find("Prize")];
        foreach (var (place, prize) in prizes.Index())
        {
            test.Tap(prize);
            test.Run(0.5);
            Assert.True(test.Reads($"{100 * (place + 1)}"), $"Nobody says what place {place + 1} wins.");
        }
    }

    [Fact]
    public void Every_wait_ends_in_players_or_in_a_way_to_try_again()
    {
        var tries = 0;
        board.Wait();
        test.Run(1);
        Assert.True(test.Shows("Sleeping passenger"));

        board.Say("Nobody answers.", () =>
        {
            tries++;
            board.Show(Players(5));
        });
        test.Run(1);
        test.Tap("Try again");
        test.Run(0.5);
        Assert.Equal((1, false, true), (tries, test.Shows("Sleeping passenger"), test.Shows("Row")));
    }
}
