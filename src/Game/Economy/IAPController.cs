using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>The player's coins.</summary>
public sealed class IAPController : Component
{
    public static IAPController? Instance => World.Current.Instance<IAPController>();

    public float Money => Coins;

    /// <summary>The player's coins. This also works before the first menu, when there is no <see cref="Instance"/> yet.</summary>
    public static float Coins
    {
        get => World.Current.Preferences.GetFloat("Player_Money");
        set => World.Current.Preferences.SetFloat("Player_Money", value);
    }

    /// <summary>
    /// Gives the player coins, or takes some if the amount is negative. To sell something for coins, use <see cref="Sale"/>.
    /// </summary>
    /// <param name="animActive">
    /// Whether the coins fly into the menu's counter after all popups. If false, or outside the menu, the counters change immediately.
    /// </param>
    /// <param name="source">Where the coins come from or go to, for reports. If it is null, the change isn't reported.</param>
    public void AddMoney(float money, bool animActive = true, string? source = null)
    {
        Coins += money;
        if (source != null)
            EventManager.instance?.TransactionEvent("Money", EventState.ShownLevel, (long)money, (long)Money, source);
        if (animActive && MainAnimation.instance is { } animation)
            animation.AddElement(new() { money = (int)money });
        else
            EventBus.Instance.Fire(new MoneyChanged());
    }
}

/// <summary>
/// Raised when counters must show the new number of the player's coins immediately, without waiting for coins that fly in.
/// </summary>
public readonly record struct MoneyChanged : IEvent;
