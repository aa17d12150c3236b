using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>
/// Keeps rewards that the player got in another scene, and shows them flying in when the player is back in the menu, even in a later run of
/// the game.
/// </summary>
public static class PendingRewards
{
    const string Key = "FlowControlClaimedRewards";

    static Preferences Stored => World.Current.Preferences;

    /// <summary>Adds rewards to show in the menu. This doesn't grant them: the caller must already have done that.</summary>
    public static void Add(AnimationElement given) =>
        Stored.SetRecord(Key, Rewards.Sum([Stored.GetRecord<AnimationElement>(Key), given], int.MaxValue));

    public static void OnMenuBuilt()
    {
        if (!Stored.HasKey(Key))
            return;
        MainAnimation.instance!.AddElement(Stored.GetRecord<AnimationElement>(Key));
        Stored.Delete(Key);
    }
}
