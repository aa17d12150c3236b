using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>What the game asks of the publisher's services.</summary>
public static partial class Hadrix
{
    /// <summary>Raised before a gift changes the player's progress, and afterwards.</summary>
    public static event Action? OnCollectibleClaiming
    {
        add => Events.Claiming += value;
        remove => Events.Claiming -= value;
    }

    /// <inheritdoc cref="OnCollectibleClaiming"/>
    public static event Action? OnCollectibleClaimed
    {
        add => Events.Claimed += value;
        remove => Events.Claimed -= value;
    }

    /// <summary>The player comes back to the game.</summary>
    public static event Action? OnAppFocusGained
    {
        add => Events.FocusGained += value;
        remove => Events.FocusGained -= value;
    }

    /// <summary>A web page that was shown in front of the game has gone, and why.</summary>
    public static event Action<string>? OnWebViewClosed
    {
        add => Events.WebViewClosed += value;
        remove => Events.WebViewClosed -= value;
    }

    static Subscribers Events => World.Current.Shared<Subscribers>();

    /// <summary>Brings the player's progress back into the model. Once a run.</summary>
    public static void LoadStorage(IHadrixStorage model) => HadrixStorageManager.GetInstance().LoadStorage(model);

    /// <summary>Has the copy of the player's progress brought up to date at once.</summary>
    public static void SaveStorage() => HadrixStorageManager.GetInstance().SaveStorage();

    internal static void TellClaiming() => Events.Claiming?.Invoke();
    internal static void TellClaimed() => Events.Claimed?.Invoke();
    internal static void TellFocusGained() => Events.FocusGained?.Invoke();

    internal static void TellWebViewClosed(string reason) => Events.WebViewClosed?.Invoke(reason);

    sealed class Subscribers
    {
        public Action? Claiming, Claimed, FocusGained, LevelCompleted;
        public Action<string>? WebViewClosed;
    }
}
