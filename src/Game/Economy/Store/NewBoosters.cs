using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>Boosters that were bought in a level: their buttons call for attention until the next move.</summary>
public static class NewBoosters
{
    static readonly (int Slot, string Key, Func<AnimationElement, int> CountIn)[] all =
    [
        (Booster.Area, "EGOPurchase_Area", it => it.area), (Booster.Jump, "EGOPurchase_Jump", it => it.jump),
        (Booster.Freeze, "EGOPurchase_Freeze", it => it.freeze), (Booster.Brush, "EGOPurchase_Brush", it => it.brush),
    ];

    static Preferences Stored => World.Current.Preferences;

    public static bool IsNew(int slot) => Stored.GetFlag(all.First(one => one.Slot == slot).Key);

    public static void Note(AnimationElement contents)
    {
        foreach (var (_, key, countIn) in all)
            if (countIn(contents) > 0)
                Stored.SetFlag(key, true);
    }

    public static void Forget()
    {
        foreach (var (_, key, _) in all)
            Stored.Delete(key);
    }
}
