using System.Threading;

namespace CoachHop.Game.Social;

/// <summary>Sends requests about teams and chat to the friends' server, and all others the usual way.</summary>
/// <param name="hosts">The hosts whose requests go to the friends' server.</param>
sealed class FriendRoutingHandler(HttpMessageHandler home, HttpMessageHandler friends, params string[] hosts) : HttpMessageHandler
{
    readonly HttpMessageInvoker home = new(home, disposeHandler: false), friends = new(friends);

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation) =>
        (hosts.Contains(request.RequestUri!.Host) ? friends : home).SendAsync(request, cancellation);

    protected override void Dispose(bool disposing)
    {
        if (disposing)
            friends.Dispose();
        base.Dispose(disposing);
    }
}
