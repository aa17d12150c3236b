using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>Shows boosters that can be bought in a level.</summary>
public sealed class BoosterOffer : Component
{
    Page panel = null!;
    SceneObject goods = null!;
    Label text = null!, price = null!;

    public static BoosterOffer? instance => World.Current.Instance<BoosterOffer>();

    public bool IsOpen => panel.IsOpen;

    /// <summary>Where the boosters lie on the screen.</summary>
    public Vector3 Goods => goods.Position;

    public static BoosterOffer Build(SceneObject canvas) => canvas.Add<BoosterOffer>(it => it.Build());

    public void Open(BoosterSign sign, int count, float price)
    {
        panel.Title!.Text = sign.Name;
        text.Text = sign.Effect + ".";
        this.price.Text = Counter.Text((long)price);
        Lay(sign, count);
        panel.Open();
    }

    public void Close() => panel.Close();

    /// <summary>The player hasn't got enough coins.</summary>
    public void ShowMissing(float coins)
    {
        text.Text = $"You need {Counter.Text((long)coins)} more coins. Win levels to earn them!";
        text.Owner.Shake(14, 0.4).RealTime();
    }

    /// <summary>Lays them out like cards in a hand.</summary>
    void Lay(BoosterSign sign, int count)
    {
        foreach (var old in goods.Children.ToList())
            old.Destroy();
        for (var i = 0; i < count; i++)
        {
            var side = i - (count - 1) / 2f;
            var booster = Ui.Token(goods, sign.Icon, sign.Tone, 210).At(side * 190, -Math.Abs(side) * 22);
            booster.LocalAngles = new(0, 0, -side * 9);
            booster.PopUp(0.15 + i * 0.09, 0.35);
        }
    }

    void Build()
    {
        panel = Ui.Panel(Owner, "Boosters", Tone.Orange).Holding(PauseReason.Offer);
        panel.Opened += () => UIManager.instance?.OpenMoneyUI();
        panel.Closed += () => UIManager.instance?.CloseMoneyUI();
        goods = Ui.Element(Ui.Card(panel.Body), "Goods", 700, 300);
        text = Ui.Label(panel.Body, "", 46).In(740, 120, wrap: true);
        var buy = Ui.Button(panel.Body, "0000", Tone.Green, () => NoADSControl.instance?.AddBoosterExtraButton(), 600, 168, Icon.Coin);
        buy.Owner.Name = "Buy";
        price = buy.Get<ButtonLook>()!.Text!;
    }
}
