using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>The player's coins. In a level they come into sight only while a panel is about them.</summary>
public sealed class MoneyGauge : Component
{
    const float Away = 120, Place = -92;

    public Counter Counter { get; set; } = null!;

    public bool IsOpen { get; private set; }

    /// <summary>Makes it on a canvas that lies above the panels.</summary>
    public static MoneyGauge Build(SceneObject canvas)
    {
        var edges = Ui.Edges(canvas, "Money");
        var counter = Ui.Counter(edges, Icon.Coin, 0, null, 340).At(0, Away, 0.5f, 1);
        counter.Owner.Name = "Coins";
        return edges.Add<MoneyGauge>(gauge => gauge.Counter = counter);
    }

    /// <param name="without">Coins that are still to fly in.</param>
    public void Open(int without = 0)
    {
        Counter.Value = (long)GameManager.instance!.money - without;
        if (IsOpen)
            return;
        IsOpen = true;
        Move(Place);
    }

    public void Close()
    {
        if (!IsOpen)
            return;
        IsOpen = false;
        Move(Away);
    }

    /// <summary>Counts to what the player has now.</summary>
    public void Update()
    {
        if (IsOpen)
            Counter.CountTo((long)GameManager.instance!.money);
    }

    protected override void OnStart() => this.Listen<MoneyChanged>(Update);

    void Move(float y)
    {
        UIManager.instance?._inGameUpperPanel.ShowTitle(!IsOpen);
        World.Tweens.Kill(Counter.Owner);
        Counter.Owner.Box!.MoveYTo(y, 0.35).Ease(y == Place ? Ease.OutBack : Ease.InBack).RealTime();
    }
}
