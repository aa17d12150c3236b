/*
 * Sends the opening request of a launch through GenericNetworkManager to services inside the
 * process, and turns whichever callback runs into a text that the tests compare. The services
 * share one storage per test, so a player created by one call to Open is known to the next.
 */
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using CoachHop.Services;

namespace CoachHop.Game.Tests.PublisherSdk;

/// <summary>Sends signed requests to the services, and checks that each leads to an answer or an error.</summary>
public sealed class RoundTripTests : IDisposable
{
    readonly TestWorld test = new();
    readonly Storage storage = new();
    readonly HadrixCore core;

    public RoundTripTests()
    {
        TestServices.Connect(test, storage);
        core = new SceneObject("Core").Add<HadrixCore>();
        core.StartSession();
    }

    public void Dispose()
    {
        test.Dispose();
        storage.Dispose();
    }

    /// <summary>Sends the request with which a launch begins, and returns the answer or the error as text.</summary>
    string Open(BaseData? body = null, float? timeout = 10)
    {
        // Stays like this if neither callback runs, which then fails the comparison.
        var said = "nothing";
        body ??= new();
        body.FillBaseData(1);
        core.StartRoutine(new GenericNetworkManager<OpenResponse>().PostWithResponse(HadrixThirdPartyIds.Current.ApiAddress + "/v3/open",
            body.Wrap(), response => said = $"{response.responseCode}, player {response.data?.user_id}", error => said = error, timeout));
        // Longer than the usual timeout of 10 seconds, so that a late answer has become an error
        // by now.
        test.Run(15);
        return said;
    }

    string Player => (string)storage.Row("SELECT user_id FROM players")!["user_id"]!;

    [Theory]
    [InlineData(CallOutcome.Usual, "200, player *")]
    [InlineData(CallOutcome.Fails, "Request Error")]
    [InlineData(CallOutcome.Offline, "Request Error")]
    [InlineData(CallOutcome.Lost, "Request Error")]
    [InlineData(CallOutcome.Late, "Request timed out.")]
    public void The_caller_of_a_request_gets_its_answer_or_an_error(CallOutcome outcome, string ending)
    {
        test.World.Web.Trouble.SetNext("/v3/open", outcome);
        var said = Open();
        // Player is read only after a usual call, since a request that never arrived leaves no row
        // to read.
        Assert.Equal(ending.Replace("*", outcome == CallOutcome.Usual ? Player : ""), said);
    }

    [Fact]
    public void Requests_for_a_player_are_refused_if_they_are_signed_with_another_key()
    {
        Open();
        core.userId = Player;
        Assert.Equal($"200, player {Player}", Open());

        // The game id stays the same, so only the signature is wrong.
        core.gameSecret = new('0', 64);
        Assert.Equal("Request Error", Open());

        // The services accept this key too, but the player belongs to the first one, so the
        // request is still refused. Without the player's id, the same key works.
        var other = PlayerKey.New();
        TestServices.Connect(test, storage, other);
        core.gameID = other.GameId;
        core.gameSecret = other.Secret;
        Assert.Equal("Request Error", Open());
        core.userId = "";
        Assert.StartsWith("200, player ", Open());
    }
}
