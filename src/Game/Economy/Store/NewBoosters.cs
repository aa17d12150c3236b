using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// Remembers boosters that were bought in a level. Their buttons attract attention until the player moves a seat or taps a booster.
/// </summary>
public static class NewBoosters
{
    static Preferences Stored => World.Current.Preferences;

    public static bool IsNew(int slot) => Stored.GetFlag(KeyOf(slot));

    public static void MarkNew(AnimationElement contents)
    {
        foreach (var booster in RewardInfo.Boosters)
            if (booster.AmountIn(contents) > 0)
                Stored.SetFlag(KeyOf(booster.Slot), true);
    }

    public static void Forget()
    {
        foreach (var booster in RewardInfo.Boosters)
            Stored.Delete(KeyOf(booster.Slot));
    }

    static string KeyOf(int slot) => "EGOPurchase_" + Booster.NameOf(slot);
}
