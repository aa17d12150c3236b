using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Economy;

/// <summary>
/// Shows the number of the player's coins in front of pages that have to do with coins. Without such a page, it is hidden.
/// </summary>
public sealed class MoneyGauge : Component
{
    /// <summary>Height of the room that the coin counter needs at the top of the window.</summary>
    public const float Height = 150;

    const float HiddenY = 120, ShownY = -92;

    /// <summary>The pages from which the plus on the counter opens the coin shop.</summary>
    readonly List<Page> pagesLeadingToShop = [];

    int pageCount;

    public Counter Counter { get; set; } = null!;

    /// <summary>Coins that the player already has but that have yet to fly in. The counter doesn't show them yet.</summary>
    public int CoinsInFlight { get; set; }

    /// <summary>
    /// Whether the coin counter is in the upper left corner instead of the middle. That is so in a wide window: pages reach up to its upper
    /// edge there, and a counter in the middle would cover them.
    /// </summary>
    static bool IsInCorner => World.Current.View.IsWide;

    long ShownCoins => (long)IAPController.Instance!.Money - CoinsInFlight;

    public static bool IsVisible => World.Current.Find<MoneyGauge>() is { pageCount: > 0 };

    /// <summary>The coin counter of the current scene. It is created when it is first needed.</summary>
    public static MoneyGauge Instance => World.Current.Find<MoneyGauge>() ?? Build();

    /// <param name="coinsInFlight">Coins that the player already has and that will fly in from the page.</param>
    /// <param name="isShop">Whether the page is the coin shop itself. Then the plus on the counter does nothing.</param>
    public static void ShowWith(Page page, int coinsInFlight = 0, bool isShop = false)
    {
        page.Opened += () =>
        {
            LeaveTitleFree(page);
            if (!isShop)
                Instance.pagesLeadingToShop.Add(page);
            Instance.Open(coinsInFlight);
        };
        page.Closed += () =>
        {
            Instance.pagesLeadingToShop.Remove(page);
            Instance.Close();
        };
    }

    /// <summary>Moves a tall page down, as far as there is room, so that the counter doesn't cover the title.</summary>
    static void LeaveTitleFree(Page page)
    {
        const float margin = 30;
        if (IsInCorner || page.Title?.Owner.Parent!.Box is not { } title)
            return;
        var body = page.Body.Box!;
        var edge = World.Current.View.Size.Y / 2;
        var top = body.Offset.Y + body.Size.Y / 2 + title.Offset.Y + title.Size.Y / 2;
        var bottom = body.Offset.Y - body.Size.Y / 2;
        var covered = top + Height - edge;
        var room = Math.Max(0, bottom + edge - margin);
        body.Offset -= new Vector2(0, Math.Clamp(covered, 0, room));
    }

    /// <summary>If the coin counter is visible, makes it count to its new number. Coins that have yet to fly in aren't included.</summary>
    public void Update()
    {
        if (pageCount > 0)
            Counter.CountTo(ShownCoins);
    }

    /// <summary>
    /// Stops the plus on the coin counter from opening the coin shop. Called when the player has made a choice on a page, so that no other
    /// page opens before the choice is carried out.
    /// </summary>
    public void BlockShop() => pagesLeadingToShop.Clear();

    protected override void OnStart() => this.Listen<MoneyChanged>(Update);

    protected override void OnFrame() => PlaceCounter();

    void PlaceCounter()
    {
        var box = Counter.Owner.Box!;
        box.AnchorMin = box.AnchorMax = new(IsInCorner ? 0 : 0.5f, 1);
        box.Offset = new(IsInCorner ? 244 : 0, box.Offset.Y);
    }

    void OpenShop()
    {
        if (Ui.TopPage is { } page && pagesLeadingToShop.Contains(page))
            CoinShop.Open();
    }

    void Open(int coinsInFlight)
    {
        PlaceCounter();
        CoinsInFlight += coinsInFlight;
        Counter.Value = ShownCoins;
        pageCount++;
        if (pageCount == 1)
            Move(ShownY);
    }

    void Close()
    {
        pageCount--;
        if (pageCount > 0)
            return;
        CoinsInFlight = 0;
        Move(HiddenY);
    }

    void Move(float y)
    {
        UIManager.instance?._inGameUpperPanel.ShowTitle(pageCount == 0);
        World.Tweens.Kill(Counter.Owner);
        // Like a page, the coin counter ignores touches while it slides in.
        var button = Counter.Get<Button>()!;
        button.IsInteractable = false;
        Counter.Owner.Box!.MoveYTo(y, 0.35).Ease(y == ShownY ? Ease.OutBack : Ease.InBack).RealTime()
            .OnEnd(() => button.IsInteractable = pageCount > 0);
    }

    static MoneyGauge Build()
    {
        var edges = Ui.Edges(Ui.Canvas("Money", Layer.Coins), "Money", isWide: true);
        return edges.Add<MoneyGauge>(gauge => gauge.Counter = Ui.Counter(edges, Icon.Coin, 0, gauge.OpenShop, 388).At(0, HiddenY, 0.5f, 1));
    }
}
