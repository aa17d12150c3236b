using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Where the publisher wants a connection at all times, the game waits for the network whenever it is missed.</summary>
public sealed partial class HadrixCore
{
    /// <summary>The player is being asked. However many miss the network, there is one page.</summary>
    bool isAskingForNetwork;

    bool NeedsNetwork => openResponse.internal_config.reachability_check_enabled;

    internal IEnumerator<Wait> WaitForNetwork()
    {
        if (isAskingForNetwork || Utils.IsConnected())
            yield break;
        isAskingForNetwork = true;
        HadrixLog.LogError("NETWORK", "No internet connection detected");
        LaunchFiles.OfflineSession = $"{GetCurrentSession().start_time}";
        HadrixLog.LogCustomKey("last_offline_session", LaunchFiles.OfflineSession);
        while (!Utils.IsConnected())
        {
            var isAnswered = false;
            Dialogs.NetworkOffline("No internet connection.\nPlease check your internet settings.", "Try Again", () => isAnswered = true);
            yield return Wait.Until(() => isAnswered || Utils.IsConnected());
        }
        HadrixPopupManager.CloseCurrentPopup();
        isAskingForNetwork = false;
    }
}
