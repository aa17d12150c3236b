using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>The player's coins in front of the pages. They come into sight only while a page is about them.</summary>
public sealed class MoneyGauge : Component
{
    /// <summary>What it takes up at the upper edge.</summary>
    public const float Height = 150;

    const float Away = 120, Place = -92;

    int pages;

    public Counter Counter { get; set; } = null!;

    /// <summary>In a wide window pages reach up to its edge, so it stands beside them.</summary>
    static bool IsBeside => World.Current.View.IsWide;

    /// <summary>Each scene makes its own when it is first asked for.</summary>
    public static MoneyGauge Instance => World.Current.Find<MoneyGauge>() ?? Build();

    /// <param name="without">Asked when the page opens: coins that are still to fly in.</param>
    public static void ShowWith(Page page, int without = 0)
    {
        page.Opened += () =>
        {
            LeaveTitleFree(page);
            Instance.Open(without);
        };
        page.Closed += () => Instance.Close();
    }

    /// <summary>A high page goes down for it, as far as it can.</summary>
    static void LeaveTitleFree(Page page)
    {
        const float margin = 30;
        if (IsBeside || page.Title?.Owner.Parent!.Box is not { } title)
            return;
        var (body, edge) = (page.Body.Box!, World.Current.View.Size.Y / 2);
        var (top, bottom) = (body.Anchored.Y + body.Size.Y / 2 + title.Anchored.Y + title.Size.Y / 2, body.Anchored.Y - body.Size.Y / 2);
        body.Anchored -= new Vector2(0, Math.Clamp(top + Height - edge, 0, Math.Max(0, bottom + edge - margin)));
    }

    /// <summary>Counts to what the player has now.</summary>
    public void Update()
    {
        if (pages > 0)
            Counter.CountTo((long)IAPController.Instance!.Money);
    }

    protected override void OnStart() => this.Listen<MoneyChanged>(Update);

    protected override void OnFrame() => Stand();

    void Stand()
    {
        var box = Counter.Owner.Box!;
        box.AnchorMin = box.AnchorMax = new(IsBeside ? 0 : 0.5f, 1);
        box.Anchored = new(IsBeside ? 220 : 0, box.Anchored.Y);
    }

    void Open(int without)
    {
        Stand();
        Counter.Value = (long)IAPController.Instance!.Money - without;
        if (++pages == 1)
            Move(Place);
    }

    void Close()
    {
        if (--pages == 0)
            Move(Away);
    }

    void Move(float y)
    {
        UIManager.instance?._inGameUpperPanel.ShowTitle(pages == 0);
        World.Tweens.Kill(Counter.Owner);
        Counter.Owner.Box!.MoveYTo(y, 0.35).Ease(y == Place ? Ease.OutBack : Ease.InBack).RealTime();
    }

    static MoneyGauge Build()
    {
        var edges = Ui.Edges(Ui.Canvas("Money", Layer.Coins), "Money", isWide: true);
        var counter = Ui.Counter(edges, Icon.Coin, 0, null, 340).At(0, Away, 0.5f, 1);
        return edges.Add<MoneyGauge>(gauge => gauge.Counter = counter);
    }
}
