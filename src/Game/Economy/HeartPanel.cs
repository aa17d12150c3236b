/*
 * Builds a popup about lives once, and afterwards only rewrites its texts, its picture and what is
 * visible. `Show` copies the state of the lives and coins into the widgets; `Open` calls it once,
 * and `OnFrame` repeats it while the panel is open. `__RefillButton` takes the coins before it
 * adds lives and closes the panel. `Build` must run first, because it sets the fields that the
 * other methods use.
 */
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
    HeartControl hearts = null!;
    Page panel = null!;
    Image heart = null!;
    Label count = null!, time = null!, coins = null!;
    Button refill = null!;

    public bool IsOpen => panel.IsOpen;

    public static HeartPanel Build(SceneObject canvas, HeartControl hearts) => canvas.Add<HeartPanel>(it => it.Build(hearts));

    public void Open()
    {
        // Comes before opening, because `OnFrame` skips a closed panel, so the widgets still hold
        // old or blank contents.
        Show();
        panel.Open();
    }

    /// <summary>Fills up all lives for coins.</summary>
    public void __RefillButton()
    {
        if (!IAPController.Instance!.Pay(price))
        {
            SoundManager.instance?.Error();
            coins.Owner.Shake(14, 0.4).RealTime();
            return;
        }
        hearts.AddHeart(hearts.maxHeartCount);
        EventManager.instance?.LifeRefill();
        panel.Close();
    }

    protected override void OnFrame()
    {
        if (IsOpen)
            Show();
    }

    void Show()
    {
        var (isFull, left) = (hearts.IsFull, hearts.TimeText);
        heart.Picture = Icons.Of(hearts.IsUnlimited ? Icon.EndlessHeart : Icon.Heart, HeartSize);
        count.Text = hearts.IsUnlimited ? "" : $"{hearts.Count}";
        // `left` is the rest of the endless time in the first case, but the wait for the next life
        // in the last one.
        time.Text = hearts.IsUnlimited ? $"Endless lives for {left}" : isFull ? "All your lives are here!" : $"Next life in {left}";
        coins.Text = $"You have {Counter.Text((long)IAPController.Instance!.Money)} coins";
        coins.Owner.On = refill.Owner.On = !isFull;
    }

    void Build(HeartControl hearts)
    {
        this.hearts = hearts;
        // Read only once, so the price on the button and the price that is charged stay equal.
        price = RemoteConfig.GetInstance().GetFloat("RefillPrice", 900);
        panel = Ui.Panel(Owner, "Lives");
        panel.Closed += () => MainAnimation.instance?.NextFunction();
        var card = Ui.Card(panel.Body);
        var sign = Ui.Element(card, "Heart", 260, 250);
        Ui.Rays(sign, 260, Tone.Yellow.Main);
        heart = Ui.Icon(sign, Icon.Heart, HeartSize).At(0, 0);
        count = Ui.Label(sign, "", style: Letters.On(Tone.Red, 120)).In(200, 150).At(0, 12);
        time = Ui.Label(card, " ", 50).In(680, 70);
        coins = Ui.Label(panel.Body, " ", 42).In(680, 60);
        refill = Ui.Button(panel.Body, $"Refill  {price:0}", Tone.Green, __RefillButton, 600, 150, Icon.Coin);
    }
}
