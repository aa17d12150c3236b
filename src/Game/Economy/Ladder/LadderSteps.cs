using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// The steps of the ladder that are in sight, the lowest below. When one is taken, its prizes rise, the next lock springs open, and the
/// steps above come down one after another. The tower has three places and stands still near its top, where it ticks what was taken.
/// </summary>
sealed class LadderSteps : Component
{
    readonly List<SceneObject> shown = [];
    Page page = null!;
    Tone frame = Tone.Teal, paid = Tone.Blue;
    int first, drawn;
    bool isMoving;
    SceneObject? basket;

    static bool IsTower => Ladder.Version == 1;
    static int Places => IsTower ? 3 : 5;

    /// <summary>Of the tower one floor more can be seen among the clouds.</summary>
    static int InSight => IsTower ? Places + 1 : Places;
    static float StepHeight => IsTower ? TreasureTower.FloorHeight : 206;

    /// <summary>The tower has come to its end and slides no further.</summary>
    bool Slides => !IsTower || first < Ladder.Steps.Count - Places;

    public static void Build(Page page, Tone frame, Tone paid)
    {
        var it = IsTower ? BuildTower(page) : BuildStairs(page);
        var ladder = it.Add<LadderSteps>(steps => (steps.page, steps.frame, steps.paid) = (page, frame, paid));
        ladder.Show();
        if (IsTower)
            ladder.AddBasket();
        page.OnPurchase(_ => ladder.Follow());
    }

    static SceneObject BuildStairs(Page page)
    {
        var tree = StairTree.Build(page);
        PageScene.Time(page, () => Ladder.Left);
        return Ui.Element(tree, "Ladder", PageScene.Width, StairTree.Height).At(0, 0);
    }

    static SceneObject BuildTower(Page page)
    {
        var sky = TreasureTower.Build(page);
        PageScene.Time(page, () => Ladder.Left, 286);
        Ui.Figure(sky, TreasureTower.Foot).At(TreasureTower.Middle, TreasureTower.Base, 0.5f, 0);
        return Ui.Element(sky, "Ladder", PageScene.Width, TreasureTower.Height).At(0, 0);
    }

    /// <summary>The player hangs beside the open floor, with clouds in front.</summary>
    void AddBasket()
    {
        var sky = Owner.Parent!;
        basket = Ui.Figure(sky, TreasureTower.Rider).At(TreasureTower.Basket, BasketHeight, 0.5f, 0);
        basket.LocalAngles = new(0, 0, -2);
        basket.TurnTo(new(0, 0, 2), 1.6).Ease(Ease.InOutSine).Loop(-1, andBack: true).RealTime();
        Ui.Element(sky, "Clouds", PageScene.Width, 120).At(0, 20, 0.5f, 0).Add<DriftingClouds>();
        Ui.Element(sky, "Clouds", PageScene.Width, 120).At(0, -300, 0.5f, 1).Add<DriftingClouds>().While(() => first + Places < Ladder.Steps.Count);
    }

    float BasketHeight => YOf(Math.Min(drawn - first, Places - 1)) - 50;

    /// <summary>Its steps as they are, without any movement.</summary>
    void Show()
    {
        foreach (var step in shown)
            step.Destroy();
        shown.Clear();
        drawn = Ladder.Step;
        first = IsTower ? Math.Clamp(Ladder.Step, 0, Math.Max(0, Ladder.Steps.Count - Places)) : Ladder.Step;
        for (var i = 0; i < InSight && first + i < Ladder.Steps.Count; i++)
        {
            var step = Make(first + i, i);
            if (!IsTower)
                step.PunchScale(0.15f, 0.25).Delay(0.3 + i * 0.05).RealTime();
            shown.Add(step);
        }
    }

    /// <summary>A step that was bought moves like a free one, as soon as the player has seen the thanks.</summary>
    void Follow() => VeskoPurchasing.Instance!.OnAfterPurchaseDone += () =>
    {
        if (IsAlive && !isMoving && Ladder.Step > drawn)
            Start(Climb(null));
        else if (!Ladder.IsOn)
            page.Close();
    };

    SceneObject Make(int number, int place)
    {
        var (isTaken, isOpen) = (number < Ladder.Step, number == Ladder.Step);
        var (prize, product) = (Ladder.PrizeOf(number), Ladder.ProductOf(number));
        if (IsTower)
            return MakeFloor(number, place, prize, product);
        var tone = isTaken ? Tone.Grey : isOpen ? Tone.Yellow : product != null ? paid : LadderPage.IsFestive ? Tone.Pink : frame;
        var it = Ui.Picture(Owner, StairTree.Plank(680, StepHeight - 28, tone)).At(XOf(number), YOf(place), 0.5f, 0).Owner;
        it.Name = $"Step {number + 1}";
        var kinds = RewardRow.All.Count(row => row.In(prize) > 0);
        var cells = Ui.Grid(it, 3, 130, 14);
        if (kinds <= 2)
            Rewards.Show(cells, prize);
        else
            Rewards.Chest(cells, prize, RewardState.Plain, "", () => { }, 2);
        cells.At(52 + cells.Box!.Size.X / 2, 14, 0);
        if (isTaken)
            Ui.Tick(it, 110).At(-130, 4, 1);
        else
            AddButton(it, product, isOpen);
        return it;
    }

    SceneObject MakeFloor(int number, int place, AnimationElement prize, string? product)
    {
        var (isTaken, isOpen, kinds) = (number < Ladder.Step, number == Ladder.Step, RewardRow.All.Count(row => row.In(prize) > 0));
        var tone = isOpen ? Tone.Yellow : product != null ? Tone.Orange : number % 2 == 0 ? Tone.Purple : Tone.Purple.Shaded;
        var it = Ui.Element(Owner, $"Step {number + 1}", 860, StepHeight).At(0, YOf(place), 0.5f, 0);
        Ui.Figure(it, TreasureTower.Floor(tone, Math.Min(3, kinds), number)).At(TreasureTower.Middle, 0);
        var cells = Ui.Grid(it, Math.Max(1, kinds), kinds switch { 1 => 176, 2 => 172, _ => Math.Min(122, 390f / kinds - 10) }, 10);
        Rewards.Show(cells, prize, isTaken ? RewardState.Taken : RewardState.Plain);
        cells.At(TreasureTower.Middle, 4);
        if (number == Ladder.Steps.Count - 1)
            Ui.Figure(it, TreasureTower.Roof).At(TreasureTower.Middle, StepHeight / 2 + 12);
        var sign = Ui.Element(it, "Sign", 212, 112).At(TreasureTower.Signs, 0);
        if (isTaken)
            Ui.Tick(sign, 104).At(0, 0);
        else
        {
            Ui.Figure(sign, TreasureTower.Bracket);
            AddButton(sign, product, isOpen);
            // What lies among the clouds has none yet.
            sign.While(() => shown.Count <= Places || shown[^1] != it);
        }
        return it;
    }

    void AddButton(SceneObject step, string? product, bool isOpen)
    {
        var size = IsTower ? new Vector2(212, 112) : new(240, 118);
        var button = isOpen && product != null ? Sale.Money(step, product, "LADDER", size.X, size.Y)
            : isOpen ? Ui.Button(step, "Free", Tone.Green, Take, size.X, size.Y)
            : Ui.Button(step, product == null ? "Free" : " ", Tone.Grey, () => Refuse(step), size.X, size.Y);
        if (IsTower)
            button.At(0, 0);
        else
            button.At(-168, 16, 1);
        if (isOpen && product == null)
            button.Owner.Name = "Take";
        if (isOpen)
            return;
        if (product != null)
            button.Get<ButtonLook>()!.Text!.Follow(() => VeskoPurchasing.Instance?.GetRealPrice(product) ?? "...");
        Ui.Icon(button.Owner, Icon.Lock, 80).At(-6, -6, 1, 1).Owner.Name = "Lock";
    }

    void Refuse(SceneObject step)
    {
        SoundManager.instance?.Error();
        var sign = step.AllBelow<Image>().First(image => image.Owner.Name == "Lock").Owner;
        sign.ShakeTurn(20, 0.3, 4).RealTime();
        Ui.Bubble(sign, bubble => Ui.Label(bubble, "Take the steps below first!", 42, widest: 420));
    }

    void Take()
    {
        if (isMoving || Ladder.Step != drawn)
            return;
        Start(Climb(Ladder.Climb()));
    }

    /// <param name="prize">What rises from the step; what was bought has been shown already.</param>
    IEnumerator<Wait> Climb(AnimationElement? prize)
    {
        isMoving = true;
        SoundManager.instance?.RewardPops();
        var slides = Slides;
        var taken = shown[drawn - first];
        if (prize != null)
            Rise(taken.Position, prize);
        yield return Wait.RealSeconds(0.3);
        var next = ++drawn;
        if (slides)
        {
            if (IsTower)
                taken.Box!.MoveYTo(YOf(-1), 0.35).Ease(Ease.OutBack).Delay(0.2).RealTime().OnEnd(taken.Destroy);
            else
                taken.ScaleTo(0, 0.3).Ease(Ease.InBack).RealTime().OnEnd(taken.Destroy);
            shown.RemoveAt(0);
            first++;
            var top = first + shown.Count;
            if (top < Ladder.Steps.Count)
                shown.Add(Make(top, shown.Count + 1));
            yield return Wait.RealSeconds(0.2);
            foreach (var (place, step) in shown.Index())
            {
                step.Box!.MoveYTo(YOf(place), 0.35).Ease(Ease.OutBack).RealTime();
                if (!IsTower)
                    yield return Wait.RealSeconds(0.1);
            }
            yield return Wait.RealSeconds(0.35);
        }
        else
        {
            Renew(drawn - 1 - first);
            basket?.Box!.MoveYTo(BasketHeight, 0.6).Ease(Ease.OutBack).RealTime();
        }
        if (next < Ladder.Steps.Count)
        {
            var place = next - first;
            var sign = shown[place].AllBelow<Image>().FirstOrDefault(image => image.Owner.Name == "Lock")?.Owner;
            sign?.JumpLocalTo(sign.LocalPosition, 50, 1, 0.4).RealTime();
            sign?.ScaleTo(0, 0.25).Delay(0.4).RealTime();
            SoundManager.instance?.RewardLands();
            yield return Wait.RealSeconds(0.6);
            Renew(place);
            shown[place].PunchScale(0.12f, 0.3).RealTime();
        }
        else
        {
            yield return Wait.RealSeconds(0.8);
            page.Close();
        }
        isMoving = false;
    }

    void Renew(int place)
    {
        shown[place].Destroy();
        shown[place] = Make(first + place, place);
    }

    void Rise(Vector3 from, AnimationElement prize)
    {
        var it = Ui.Row(page.Owner).At(0, 0);
        Rewards.Show(it, prize);
        it.Position = from;
        it.PopUp(0, 0.25);
        it.MoveTo(from + new Vector3(0, 190, 0), 1).RealTime();
        it.Add<Group>().FadeTo(0, 0.3).Delay(0.75).RealTime().OnEnd(it.Destroy);
    }

    /// <summary>The stairs wind from side to side, the tower stands straight.</summary>
    static float XOf(int number) => IsTower ? 0 : 84 * MathF.Sin(number * 1.35f);

    static float YOf(int place) => (IsTower ? TreasureTower.Base : StairTree.Base) + (place + 0.5f) * StepHeight;
}
