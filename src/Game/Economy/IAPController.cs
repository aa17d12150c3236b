using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Economy;

/// <summary>The player's coins.</summary>
public sealed class IAPController : Component
{
    public static IAPController? Instance => World.Current.Instance<IAPController>();

    public float Money => World.Preferences.GetFloat("Player_Money");

    /// <summary>Told when coins were given or taken that don't fly in. Listeners leave with their scene.</summary>
    public event Action? MoneyChanged;

    /// <summary>Gives coins, or takes them for a negative amount.</summary>
    /// <param name="animActive">In the menu they fly into the counter when the popups are through.</param>
    public void AddMoney(float money, bool animActive = true)
    {
        World.Preferences.SetFloat("Player_Money", Money + money);
        if (animActive && MainAnimation.instance is { } animation)
            animation.AddElement(new() { money = (int)money });
        else
            MoneyChanged?.Invoke();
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
