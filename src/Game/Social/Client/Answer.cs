using CoachHop.Engine;
using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>How a request ended: with a success, with a refusal that says why, or without a usable answer.</summary>
/// <param name="Status">The HTTP status; 0 if no answer came, or if the answer to a successful request can't be read.</param>
/// <param name="Data">The content of the answer, if it has any.</param>
/// <param name="ErrorCode">The error code in the answer; 0 if there is none.</param>
/// <param name="Message">Why the request failed, in words for the player.</param>
public readonly record struct Answer<T>(int Status, T? Data = default, long ErrorCode = 0, string Message = "")
{
    const string Unclear = "Something went wrong.";

    /// <summary>Whether the request was successful. Not every such answer has <see cref="Data"/>.</summary>
    public bool IsSuccess => Status is >= 200 and < 300;

    /// <summary>
    /// Whether the services refused the request, so that sending it again makes no sense. The HTTP statuses 401, 408 and 429 don't count as
    /// refusals: after them, the same request may succeed later.
    /// </summary>
    public bool IsRefused => Status is >= 400 and < 500 and not (401 or 408 or 429);

    /// <summary>Converts an HTTP response into an answer, even if its content can't be read.</summary>
    internal static Answer<T> Read(Reply reply)
    {
        if (reply.Status == 0)
            return new(0, Message: SocialClient.NoAnswerMessage);
        try
        {
            if (reply.IsSuccess)
                return new(reply.Status, reply.Body.Length > 0 ? ObjectJson.Read<T>(reply.Text) : default);
            var refusal = ObjectJson.Read<Refusal>(reply.Text);
            var message = string.IsNullOrEmpty(refusal?.msg) ? Unclear : refusal.msg;
            return new(reply.Status, ErrorCode: refusal?.error_code ?? 0, Message: message);
        }
        catch (JsonException)
        {
            // The request was successful, but its result is unknown. So this counts as if no answer had come.
            return new(reply.IsSuccess ? 0 : reply.Status, Message: Unclear);
        }
    }

    sealed record Refusal(long error_code, string? msg);
}
