using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Threading;

namespace CoachHop.Game.Social;

/// <summary>
/// Carries requests to the server of an invitation, whichever of its addresses answers. It talks to nobody whose certificate isn't the one
/// that was promised.
/// </summary>
sealed class InvitedHandler : HttpMessageHandler
{
    static readonly TimeSpan patience = TimeSpan.FromSeconds(4);

    readonly HttpMessageInvoker wire;
    readonly IReadOnlyList<Uri> addresses;

    /// <summary>The address that has answered last. It is tried first.</summary>
    volatile int best;

    public InvitedHandler(ServerInvitation invitation)
    {
        addresses = invitation.Addresses;
        wire = new(new SocketsHttpHandler
        {
            ConnectTimeout = patience, UseProxy = false, UseCookies = false, AllowAutoRedirect = false,
            SslOptions = new()
            {
                RemoteCertificateValidationCallback = (_, certificate, _, _) => IsMeant(certificate, invitation.Fingerprint)
            }
        });
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        var (asked, first) = (request.RequestUri!, best);
        for (var i = 0; ; i++)
        {
            var place = (first + i) % addresses.Count;
            request.RequestUri = new UriBuilder(asked) { Host = addresses[place].Host, Port = addresses[place].Port }.Uri;
            try
            {
                var response = await wire.SendAsync(request, cancellation).ConfigureAwait(false);
                best = place;
                return response;
            }
            // Nobody has heard the question yet, so it may be put to the next one.
            catch (HttpRequestException e) when (i < addresses.Count - 1 && e.HttpRequestError is HttpRequestError.ConnectionError
                or HttpRequestError.NameResolutionError or HttpRequestError.SecureConnectionError)
            {
            }
        }
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing)
            wire.Dispose();
        base.Dispose(disposing);
    }

    static bool IsMeant(X509Certificate? certificate, string fingerprint) =>
        certificate?.GetCertHashString(HashAlgorithmName.SHA256).Equals(fingerprint, StringComparison.OrdinalIgnoreCase) == true;
}
