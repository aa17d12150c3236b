using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>
/// Shows the road of the battle pass with a row for each stage. The prizes for everybody are on the left, and those for owners of the pass
/// on the right. Between them, a coach drives on from where the player last saw it.
/// </summary>
sealed class PassRoad : Component
{
    const float Width = 820, Row = 190, Cell = 160, Side = 332;

    /// <summary>Distance from the middle of the road to the middle of the prizes on each side.</summary>
    const float Middle = 226;

    PassLook look = null!;
    Page page = null!;
    RowList list = null!;
    Action claimed = null!;

    /// <summary>Position of the coach on the road. 0 is the beginning, 1 the end of the first stage.</summary>
    public float Coach { get; private set; }

    /// <summary>How far the player's keys bring the coach, measured like <see cref="Coach"/>.</summary>
    static float Goal => BattlePass.IsRoadDone ? BattlePass.Stages : BattlePass.Level + BattlePass.Key / (float)BattlePass.Needed;

    /// <param name="claimed">Called each time the player has taken a prize.</param>
    public static PassRoad Build(Page page, PassLook look, Action claimed)
    {
        var height = BattlePass.IsPremium ? 930 : 770;
        AddHeads(page.Body, look);
        var road = page.Owner.Add<PassRoad>(it =>
            (it.look, it.page, it.claimed, it.Coach) = (look, page, claimed, Math.Min(BattlePass.SeenRoad, Goal)));
        road.list = Ui.List(page.Body, Width, height, Row, BattlePass.Stages + 1, road.Fill);
        // The coach needs room above the first stage, where it waits at the beginning.
        road.list.PaddingTop = 52;
        return road;
    }

    /// <summary>Adds the titles above the prizes on both sides of the road. They stay in place while the road scrolls.</summary>
    static void AddHeads(SceneObject parent, PassLook look)
    {
        var heads = Ui.Element(parent, "Heads", Width, 66);
        foreach (var (name, tone, x) in ((string, Tone, float)[])[("Free", look.Free, -Middle), (look.Name, look.Banner, Middle)])
        {
            var head = Ui.Element(heads, name, Side, 66).At(x, 0);
            head.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, tone));
            Ui.Label(head, name, style: Letters.On(tone, 42)).In(Side - (x > 0 ? 120 : 50), 56).At(x > 0 ? 26 : 0, 2);
            if (x > 0)
                Ui.Icon(head, Icon.Crown, 84).At(44, 6, 0);
        }
    }

    /// <summary>Scrolls to the current stage. If the player sees the road for the first time, scrolls along all of it.</summary>
    public void Begin(bool isFirst)
    {
        BattlePass.SeenRoad = Goal;
        // Creating the rows that can't be seen yet takes time, so this begins only when the page has opened.
        After(1, () => list.KeepsAll = true);
        list.JumpTo(isFirst ? BattlePass.Stages : Math.Min(BattlePass.Level, BattlePass.Stages - 1));
        if (isFirst)
            Start(ShowAll());
        else if (Goal > Coach)
        {
            var (from, to) = (Coach, Goal);
            Tween.Value(0, 1, 0.5 + Math.Min(2, to - from), part => Coach = from + (to - from) * part, this)
                .Ease(Ease.InOutSine).Delay(0.6).RealTime();
        }
    }

    IEnumerator<Wait> ShowAll()
    {
        var touch = page.Body.Get<Group>()!;
        // The page unlocks its buttons when it has opened, so they can be locked only after that.
        yield return Wait.RealSeconds(0.7);
        touch.Interactable = false;
        list.ScrollTo(0, 2).Ease(Ease.InOutSine).RealTime();
        yield return Wait.RealSeconds(2);
        touch.Interactable = true;
        Coach = Goal;
        if (list[0]?.Child("Free 1") is not { } free)
            yield break;
        var hand = Ui.Icon(free, Icon.Hand, 130).At(50, -70).Owner;
        hand.MoveTo(hand.Position + new Vector3(24, -24, 0), 0.4).Ease(Ease.InOutSine).Loop(-1, andBack: true).RealTime();
    }

    void Fill(SceneObject row, int stage)
    {
        if (stage == BattlePass.Stages)
        {
            FillBank(row);
            return;
        }
        Ui.Tile(row, Side, Row - 14, look.Free).At(-Middle, 0).Name = "Free side";
        Ui.Tile(row, Side, Row - 14, look.Paid).At(Middle, 0).Name = "Side";
        Ui.Element(row, "Lane", 0, 0).At(0, 0).Add<PassLane>(lane => (lane.Road, lane.Stage, lane.Look) = (this, stage, look));
        var isComplete = BattlePass.IsComplete(stage);
        var tone = isComplete ? look.Frame : stage == BattlePass.Level ? Tone.Green : Tone.Grey;
        var number = Ui.Picture(row, WidgetPictures.Badge(78, tone)).At(0, 0).Owner;
        Ui.Label(number, $"{stage + 1}", style: Letters.On(Tone.Navy, 42)).In(66, 52).At(0, 2);
        Ui.Element(row, "Coach", 0, 0).At(0, 0).Add<PassCoach>(coach => (coach.Road, coach.Stage, coach.Look) = (this, stage, look));
        AddPrize(Ui.Element(row, $"Free {stage + 1}", Cell, Cell).At(-Middle, 0), stage, isPaid: false);
        AddPrize(Ui.Element(row, $"Paid {stage + 1}", Cell, Cell).At(Middle, 0), stage, isPaid: true);
    }

    void AddPrize(SceneObject place, int stage, bool isPaid)
    {
        var (prize, state) = (BattlePass.PrizeOf(stage, isPaid), BattlePass.StateOf(stage, isPaid));
        // Locked prizes are grey. But prizes for owners of the pass keep their colours while the player can still buy the pass.
        var isForSale = isPaid && state == RewardState.Locked && !BattlePass.IsPremium;
        var shown = isForSale ? RewardState.Plain : state;
        var grid = Ui.Grid(place, 1, Cell).At(0, 0);
        var kinds = RewardRow.All.Count(kind => kind.In(prize) > 0);
        if (kinds == 0)
            Ui.Cell(grid, Icon.Crown, "Pass", shown, look.Frame);
        else if (kinds == 1)
            Rewards.Show(grid, prize, shown);
        else
            Ui.Cell(grid, state == RewardState.Taken ? Chest(stage).Open : Chest(stage).Shut, "", shown);
        var cell = grid.Children[0];
        if (isForSale)
            Ui.Icon(cell, Icon.Lock, Cell * 0.36f).At(-Cell * 0.08f, -Cell * 0.06f, 1, 1);
        cell.Add<Button>(button => button.Tapped = () =>
        {
            if (state == RewardState.Ready)
                Claim(stage, isPaid, kinds > 1, cell.Position);
            else if (state == RewardState.Locked && kinds > 1)
                Ui.Bubble(cell, bubble => Rewards.Show(bubble, prize));
            else
                Ui.Bubble(cell, bubble => Ui.Label(bubble, Reason(stage, isPaid, state), 42, widest: 480));
        });
    }

    string Reason(int stage, bool isPaid, RewardState state) =>
        state == RewardState.Taken ? "This reward has already been collected!"
        : !isPaid || BattlePass.IsPremium ? "Collect more keys to unlock this stage and get this reward!"
        : BattlePass.IsComplete(stage) ? $"Activate the {look.Name} to get this reward!"
        : $"Unlock this stage and activate the {look.Name} to get this reward!";

    void Claim(int stage, bool isPaid, bool isChest, Vector3 from)
    {
        var prize = BattlePass.Claim(stage, isPaid);
        list.Refresh();
        if (isChest)
            RewardPage.Open(prize, Grade(stage)).Closed += claimed;
        else
        {
            SoundManager.instance?.RewardPops();
            var it = Ui.Row(page.Owner).At(0, 0);
            Rewards.Show(it, prize);
            it.Position = from;
            it.ScaleTo(1.3f, 0.5).Ease(Ease.OutBack).RealTime();
            it.MoveTo(from + new Vector3(0, 170, 0), 1).RealTime();
            it.Add<Group>().FadeTo(0, 0.3).Delay(0.8).RealTime().OnEnd(it.Destroy);
            After(1, claimed);
        }
    }

    static int Grade(int stage) => stage * 3 / BattlePass.Stages;
    static (Icon Shut, Icon Open) Chest(int stage) => Rewards.ChestOf(Grade(stage));

    /// <summary>Fills the row after the last stage, which shows the coins in the bonus bank.</summary>
    void FillBank(SceneObject row)
    {
        const int most = 5000;
        var it = Ui.Tile(row, Width - 60, Row - 14, look.Frame).At(0, 0);
        Ui.Icon(it, Icon.Coins, 150).At(110, 4, 0);
        Ui.Label(it, "Bonus bank", style: Letters.On(look.Frame, 50)).In(480, 62).At(60, 42);
        var coins = Math.Min(most, BattlePass.BankCoins);
        var bar = Ui.Bar(it, 460, coins / (float)most, Tone.Yellow, 56).At(60, -30);
        Ui.Label(bar, $"{coins}/{most}");
        if (!BattlePass.IsPremium)
            Ui.Icon(it, Icon.Lock, 74).At(-20, -20, 1, 1);
    }
}

/// <summary>Draws the part of the road that belongs to one stage.</summary>
sealed class PassLane : Drawable
{
    public const float Width = 44, Height = 198;

    Picture? done;
    readonly Picture ahead = Make(Tone.Grey);

    public PassRoad Road { get; set; } = null!;
    public int Stage { get; set; }
    public PassLook Look { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        var way = Road.Coach - Stage;
        painter.Draw(ahead, 0, 0);
        if (way > 0)
            painter.Draw(done ??= Make(Look.Frame), new SKRect(-Width / 2, -Height / 2, Width / 2, Height * (Math.Min(1, way) - 0.5f)));
    }

    /// <summary>
    /// Draws a piece of the road that is a little longer than its row. Otherwise a bright line would appear between two pieces.
    /// </summary>
    static Picture Make(Tone tone) => new($"pass/lane/{tone.Name}", new(-Width / 2, -Height / 2 - 1, Width / 2, Height / 2 + 1), canvas =>
    {
        canvas.Fill(Shape.Box(-Width / 2, -Height / 2 - 1, Width, Height + 2, 0), tone.Side);
        canvas.Fill(Shape.Box(-Width / 2 + 6, -Height / 2 - 1, Width - 12, Height + 2, 0), tone.Main);
        for (var y = -Height / 2 + 12; y < Height / 2; y += 50)
            canvas.Fill(Shape.Box(-4, y, 8, 26, 4), SKColors.White.Fade(0.8f));
    }) { Solid = new(-Width / 2, -Height / 2, Width / 2, Height / 2) };
}

/// <summary>Draws the coach in the row of a stage while the coach is near that stage.</summary>
sealed class PassCoach : Drawable
{
    /// <summary>
    /// How far before the end of the road the coach stops, in stages. At the very end, the row of the bonus bank would cover half of the
    /// coach.
    /// </summary>
    const float Rest = 0.15f;

    Picture? coach;

    public PassRoad Road { get; set; } = null!;
    public int Stage { get; set; }
    public PassLook Look { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        if (Math.Min(Road.Coach, BattlePass.Stages - Rest) - Stage is > -0.4f and < 1.4f and var way)
            painter.Draw(coach ??= Coaches.Logo(Look.Banner, 158), 0, PassLane.Height * (way - 0.5f));
    }
}
