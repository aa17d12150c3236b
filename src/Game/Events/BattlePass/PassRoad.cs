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
    const float Width = 820, RowHeight = 190, CellSize = 160, SideWidth = 332;

    /// <summary>Distance from the middle of the road to the middle of the prizes on each side.</summary>
    const float SideOffset = 226;

    PassLook look = null!;
    Page page = null!;
    RowList list = null!;
    Action claimed = null!;

    /// <summary>Position of the coach on the road. 0 is the beginning, 1 the end of the first stage.</summary>
    public float CoachPosition { get; private set; }

    /// <summary>How far the player's keys bring the coach, measured like <see cref="CoachPosition"/>.</summary>
    static float TargetPosition => BattlePass.IsRoadDone ? BattlePass.StageCount
        : BattlePass.CurrentStage + BattlePass.Keys / (float)BattlePass.KeysNeeded;

    /// <param name="claimed">Called each time the player has taken a prize.</param>
    public static PassRoad Build(Page page, PassLook look, Action claimed)
    {
        var height = BattlePass.IsPremium ? 930 : 770;
        AddHeads(page.Body, look);
        var road = page.Owner.Add<PassRoad>(it =>
        {
            it.CoachPosition = Math.Min(BattlePass.SeenCoachPosition, TargetPosition);
            it.look = look;
            it.page = page;
            it.claimed = claimed;
        });
        road.list = Ui.List(page.Body, Width, height, RowHeight, BattlePass.StageCount + 1, road.Fill);
        // The coach needs room above the first stage, where it waits at the beginning.
        road.list.PaddingTop = 52;
        return road;
    }

    /// <summary>Adds the titles above the prizes on both sides of the road. They stay in place while the road scrolls.</summary>
    static void AddHeads(SceneObject parent, PassLook look)
    {
        var heads = Ui.Element(parent, "Heads", Width, 66);
        AddHead("Free", look.FreeTone, isPaid: false);
        AddHead(look.Name, look.BannerTone, isPaid: true);

        void AddHead(string name, Tone tone, bool isPaid)
        {
            var head = Ui.Element(heads, name, SideWidth, 66).At(isPaid ? SideOffset : -SideOffset, 0);
            head.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, tone));
            Ui.Label(head, name, style: TextStyles.On(tone, 42)).In(SideWidth - (isPaid ? 120 : 50), 56).At(isPaid ? 26 : 0, 2);
            if (isPaid)
                Ui.Icon(head, Icon.Crown, 84).At(44, 6, 0);
        }
    }

    /// <summary>Scrolls to the current stage. If the player sees the road for the first time, scrolls along all of it.</summary>
    public void Begin(bool isFirst)
    {
        BattlePass.SeenCoachPosition = TargetPosition;
        // Creating the rows that can't be seen yet takes time, so this begins only when the page has opened.
        After(1, () => list.KeepsAllRows = true);
        list.JumpTo(isFirst ? BattlePass.StageCount : Math.Min(BattlePass.CurrentStage, BattlePass.StageCount - 1));
        if (isFirst)
            StartRoutine(ShowAll());
        else if (TargetPosition > CoachPosition)
        {
            var (from, to) = (CoachPosition, TargetPosition);
            Tween.Value(0, 1, 0.5 + Math.Min(2, to - from), part => CoachPosition = from + (to - from) * part, this)
                .Ease(Ease.InOutSine).Delay(0.6).RealTime();
        }
    }

    IEnumerator<Wait> ShowAll()
    {
        var touch = page.Body.Get<Group>()!;
        // The page unlocks its buttons when it has opened, so they can be locked only after that.
        yield return Wait.RealSeconds(0.7);
        touch.IsInteractable = false;
        list.ScrollTo(0, 2).Ease(Ease.InOutSine).RealTime();
        yield return Wait.RealSeconds(2);
        touch.IsInteractable = true;
        CoachPosition = TargetPosition;
        if (list[0]?.Child("Free 1") is not { } free)
            yield break;
        var hand = Ui.Icon(free, Icon.Hand, 130).At(50, -70).Owner;
        hand.MoveTo(hand.Position + new Vector3(24, -24, 0), 0.4).Ease(Ease.InOutSine).Loop(-1, andBack: true).RealTime();
    }

    void Fill(SceneObject row, int stage)
    {
        if (stage == BattlePass.StageCount)
        {
            FillBank(row);
            return;
        }
        Ui.Tile(row, SideWidth, RowHeight - 14, look.FreeTone).At(-SideOffset, 0).Name = "Free side";
        Ui.Tile(row, SideWidth, RowHeight - 14, look.PaidTone).At(SideOffset, 0).Name = "Side";
        Ui.Element(row, "Lane", 0, 0).At(0, 0).Add<PassLane>(lane => (lane.Road, lane.Stage, lane.Look) = (this, stage, look));
        var isComplete = BattlePass.IsComplete(stage);
        var tone = isComplete ? look.FrameTone : stage == BattlePass.CurrentStage ? Tone.Green : Tone.Grey;
        var number = Ui.Picture(row, WidgetPictures.Badge(78, tone)).At(0, 0).Owner;
        Ui.Label(number, $"{stage + 1}", style: TextStyles.On(Tone.Navy, 42)).In(66, 52).At(0, 2);
        Ui.Element(row, "Coach", 0, 0).At(0, 0).Add<PassCoach>(coach => (coach.Road, coach.Stage, coach.Look) = (this, stage, look));
        AddPrize(Ui.Element(row, $"Free {stage + 1}", CellSize, CellSize).At(-SideOffset, 0), stage, isPaid: false);
        AddPrize(Ui.Element(row, $"Paid {stage + 1}", CellSize, CellSize).At(SideOffset, 0), stage, isPaid: true);
    }

    void AddPrize(SceneObject place, int stage, bool isPaid)
    {
        var prize = BattlePass.PrizeOf(stage, isPaid);
        var state = BattlePass.StateOf(stage, isPaid);
        // Locked prizes are grey. But prizes for owners of the pass keep their colours while the player can still buy the pass.
        var isForSale = isPaid && state == RewardState.Locked && !BattlePass.IsPremium;
        var shown = isForSale ? RewardState.Plain : state;
        var grid = Ui.Grid(place, 1, CellSize).At(0, 0);
        var kinds = Rewards.CountKinds(prize);
        if (kinds == 0)
            Ui.PrizeCell(grid, Icon.Crown, "Pass", shown, look.FrameTone);
        else if (kinds == 1)
            Rewards.Show(grid, prize, shown);
        else
            Ui.PrizeCell(grid, state == RewardState.Taken ? ChestIconsOf(stage).Open : ChestIconsOf(stage).Shut, "", shown);
        var cell = grid.Children[0];
        if (isForSale)
            Ui.Icon(cell, Icon.Lock, CellSize * 0.36f).At(-CellSize * 0.08f, -CellSize * 0.06f, 1, 1);
        cell.Add<Button>(button => button.Tapped = ClaimOrExplain);

        void ClaimOrExplain()
        {
            if (state == RewardState.Ready)
                Claim(stage, isPaid, kinds > 1, cell.Position);
            else if (state == RewardState.Locked && kinds > 1)
                Ui.Bubble(cell, bubble => Rewards.Show(bubble, prize));
            else
                Ui.Bubble(cell, bubble => Ui.Label(bubble, Reason(stage, isPaid, state), 42, maxWidth: 480));
        }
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

    static int Grade(int stage) => stage * 3 / BattlePass.StageCount;
    static (Icon Shut, Icon Open) ChestIconsOf(int stage) => Rewards.ChestIconsOf(Grade(stage));

    /// <summary>Fills the row after the last stage, which shows the coins in the bonus bank.</summary>
    void FillBank(SceneObject row)
    {
        const int maxCoins = 5000;
        var it = Ui.Tile(row, Width - 60, RowHeight - 14, look.FrameTone).At(0, 0);
        Ui.Icon(it, Icon.Coins, 150).At(110, 4, 0);
        Ui.Label(it, "Bonus bank", style: TextStyles.On(look.FrameTone, 50)).In(480, 62).At(60, 42);
        var coins = Math.Min(maxCoins, BattlePass.BankCoins);
        var bar = Ui.Bar(it, 460, coins / (float)maxCoins, Tone.Yellow, 56).At(60, -30);
        Ui.Label(bar, $"{coins}/{maxCoins}");
        if (!BattlePass.IsPremium)
            Ui.Icon(it, Icon.Lock, 74).At(-20, -20, 1, 1);
    }
}

/// <summary>Draws the part of the road that belongs to one stage.</summary>
sealed class PassLane : Drawable
{
    public const float Width = 44, Height = 198;

    Picture? donePicture;
    readonly Picture aheadPicture = Make(Tone.Grey);

    public PassRoad Road { get; set; } = null!;
    public int Stage { get; set; }
    public PassLook Look { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        var way = Road.CoachPosition - Stage;
        painter.Draw(aheadPicture, 0, 0);
        if (way > 0)
            painter.Draw(donePicture ??= Make(Look.FrameTone),
                new SKRect(-Width / 2, -Height / 2, Width / 2, Height * (Math.Min(1, way) - 0.5f)));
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
    }) { SolidArea = new(-Width / 2, -Height / 2, Width / 2, Height / 2) };
}

/// <summary>Draws the coach in the row of a stage while the coach is near that stage.</summary>
sealed class PassCoach : Drawable
{
    /// <summary>
    /// How far before the end of the road the coach stops, in stages. At the very end, the row of the bonus bank would cover half of the
    /// coach.
    /// </summary>
    const float EndMargin = 0.15f;

    Picture? coach;

    public PassRoad Road { get; set; } = null!;
    public int Stage { get; set; }
    public PassLook Look { get; set; } = null!;

    public override void Draw(Painter painter)
    {
        var way = Math.Min(Road.CoachPosition, BattlePass.StageCount - EndMargin) - Stage;
        if (way is > -0.4f and < 1.4f)
            painter.Draw(coach ??= Coaches.Thumbnail(Look.BannerTone, 158), 0, PassLane.Height * (way - 0.5f));
    }
}
