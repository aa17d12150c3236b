using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Threading;

namespace CoachHop.Game.Social;

/// <summary>
/// Leads teams and their chat to the server of an invitation, and everything else where it has always gone. It talks to nobody whose
/// certificate isn't the one that was promised.
/// </summary>
sealed class FriendWay : HttpMessageHandler
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(4);

    readonly HttpMessageInvoker home, friends;
    readonly string[] hosts;
    readonly Uri[] addresses;

    /// <summary>The address that has answered last. It is tried first.</summary>
    volatile int best;

    /// <param name="hosts">Whose requests go to the friends.</param>
    public FriendWay(HttpMessageHandler home, Invitation invitation, params string[] hosts)
    {
        (this.home, this.hosts, addresses) = (new(home, disposeHandler: false), hosts, [.. invitation.addresses.Select(address => new Uri(address))]);
        friends = new(new SocketsHttpHandler
        {
            ConnectTimeout = patience, UseProxy = false, UseCookies = false, AllowAutoRedirect = false,
            PooledConnectionIdleTimeout = TimeSpan.FromMinutes(1),
            SslOptions = new()
            {
                RemoteCertificateValidationCallback = (_, certificate, _, _) =>
                    certificate != null && IsMeant(certificate, invitation.fingerprint)
            }
        });
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        if (!hosts.Contains(request.RequestUri!.Host))
            return await home.SendAsync(request, cancellation).ConfigureAwait(false);
        var (asked, first) = (request.RequestUri, best);
        for (var i = 0; ; i++)
        {
            var place = (first + i) % addresses.Length;
            request.RequestUri = new UriBuilder(asked) { Host = addresses[place].Host, Port = addresses[place].Port }.Uri;
            request.Headers.Host = null;
            try
            {
                var response = await friends.SendAsync(request, cancellation).ConfigureAwait(false);
                best = place;
                return response;
            }
            // Nobody has heard the question yet, so it may be put to the next one.
            catch (HttpRequestException e) when (i < addresses.Length - 1 && e.HttpRequestError is HttpRequestError.ConnectionError
                or HttpRequestError.NameResolutionError or HttpRequestError.SecureConnectionError || e.InnerException is SocketException)
            {
            }
        }
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing)
            friends.Dispose();
        base.Dispose(disposing);
    }

    static bool IsMeant(X509Certificate certificate, string fingerprint) =>
        certificate.GetCertHashString(HashAlgorithmName.SHA256).Equals(fingerprint, StringComparison.OrdinalIgnoreCase);
}
