using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;
using Newtonsoft.Json;

namespace CoachHop.Game.Social;

/// <summary>
/// Asks the social services: one question, one answer. It never fails and never takes longer than was allowed, so whoever awaits it goes
/// on. It knows no feature and no page.
/// </summary>
public static class SocialClient
{
    public const string NoAnswer = "You need to be connected to the internet.";

    const string Tag = "SOCIAL";

    /// <param name="operation">Such as "/tournament/all".</param>
    /// <param name="timeout">The remote setting that says how many seconds to wait.</param>
    public static Task<Answer<T>> Ask<T>(string operation, SocialRequest question, string timeout = "social_timeout", int seconds = 10) =>
        Send<T>(SocialAddresses.Current.Of(operation), question, HadrixCore.Instance?.gameSecret ?? "", timeout, seconds);

    /// <summary>The same for services that know the player by another secret.</summary>
    public static async Task<Answer<T>> Send<T>(string url, SocialRequest question, string secret, string timeout, int seconds)
    {
        if (HadrixCore.Instance is not { } core)
            return Answer<T>.Read(new(0));
        var body = JsonConvert.SerializeObject(question);
        var request = SignedRequest.Of(url, body, core.gameID, Utils.SignString(body, secret));
        var patience = RemoteConfig.GetInstance().GetInt(timeout, seconds) is > 0 and var set ? set : seconds;
        var answer = await World.Current.Web.Send(request, Answer<T>.Read, patience);
        // The player has begun anew meanwhile. Whoever asked is gone, and the answer is about somebody else.
        if (HadrixCore.Instance != core)
            await new TaskCompletionSource().Task;
        HadrixLog.Log(Tag, $"{new Uri(url).AbsolutePath}: {answer.Status} {answer.Message}");
        return answer;
    }
}
