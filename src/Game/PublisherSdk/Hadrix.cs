using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Gives the game access to the publisher's services.</summary>
public static partial class Hadrix
{
    /// <summary>Raised before a gift changes the player's progress.</summary>
    public static event Action? OnCollectibleClaiming
    {
        add => Events.Claiming += value;
        remove => Events.Claiming -= value;
    }

    /// <summary>Raised after a gift has changed the player's progress.</summary>
    public static event Action? OnCollectibleClaimed
    {
        add => Events.Claimed += value;
        remove => Events.Claimed -= value;
    }

    /// <summary>Raised when the player comes back to the game.</summary>
    public static event Action? OnAppFocusGained
    {
        add => Events.FocusGained += value;
        remove => Events.FocusGained -= value;
    }

    /// <summary>Raised when the checkout of the publisher's web shop was closed, with the reason.</summary>
    public static event Action<string>? OnWebViewClosed
    {
        add => Events.WebViewClosed += value;
        remove => Events.WebViewClosed -= value;
    }

    static Subscribers Events => World.Current.Shared<Subscribers>();

    /// <summary>
    /// Restores the player's progress from its copy if the copy is newer, and updates the copy regularly from then on. Only the first call
    /// has an effect.
    /// </summary>
    public static void LoadStorage(IHadrixStorage model) => HadrixStorageManager.GetInstance().LoadStorage(model);

    /// <summary>Updates the copy of the player's progress immediately.</summary>
    public static void SaveStorage() => HadrixStorageManager.GetInstance().SaveStorage();

    internal static void RaiseClaiming() => Events.Claiming?.Invoke();
    internal static void RaiseClaimed() => Events.Claimed?.Invoke();
    internal static void RaiseFocusGained() => Events.FocusGained?.Invoke();

    internal static void RaiseWebViewClosed(string reason) => Events.WebViewClosed?.Invoke(reason);

    sealed class Subscribers
    {
        public Action? Claiming, Claimed, FocusGained, LevelCompleted;
        public Action<string>? WebViewClosed;
    }
}
