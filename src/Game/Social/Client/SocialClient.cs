using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>
/// Sends requests to the social services. The caller always gets an answer, at the latest after the timeout; after a failure, the answer
/// says what went wrong. There is one exception: if the player starts over meanwhile, the task never completes. Code that only one feature
/// needs belongs elsewhere.
/// </summary>
public static class SocialClient
{
    public const string NoAnswerMessage = "You need to be connected to the internet.";

    const string Tag = "SOCIAL";

    /// <param name="operation">Such as "/tournament/all".</param>
    /// <param name="timeout">
    /// The name of the remote setting that says how many seconds to wait. Without it, <paramref name="seconds"/> applies.
    /// </param>
    public static Task<Answer<T>> Ask<T>(string operation, SocialRequest question, string timeout = "social_timeout", int seconds = 10) =>
        Send<T>(SocialAddresses.Current.AddressOf(operation), JsonConvert.SerializeObject(question), HadrixCore.Instance?.gameSecret ?? "",
            timeout, seconds);

    /// <summary>
    /// Sends a request to any address. The caller chooses the secret that signs it, because a friends' server knows the player by another
    /// secret than the services do.
    /// </summary>
    public static async Task<Answer<T>> Send<T>(string url, string body, string secret, string timeout, int seconds)
    {
        if (HadrixCore.Instance is not { } core)
            return Answer<T>.Read(new(0));
        var request = SignedRequest.Of(url, body, core.gameID, Utils.SignString(body, secret));
        var patience = RemoteConfig.GetInstance().GetInt(timeout, seconds);
        if (patience <= 0)
            patience = seconds;
        var answer = await World.Current.Web.Send(request, Answer<T>.Read, patience);
        // The player has started over meanwhile. The answer is about the previous player, so the code that waits for it must not continue.
        if (HadrixCore.Instance != core)
            await new TaskCompletionSource().Task;
        HadrixLog.Log(Tag, $"{new Uri(url).AbsolutePath}: {answer.Status} {answer.Message}");
        return answer;
    }
}
