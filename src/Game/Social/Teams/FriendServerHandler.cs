using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Threading;

namespace CoachHop.Game.Social;

/// <summary>
/// Sends requests to the friends' server of an invitation. Of the server's addresses, it uses the first that answers. If the server's
/// certificate isn't the one in the invitation, it gets no request.
/// </summary>
sealed class FriendServerHandler : HttpMessageHandler
{
    static readonly TimeSpan connectTimeout = TimeSpan.FromSeconds(4);

    readonly HttpMessageInvoker wire;
    readonly IReadOnlyList<Uri> addresses;

    /// <summary>
    /// The search for an address that answers. All requests share it, and its result is used until that address can't be reached any more.
    /// </summary>
    Task<Uri>? search;

    public FriendServerHandler(ServerInvitation invitation)
    {
        addresses = invitation.Addresses;
        wire = new(new SocketsHttpHandler
        {
            ConnectTimeout = connectTimeout, UseProxy = false, UseCookies = false, AllowAutoRedirect = false,
            SslOptions = new()
            {
                RemoteCertificateValidationCallback = (_, certificate, _, _) => HasFingerprint(certificate, invitation.Fingerprint)
            }
        });
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        var asked = request.RequestUri!;
        Task<Uri>? outdated = null;
        while (true)
        {
            var current = Search(outdated);
            var address = await current.WaitAsync(cancellation).ConfigureAwait(false);
            request.RequestUri = new UriBuilder(asked) { Host = address.Host, Port = address.Port }.Uri;
            try
            {
                return await wire.SendAsync(request, cancellation).ConfigureAwait(false);
            }
            // The request didn't reach the server, so it can be sent again. Perhaps the server now has another address, because one of the
            // two computers is in another network, such as a laptop on a journey.
            catch (Exception e) when (outdated == null && IsConnectionFailure(e))
            {
                outdated = current;
            }
        }
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing)
            wire.Dispose();
        base.Dispose(disposing);
    }

    static bool HasFingerprint(X509Certificate? certificate, string fingerprint) =>
        certificate?.GetCertHashString(HashAlgorithmName.SHA256).Equals(fingerprint, StringComparison.OrdinalIgnoreCase) == true;

    /// <summary>
    /// Whether a request failed before it reached the server. This includes a timeout while connecting, although its exception looks as if
    /// the request had been cancelled.
    /// </summary>
    static bool IsConnectionFailure(Exception e) =>
        e is OperationCanceledException { InnerException: TimeoutException } or HttpRequestException
        {
            HttpRequestError: HttpRequestError.ConnectionError or HttpRequestError.NameResolutionError
                or HttpRequestError.SecureConnectionError
        };

    /// <param name="outdated">An earlier search, if the address that it found can't be reached any more.</param>
    Task<Uri> Search(Task<Uri>? outdated)
    {
        lock (addresses)
        {
            if (search is null or { IsFaulted: true } || search == outdated)
                search = FindAddress();
            return search;
        }
    }

    /// <summary>
    /// Sends a test request to all addresses at the same time, and returns the first that answers. Which addresses can be reached depends
    /// on the network of the player's computer.
    /// </summary>
    async Task<Uri> FindAddress()
    {
        // Without a time limit, a connection that has silently died would keep the search waiting.
        using var enough = new CancellationTokenSource(2 * connectTimeout);
        try
        {
            var found = await First(addresses.Select(address => Find(address, enough.Token))).ConfigureAwait(false);
            return found ?? throw new HttpRequestException(HttpRequestError.ConnectionError, "Nobody answers.");
        }
        finally
        {
            await enough.CancelAsync().ConfigureAwait(false);
        }
    }

    /// <summary>
    /// Finds an IP address at which a host answers, or returns null. A host name often has an IPv4 and an IPv6 address, and the router may
    /// let only one of them through, so all are tried.
    /// </summary>
    async Task<Uri?> Find(Uri address, CancellationToken enough)
    {
        try
        {
            var places = await Dns.GetHostAddressesAsync(address.IdnHost, enough).ConfigureAwait(false);
            var candidates = places.Select(place => new UriBuilder(address) { Host = $"{place}" }.Uri);
            return await First(candidates.Select(candidate => Ask(candidate, enough))).ConfigureAwait(false);
        }
        catch (Exception e) when (e is SocketException or OperationCanceledException)
        {
            return null;
        }
    }

    /// <returns>The address, or null if the server doesn't answer there.</returns>
    async Task<Uri?> Ask(Uri address, CancellationToken enough)
    {
        try
        {
            using var question = new HttpRequestMessage(HttpMethod.Get, address);
            using var answer = await wire.SendAsync(question, enough).ConfigureAwait(false);
            return address;
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or ObjectDisposedException)
        {
            return null;
        }
    }

    static async Task<Uri?> First(IEnumerable<Task<Uri?>> searches)
    {
        await foreach (var search in Task.WhenEach(searches).ConfigureAwait(false))
            if (await search.ConfigureAwait(false) is { } found)
                return found;
        return null;
    }
}
