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

    /// <summary>Returns the text of a label in a row of the leaderboard.</summary>
    internal static string Text(SceneObject it, string name) => it.Child($"Content/{name}")!.Get<Label>()!.Text;

    /// <summary>Shows a leaderboard of 1,200 players, on which the player has the given place.</summary>
    void Show(int place)
    {
        test.World.Preferences.SetRecord("SocialDataStorePlayerDataStoreKey", new SocialPlayer { socialId = $"{place}" });
        board.Show(Players(1200));
    }

    /// <summary>The player's place in the extra row at the lower edge of the leaderboard. Null if that row isn't there.</summary>
    string? Waiting => test.Shows("Own row") ? Text(test.Find("Own row"), "Place") : null;

    [Theory]
    [InlineData(2, null)] // On the podium.
    [InlineData(4, null)] // In the first row of the list.
    [InlineData(603, "603")]
    [InlineData(1000, "1000")]
    [InlineData(1001, "1000+")]
    public void An_extra_row_of_the_leaderboard_shows_the_player_while_the_real_row_is_out_of_sight(int place, string? waiting)
    {
        Show(place);
        test.Run(0.5);
        Assert.Equal((waiting, place == 2), (Waiting, test.Shows("You")));
    }

    [Fact]
    public void The_row_in_the_leaderboard_shows_the_exact_place_beyond_a_thousand()
    {
        Show(1001);
        var list = test.World.Find<RowList>()!;
        list.JumpTo(1001 - PodiumBus.Steps.Count - 1);
        test.Run(0.5);
        Assert.Equal((null, "1001"), (Waiting, Text(list[1001 - PodiumBus.Steps.Count - 1]!, "Place")));
    }

    [Fact]
    public void The_extra_row_of_the_leaderboard_disappears_while_the_real_row_is_in_sight()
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

    /// <summary>A player who opens a contest that has just begun wants to see what can be won.</summary>
    [Fact]
    public void The_prizes_of_a_contest_can_be_read_before_anybody_has_a_point()
    {
        board.Owner.Destroy();
        BoardView.Build(Ui.Canvas("Contest"), new(Tone.Red) { Prize = place => new() { money = 100 * place } })
            .Show([.. Enumerable.Range(1, 5).Select(id => new BoardPlayer { socialId = $"{id}" })]);
        test.Run(1);
        SceneObject[] prizes = [.. test.Find("Podium").GetAllBelow<Button>().Select(it => it.Owner), test.Find("Prize")];
        foreach (var (place, prize) in prizes.Index())
        {
            test.Tap(prize);
            test.Run(0.5);
            Assert.True(test.ShowsText($"{100 * (place + 1)}"), $"Nobody says what place {place + 1} wins.");
        }
    }

    [Fact]
    public void A_leaderboard_that_got_no_answer_offers_to_try_again()
    {
        var tries = 0;
        board.ShowLoading();
        test.Run(1);
        Assert.True(test.Shows("Sleeping passenger"));

        board.ShowMessage("Nobody answers.", () =>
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
