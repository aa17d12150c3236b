using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>The door to the system the game runs on. Until <see cref="Init"/>, nobody is behind it, and everything has a default.</summary>
public static partial class HadrixAndroid
{
    static Door It => World.Current.Shared<Door>();

    public static void Init() => It.Controller ??= new ComputerFacts();

    public static string getBuildNumber() => It.Controller?.BuildNumber ?? "";
    public static string GetLocale() => It.Controller?.Locale ?? "";
    public static long GetFirstInstallTime() => It.Controller?.FirstInstallTime ?? 0;
    public static int GameMemoryUsage() => It.Controller?.MemoryUsage ?? 1;
    public static int GameMemoryUsagePercentage() => It.Controller?.MemoryUsagePercentage ?? 1;
    public static float GetBatteryLevel() => It.Controller?.BatteryLevel ?? 0;

    /// <summary>An id by which advertisers know the player. There is none on a desktop.</summary>
    public static string FetchAdId() => "";

    /// <summary>Sends a signed report.</summary>
    /// <returns>The status of the answer; 0 when there was none.</returns>
    public static async Task<int> HadrixPost(string url, string body, string gameID, string authToken, int tryCount)
    {
        var reply = await World.Current.Web.Send(SignedRequest.Of(url, body, gameID, authToken));
        HadrixLog.Log("POST", $"{url}, try {tryCount}: {reply.Status}");
        return reply.Status;
    }

    sealed class Door
    {
        public INativeController? Controller;
    }
}
