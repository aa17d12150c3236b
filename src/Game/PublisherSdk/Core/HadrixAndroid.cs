using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Functions that depend on the player's computer: facts about it, web pages, and prices in the store. Before <see cref="Init"/> is called,
/// the facts have default values.
/// </summary>
public static partial class HadrixAndroid
{
    static ControllerHolder Holder => World.Current.Shared<ControllerHolder>();

    public static void Init() => Holder.Controller ??= new ComputerFacts();

    public static string getBuildNumber() => Holder.Controller?.BuildNumber ?? "";
    public static string GetLocale() => Holder.Controller?.Locale ?? "";
    public static long GetFirstInstallTime() => Holder.Controller?.FirstInstallTime ?? 0;
    public static int GameMemoryUsage() => Holder.Controller?.MemoryUsage ?? 1;
    public static int GameMemoryUsagePercentage() => Holder.Controller?.MemoryUsagePercentage ?? 1;
    public static float GetBatteryLevel() => Holder.Controller?.BatteryLevel ?? 0;

    /// <summary>The id by which advertisers would know the player. It's empty, because the game has none.</summary>
    public static string FetchAdId() => "";

    /// <summary>Sends a signed report.</summary>
    /// <returns>The HTTP status of the answer; 0 if there was none.</returns>
    public static async Task<int> HadrixPost(string url, string body, string gameID, string authToken, int tryCount)
    {
        var reply = await World.Current.Web.Send(SignedRequest.Of(url, body, gameID, authToken));
        HadrixLog.Log("POST", $"{url}, try {tryCount}: {reply.Status}");
        return reply.Status;
    }

    sealed class ControllerHolder
    {
        public INativeController? Controller;
    }
}
