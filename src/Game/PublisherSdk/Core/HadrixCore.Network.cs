using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

// The services can require a network connection. If there is none at the start of the game or when something is reported, a page then
// blocks the game until the connection is back.
public sealed partial class HadrixCore
{
    /// <summary>
    /// Whether the page about the missing network is open. Even if several requests find no network, there is only one page.
    /// </summary>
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
            Dialogs.ShowNetworkOffline("No internet connection.\nPlease check your internet settings.", "Try Again",
                () => isAnswered = true);
            yield return Wait.Until(() => isAnswered || Utils.IsConnected());
        }
        HadrixPopupManager.CloseCurrentPopup();
        isAskingForNetwork = false;
    }
}
