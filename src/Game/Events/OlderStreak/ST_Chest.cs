using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>A chest to which passengers walk after leaving a coach.</summary>
public sealed class ST_Chest : Component
{
    Image chest = null!, coins = null!;

    public static ST_Chest Build(SceneObject parent) => Ui.Element(parent, "Carried chest", 220, 220).Add<ST_Chest>();

    /// <summary>Makes a passenger hop out of the coach, walk to the chest and disappear.</summary>
    public void PullCustomer(SceneObject passenger)
    {
        var door = passenger.Position + new Vector3(110, -20, 0);
        new Sequence(passenger).Append(passenger.JumpTo(door, 70, 1, 0.3).Ease(Ease.Linear))
            .Append(passenger.MoveTo(Owner.Position, 0.4).Ease(Ease.Linear)).Call(passenger.Destroy).RealTime();
    }

    /// <param name="addEffect">
    /// Whether the player has just reached the chest. The chest then shows coins and shuts again after a moment. Otherwise, it stays open.
    /// </param>
    public void OpenChest(bool addEffect)
    {
        chest.Picture = Icons.Of(Icon.OpenChest, 200);
        coins.Owner.IsActive = addEffect;
        if (!addEffect)
            return;
        EventManager.instance?.WinStreakCheckPoint();
        Burst.ThrowStars(Owner, Owner.Position);
        After(1.5, () =>
        {
            coins.Owner.IsActive = false;
            chest.Picture = Icons.Of(Icon.Chest, 200);
        });
    }

    protected override void OnCreate()
    {
        chest = Ui.Icon(Owner, Icon.Chest, 200).At(0, 0);
        coins = Ui.Icon(Owner, Icon.Coins, 120).At(0, 76);
        coins.Owner.IsActive = false;
    }
}
