using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>Shows the lives, when the next one comes, and sells a full set for coins.</summary>
public sealed class HeartPanel : Component
{
    const float HeartSize = 260;

    float price;

    public HeartControl Hearts { get; set; } = null!;
    public Panel Panel { get; set; } = null!;
    public Image Heart { get; set; } = null!;
    public Label CountLabel { get; set; } = null!;
    public Label TimeLabel { get; set; } = null!;
    public Label CoinsLabel { get; set; } = null!;
    public Button Refill { get; set; } = null!;

    public bool IsOpen => Panel.IsOpen;

    public static HeartPanel Build(SceneObject canvas, HeartControl hearts)
    {
        var panel = Ui.Panel(canvas, "Lives");
        var card = Ui.Card(panel.Body);
        var heart = Ui.Element(card, "Heart", 260, 250);
        Ui.Rays(heart, 260, Tone.Yellow.Main);
        var sign = Ui.Icon(heart, Icon.Heart, HeartSize).At(0, 0);
        var count = Ui.Label(heart, "", style: Letters.On(Tone.Red, 120)).In(200, 150).At(0, 12);
        var time = Ui.Label(card, " ", 50).In(680, 70);
        var coins = Ui.Label(panel.Body, " ", 42).In(680, 60);
        var control = panel.Owner.Add<HeartPanel>(it =>
        {
            (it.Hearts, it.Panel, it.Heart, it.CountLabel, it.TimeLabel, it.CoinsLabel) = (hearts, panel, sign, count, time, coins);
            it.price = RemoteConfig.GetInstance().GetFloat("RefillPrice", 900);
            it.Refill = Ui.Button(panel.Body, $"Refill  {it.price:0}", Tone.Green, it.__RefillButton, 600, 150, Icon.Coin);
        });
        panel.Closed = () => MainAnimation.instance?.NextFunction();
        return control;
    }

    public void Open()
    {
        Show();
        Panel.Open();
    }

    /// <summary>Fills up all lives for coins.</summary>
    public void __RefillButton()
    {
        if (!IAPController.Instance!.Pay(price))
        {
            SoundManager.instance?.Error();
            CoinsLabel.Owner.Shake(14, 0.4).RealTime();
            return;
        }
        Hearts.AddHeart(Hearts.maxHeartCount);
        EventManager.instance?.LifeRefill();
        Panel.Close();
    }

    protected override void OnFrame()
    {
        if (IsOpen)
            Show();
    }

    void Show()
    {
        var (isFull, time) = (Hearts.IsFull, Hearts.TimeText);
        Heart.Picture = Icons.Of(Hearts.IsUnlimited ? Icon.EndlessHeart : Icon.Heart, HeartSize);
        CountLabel.Text = Hearts.IsUnlimited ? "" : $"{Hearts.Count}";
        TimeLabel.Text = Hearts.IsUnlimited ? $"Endless lives for {time}" : isFull ? "All your lives are here!" : $"Next life in {time}";
        CoinsLabel.Text = string.Create(CultureInfo.InvariantCulture, $"You have {IAPController.Instance!.Money:N0} coins");
        CoinsLabel.Owner.On = Refill.Owner.On = !isFull;
    }
}
