using CoachHop.Engine;

namespace CoachHop.Game.Pipes;

/// <summary>A multiplier and a currency that the menu could show for a small game. Currently, the menu doesn't use this class.</summary>
public abstract class MiniGameMain : Component
{
    const int MinValue = 2;

    public static MiniGameMain? instance => World.Current.Instance<MiniGameMain>();

    public int multiplier { get; protected set; } = MinValue;
    public int currency { get; protected set; } = MinValue;

    public event Action? OnMultiplierUpdate, OnCurrencyUpdate;

    public void LoadMultiplier(string key)
    {
        multiplier = World.Preferences.GetInt(key, MinValue);
        OnMultiplierUpdate?.Invoke();
    }

    public void SaveMultiplier(string key)
    {
        World.Preferences.SetInt(key, multiplier);
        OnMultiplierUpdate?.Invoke();
    }

    public void LoadCurrency(string key)
    {
        currency = World.Preferences.GetInt(key, MinValue);
        OnCurrencyUpdate?.Invoke();
    }

    public void SaveCurrency(string key)
    {
        World.Preferences.SetInt(key, currency);
        OnCurrencyUpdate?.Invoke();
    }

    public virtual void UpdateEventIcon()
    {
        Log.Info($"Current Multiplier: x{multiplier}");
        Log.Info($"Current Currency: x{currency}");
    }
}

/// <summary>
/// The multiplier and the currency of the pipe game. Both are stored under the same key, so setting one also changes the other.
/// </summary>
public sealed class ConnectPipesMain : MiniGameMain
{
    const string Key = "ConnectPipes_Multiplier";

    public int Multiplier
    {
        get
        {
            LoadMultiplier(Key);
            return multiplier;
        }
        set
        {
            multiplier = value;
            SaveMultiplier(Key);
            UpdateEventIcon();
        }
    }

    public int Currency
    {
        get
        {
            LoadCurrency(Key);
            return currency;
        }
        set
        {
            currency = value;
            SaveCurrency(Key);
        }
    }
}
