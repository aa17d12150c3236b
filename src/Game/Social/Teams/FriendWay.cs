using System.Threading;

namespace CoachHop.Game.Social;

/// <summary>Leads teams and their chat to the friends' server, and everything else where it has always gone.</summary>
/// <param name="hosts">Whose requests go to the friends.</param>
sealed class FriendWay(HttpMessageHandler home, HttpMessageHandler friends, params string[] hosts) : HttpMessageHandler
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
