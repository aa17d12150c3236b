using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>Shows boosters that can be bought in a level.</summary>
public sealed class BoosterOffer : Component
{
    Panel panel = null!;
    SceneObject goods = null!;
    Label text = null!, price = null!;

    public static BoosterOffer? instance => World.Current.Instance<BoosterOffer>();

    public bool IsOpen => panel.IsOpen;

    /// <summary>Where the boosters lie on the screen.</summary>
    public Vector3 Goods => goods.Position;

    public static BoosterOffer Build(SceneObject canvas)
    {
        var page = Ui.Panel(canvas, "Boosters", Tone.Orange);
        return page.Owner.Parent!.Add<BoosterOffer>(it =>
        {
            it.panel = page;
            var card = Ui.Card(page.Body);
            it.goods = Ui.Element(card, "Goods", 700, 300);
            it.text = Ui.Label(page.Body, "", 46).In(740, 120, wrap: true);
            var buy = Ui.Button(page.Body, "0000", Tone.Green, () => NoADSControl.instance?.AddBoosterExtraButton(), 600, 168, Icon.Coin);
            buy.Owner.Name = "Buy";
            it.price = buy.Get<ButtonLook>()!.Face.Owner.Child(1)!.Get<Label>()!;
            page.Closed = () => NoADSControl.instance?.CloseBoosterExtra();
        });
    }

    public void Open(BoosterSign sign, int count, float price)
    {
        panel.Title!.Text = sign.Name;
        text.Text = string.Format(sign.Text, Foundation.RemoteManager.instance!.Booster_Freeze_Time()) + ".";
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
            var plate = Ui.Element(goods, "Booster", 210, 210).At(side * 190, -Math.Abs(side) * 22);
            plate.Add<Plate>(it => it.Make = (width, height) => Widgets.Button(width, height, sign.Tone));
            Ui.Icon(plate, sign.Icon, 124).At(0, 7);
            plate.LocalAngles = new(0, 0, -side * 9);
            plate.LocalScale = default;
            plate.ScaleTo(1, 0.35).Ease(Ease.OutBack).Delay(0.15 + i * 0.09).RealTime();
        }
    }
}
