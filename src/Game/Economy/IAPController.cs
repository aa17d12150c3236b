using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>The player's coins.</summary>
public sealed class IAPController : Component
{
    public static IAPController? Instance => World.Current.Instance<IAPController>();

    public float Money => World.Preferences.GetFloat("Player_Money");

    /// <summary>Gives coins, or takes them for a negative amount.</summary>
    /// <param name="animActive">In the menu they fly into the counter when the popups are through.</param>
    public void AddMoney(float money, bool animActive = true)
    {
        World.Preferences.SetFloat("Player_Money", Money + money);
        if (animActive && MainAnimation.instance is { } animation)
            animation.AddElement(new() { money = (int)money });
        else
            EventBus.Instance.Fire(new MoneyChanged());
    }

    /// <summary>Takes the price, if the player has that much.</summary>
    public bool Pay(float price)
    {
        if (Money < price)
            return false;
        AddMoney(-price, animActive: false);
        return true;
    }
}

/// <summary>Coins were given or taken that don't fly in.</summary>
public readonly record struct MoneyChanged : IEvent;
