using CoachHop.Engine;
using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>The one ending of a question: a yes, a no that says why, or nobody who could say either.</summary>
/// <param name="Status">As in HTTP; 0 when nobody answered in time.</param>
/// <param name="Data">What was sent along, if anything.</param>
/// <param name="Code">By which a refusal can be told from others.</param>
/// <param name="Message">Why it is no yes, in words that a player can read.</param>
public readonly record struct Answer<T>(int Status, T? Data = default, long Code = 0, string Message = "")
{
    const string Unclear = "Something went wrong.";

    /// <summary>It was done, also when nothing came along.</summary>
    public bool IsYes => Status is >= 200 and < 300;

    /// <summary>Somebody has decided against it. Asking again would bring the same answer.</summary>
    public bool IsNo => Status is >= 400 and < 500 and not (401 or 408 or 429);

    /// <summary>Reads what came back. Whatever it is, it makes an answer.</summary>
    internal static Answer<T> Read(Reply reply)
    {
        if (reply.Status == 0)
            return new(0, Message: SocialClient.NoAnswer);
        try
        {
            if (reply.IsSuccess)
                return new(reply.Status, reply.Body.Length > 0 ? ObjectJson.Read<T>(reply.Text) : default);
            var refusal = ObjectJson.Read<Refusal>(reply.Text);
            return new(reply.Status, Code: refusal?.error_code ?? 0, Message: refusal?.msg is { Length: > 0 } why ? why : Unclear);
        }
        catch (JsonException)
        {
            // Nobody can tell what was meant, so it counts as not answered.
            return new(reply.IsSuccess ? 0 : reply.Status, Message: Unclear);
        }
    }

    sealed record Refusal(long error_code, string? msg);
}
