using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>The player's coins.</summary>
public sealed class IAPController : Component
{
    public static IAPController? Instance => World.Current.Instance<IAPController>();

    public float Money => Coins;

    /// <summary>The player's coins, also where there is no shop yet.</summary>
    public static float Coins
    {
        get => World.Current.Preferences.GetFloat("Player_Money");
        set => World.Current.Preferences.SetFloat("Player_Money", value);
    }

    /// <summary>Gives coins, or takes them for a negative amount. What the player pays for is a <see cref="Sale"/>.</summary>
    /// <param name="animActive">In the menu they fly into the counter when the popups are through.</param>
    /// <param name="source">Where they come from or go to; without it analytics don't hear of them.</param>
    public void AddMoney(float money, bool animActive = true, string? source = null)
    {
        Coins += money;
        if (source != null)
            EventManager.instance?.TransactionEvent("Money", EventState.SeenLevel, (long)money, (long)Money, source);
        if (animActive && MainAnimation.instance is { } animation)
            animation.AddElement(new() { money = (int)money });
        else
            EventBus.Instance.Fire(new MoneyChanged());
    }
}

/// <summary>Coins were given or taken that don't fly in.</summary>
public readonly record struct MoneyChanged : IEvent;
