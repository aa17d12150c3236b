using System.Net.Http.Headers;
using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Sends requests to the publisher's services, and reads a `T` from each answer. The methods return routines, which the caller starts on a
/// component. If that component is destroyed, no callback is called.
/// </summary>
public sealed class GenericNetworkManager<T>
{
    const string Tag = "WEB_REQUEST";

    readonly string gameID = HadrixCore.Instance!.gameID, gameSecret = HadrixCore.Instance!.gameSecret;

    /// <summary>
    /// Sends a request, and calls <paramref name="onResponse"/> with a successful answer. If there is none, or if handling it fails,
    /// <paramref name="onError"/> is called.
    /// </summary>
    /// <param name="timeout">Seconds after which the request counts as failed; null to wait for as long as it takes.</param>
    public IEnumerator<Wait> PostWithResponse(string url, string bodyJsonString, Action<GenericResponse<T>> onResponse,
        Action<string> onError, float? timeout = null, bool isPut = false)
    {
        var sent = Send(url, bodyJsonString, isPut);
        yield return Wait.Until(MakeEndCheck(sent, timeout));
        if (!sent.IsCompleted)
        {
            onError("Request timed out.");
            yield break;
        }
        var reply = sent.Result;
        Log(url, bodyJsonString, reply);
        if (reply.IsSuccess)
            Tell(reply, onResponse, onError);
        else
            onError("Request Error");
    }

    /// <summary>
    /// Like <see cref="PostWithResponse"/>, but calls <paramref name="onFailedResponse"/> if the services answer with a failure.
    /// </summary>
    public IEnumerator<Wait> PostWithResponseSocial(string url, string bodyJsonString, Action<GenericResponse<T>> onResponse,
        Action<string> onError, int timeout, bool isPut, Action<Reply> onFailedResponse)
    {
        var sent = Send(url, bodyJsonString, isPut);
        yield return Wait.Until(MakeEndCheck(sent, timeout));
        if (!sent.IsCompleted)
        {
            onError("Request timeout");
            yield break;
        }
        var reply = sent.Result;
        Log(url, bodyJsonString, reply);
        if (reply.Status == 0)
            onError("Cannot connect to destination host");
        else if (!reply.IsSuccess)
            onFailedResponse(reply);
        else
            Tell(reply, onResponse, onError);
    }

    static Func<bool> MakeEndCheck(Task<Reply> sent, float? timeout)
    {
        var clock = World.Current.Clock;
        var end = clock.RealTime + (timeout ?? double.PositiveInfinity);
        return () => sent.IsCompleted || clock.RealTime > end;
    }

    static void Tell(Reply reply, Action<GenericResponse<T>> onResponse, Action<string> onError)
    {
        try
        {
            onResponse(new(reply));
        }
        catch (Exception e)
        {
            onError(e.Message);
        }
    }

    static void Log(string url, string body, Reply reply)
    {
        HadrixLog.Log(Tag, $"URL: {url}");
        HadrixLog.Log(Tag, $"BODY:{HadrixLog.Shorten(body)}");
        HadrixLog.Log(Tag, $"RES CODE:{reply.Status}");
        if (reply.Body.Length > 0)
            HadrixLog.Log(Tag, $"RES BODY:{HadrixLog.Shorten(reply.Text)}");
    }

    Task<Reply> Send(string url, string body, bool isPut) =>
        World.Current.Web.Send(SignedRequest.Of(url, body, gameID, Utils.SignString(body, gameSecret), isPut));
}

/// <summary>An answer of the publisher's services.</summary>
public sealed class GenericResponse<T>
{
    public GenericResponse(Reply reply)
    {
        responseCode = reply.Status;
        isNetworkError = reply.Status == 0;
        isHttpError = !isNetworkError && !reply.IsSuccess;
        errorMessage = isNetworkError ? "Nobody answered." : isHttpError ? $"HTTP {reply.Status}" : null;
        data = reply.Body.Length > 0 ? ObjectJson.Read<T>(reply.Text) : default;
    }

    public long responseCode { get; }
    public string? errorMessage { get; }
    public bool isNetworkError { get; }
    public bool isHttpError { get; }

    /// <summary>The content of the answer; the default value of its type if there is none.</summary>
    public T? data { get; }
}

/// <summary>Creates requests with the headers that the publisher's services expect.</summary>
static class SignedRequest
{
    public static HttpRequestMessage Of(string url, string body, string gameID, string signature, bool isPut = false)
    {
        var request = new HttpRequestMessage(isPut ? HttpMethod.Put : HttpMethod.Post, url) { Content = new StringContent(body) };
        request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        // The services' protocol requires this header, although the body isn't compressed.
        request.Content.Headers.ContentEncoding.Add("gzip");
        request.Headers.TryAddWithoutValidation("Authorization", signature);
        request.Headers.TryAddWithoutValidation("GameID", gameID);
        return request;
    }
}
