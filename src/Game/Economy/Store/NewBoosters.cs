using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>Boosters that were bought in a level: their buttons call for attention until the next move.</summary>
public static class NewBoosters
{
    static readonly (int Slot, string Key)[] all =
    [
        (Booster.Area, "EGOPurchase_Area"), (Booster.Jump, "EGOPurchase_Jump"), (Booster.Freeze, "EGOPurchase_Freeze"),
        (Booster.Brush, "EGOPurchase_Brush"),
    ];

    static Preferences Stored => World.Current.Preferences;

    public static bool IsNew(int slot) => Stored.GetFlag(all.First(one => one.Slot == slot).Key);

    public static void Note(AnimationElement contents)
    {
        foreach (var (slot, key) in all)
            if (slot switch { Booster.Area => contents.area, Booster.Jump => contents.jump, Booster.Freeze => contents.freeze, _ => contents.brush } > 0)
                Stored.SetFlag(key, true);
    }

    public static void Forget()
    {
        foreach (var (_, key) in all)
            Stored.Delete(key);
    }
}
