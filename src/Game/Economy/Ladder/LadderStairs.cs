/*
 * Draws up to five steps of the ladder as planks, and moves them down one place per climb. The
 * base class drives this: its `Show` calls `Begin`, and each climb runs `Move` and then, if a step
 * is left, `ShowUnlocked`. `Shown[i]` holds step `FirstNumber + i`, so the list and that number
 * must change together. `Tones` must be set before `Show`, because `Make` reads it.
 */
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>Shows the ladder as stairs that wind around a tree. When a step is taken, it disappears and the others move down.</summary>
sealed class LadderStairs : LadderSteps
{
    const int PlaceCount = 5;
    const float StepHeight = 206;

    public static LadderSteps Build(Page page)
    {
        var tree = StairTree.Build(page);
        PageScene.AddCountdown(page, () => Ladder.TimeLeft);
        return Ui.Element(tree, "Ladder", PageScene.Width, StairTree.Height).At(0, 0).Add<LadderStairs>();
    }

    protected override void Begin()
    {
        FirstNumber = NextNumber;
        // Near the top there are fewer planks: with 12 steps and step 9 next, only 9, 10 and 11
        // are made.
        for (var i = 0; i < PlaceCount && FirstNumber + i < Ladder.Steps.Count; i++)
        {
            Shown.Add(Make(FirstNumber + i, i));
            Shown[i].PunchScale(0.15f, 0.25).Delay(0.3 + i * 0.05).RealTime();
        }
    }

    protected override SceneObject Make(int number, int place)
    {
        var isOpen = number == Ladder.Step;
        var prize = Ladder.PrizeOf(number);
        var product = Ladder.ProductOf(number);
        var usualTone = product != null ? Tones.Paid : Tones.Free;
        var plank = StairTree.Plank(680, StepHeight - 28, isOpen ? Tone.Yellow : usualTone);
        // The sideways shift depends on the number, not the place, so a plank keeps it while
        // moving down. Step 0 gets 0, step 1 about 82 and step 3 about -66.
        var it = Ui.Picture(Owner, plank).At(84 * MathF.Sin(number * 1.35f), YOf(place), 0.5f, 0).Owner;
        it.Name = $"Step {number + 1}";
        var cells = Ui.Grid(it, 3, 130, 14);
        if (Rewards.CountKinds(prize) <= 2)
            Rewards.Show(cells, prize);
        else
            Rewards.Chest(cells, prize, RewardState.Plain, "", () => { }, 2);
        cells.At(52 + cells.Box!.Size.X / 2, 14, 0);
        AddButton(Ui.Element(it, "Sign", 240, 118).At(-168, 16, 1), number, new(240, 118));
        return it;
    }

    protected override IEnumerator<Wait> Move()
    {
        var taken = Shown[0];
        taken.ScaleTo(0, 0.3).Ease(Ease.InBack).RealTime().OnEnd(taken.Destroy);
        Shown.RemoveAt(0);
        // The base class has already raised `NextNumber`, so this makes both equal again, and
        // `ShowUnlocked` gets place 0.
        FirstNumber++;
        yield return Wait.RealSeconds(0.2);
        foreach (var (place, step) in Shown.Index())
        {
            step.Box!.MoveYTo(YOf(place), 0.35).Ease(Ease.OutBack).RealTime();
            yield return Wait.RealSeconds(0.1);
        }
        yield return Wait.RealSeconds(0.15);
        if (FirstNumber + Shown.Count >= Ladder.Steps.Count)
            yield break;
        // If steps 3 to 7 were visible, `FirstNumber` is now 4 and four planks remain, so step 8
        // appears at place 4.
        Shown.Add(Make(FirstNumber + Shown.Count, Shown.Count));
        Shown[^1].PopUp(0, 0.3);
    }

    protected override void ShowUnlocked(int place) => Renew(place).PunchScale(0.12f, 0.3).RealTime();

    static float YOf(int place) => StairTree.BaseHeight + (place + 0.5f) * StepHeight;
}
