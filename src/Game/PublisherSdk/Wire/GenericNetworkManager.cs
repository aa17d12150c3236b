using System.Net.Http.Headers;
using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Asks the publisher's services for a T. Its routines are started by whoever wants the answer, and end with that component.
/// </summary>
public sealed class GenericNetworkManager<T>
{
    const string Tag = "WEB_REQUEST";

    readonly string gameID = HadrixCore.Instance!.gameID, gameSecret = HadrixCore.Instance!.gameSecret;

    /// <summary>Tells <paramref name="onResponse"/> of a success and <paramref name="onError"/> of everything else, one of them once.</summary>
    /// <param name="timeout">Seconds after which an answer isn't waited for any more.</param>
    public IEnumerator<Wait> PostWithResponse(string url, string bodyJsonString, Action<GenericResponse<T>> onResponse,
        Action<string> onError, float? timeout = null, bool isPut = false)
    {
        var sent = Send(url, bodyJsonString, isPut);
        yield return Wait.Until(IsOver(sent, timeout));
        if (!sent.IsCompleted)
            onError("Request timed out.");
        else if (Log(url, bodyJsonString, sent.Result) is not { IsSuccess: true })
            onError("Request Error");
        else
            Tell(sent.Result, onResponse, onError);
    }

    /// <summary>The same for the social layer, which wants to read refusals: <paramref name="onFailedResponse"/> gets them.</summary>
    public IEnumerator<Wait> PostWithResponseSocial(string url, string bodyJsonString, Action<GenericResponse<T>> onResponse,
        Action<string> onError, int timeout, bool isPut, Action<Reply> onFailedResponse)
    {
        var sent = Send(url, bodyJsonString, isPut);
        yield return Wait.Until(IsOver(sent, timeout));
        if (!sent.IsCompleted)
            onError("Request timeout");
        else if (Log(url, bodyJsonString, sent.Result) is { Status: 0 })
            onError("Cannot connect to destination host");
        else if (!sent.Result.IsSuccess)
            onFailedResponse(sent.Result);
        else
            Tell(sent.Result, onResponse, onError);
    }

    static Func<bool> IsOver(Task<Reply> sent, float? timeout)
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

    static Reply Log(string url, string body, Reply reply)
    {
        HadrixLog.Log(Tag, $"URL: {url}");
        HadrixLog.Log(Tag, $"BODY:{HadrixLog.Beginning(body)}");
        HadrixLog.Log(Tag, $"RES CODE:{reply.Status}");
        if (reply.Body.Length > 0)
            HadrixLog.Log(Tag, $"RES BODY:{HadrixLog.Beginning(reply.Text)}");
        return reply;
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

    /// <summary>The default of its type when nothing was sent along.</summary>
    public T? data { get; }
}

/// <summary>A request as the publisher's services take it.</summary>
static class SignedRequest
{
    public static HttpRequestMessage Of(string url, string body, string gameID, string signature, bool isPut = false)
    {
        var request = new HttpRequestMessage(isPut ? HttpMethod.Put : HttpMethod.Post, url) { Content = new StringContent(body) };
        request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
        // The servers want to read this, although the body goes as it is.
        request.Content.Headers.ContentEncoding.Add("gzip");
        request.Headers.TryAddWithoutValidation("Authorization", signature);
        request.Headers.TryAddWithoutValidation("GameID", gameID);
        return request;
    }
}
