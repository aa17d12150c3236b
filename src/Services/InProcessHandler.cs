using System.Net;
using System.Text;

namespace CoachHop.Services;

/// <summary>
/// Passes the game's requests to services inside the same program. The requests are built and signed as if they went over a network.
/// </summary>
/// <param name="make">
/// Creates the services. Called at the first request, on the thread that answers it, so that the game's first frame doesn't have to wait.
/// </param>
/// <param name="isInline">
/// Whether requests are answered immediately on the caller's thread, so that tests don't depend on threads and timing.
/// </param>
public sealed class InProcessHandler(Func<Service> make, bool isInline = false) : HttpMessageHandler
{
    readonly Lazy<Service> service = new(make);

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation) =>
        isInline ? Answer(request) : Task.Run(() => Answer(request), cancellation);

    async Task<HttpResponseMessage> Answer(HttpRequestMessage request)
    {
        var body = request.Content == null ? [] : await request.Content.ReadAsByteArrayAsync().ConfigureAwait(false);
        var answer = service.Value.Handle(new(request.RequestUri!.AbsolutePath, Header("GameID"), Header("Authorization"), body));
        return new((HttpStatusCode)answer.Status)
        {
            Content = answer.Picture is { } picture
                ? new ByteArrayContent(picture) : new StringContent(answer.Body, Encoding.UTF8, "application/json")
        };

        string Header(string name) => request.Headers.TryGetValues(name, out var values) ? values.First() : "";
    }
}
