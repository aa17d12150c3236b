using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Social;

namespace CoachHop.Game.Economy;

/// <summary>
/// Shows the ladder as a tower, with the player in a basket beside it. At first the basket stays in place and the floors move down. Near
/// the top, the tower stays in place and the basket moves up.
/// </summary>
sealed class LadderTower : LadderSteps
{
    /// <summary>
    /// `PlaceCount`: Number of floors that show their prizes. `CloudPlaceCount`: Number of floors above them, which are among the clouds
    /// and show no prizes yet.
    /// </summary>
    const int PlaceCount = 3, CloudPlaceCount = 2;

    SceneObject basket = null!, ropes = null!;
    DriftingClouds? clouds;

    /// <summary>The part of the tower below the floors in <see cref="LadderSteps.Shown"/>.</summary>
    SceneObject foot = null!;

    public static LadderSteps Build(Page page)
    {
        var sky = TreasureTower.Build(page);
        PageScene.AddCountdown(page, () => Ladder.TimeLeft, 286);
        return Ui.Element(sky, "Ladder", PageScene.Width, TreasureTower.Height).At(0, 0).Add<LadderTower>();
    }

    float BasketHeight => YOf(NextNumber - FirstNumber) - 50 - TreasureTower.Height;

    bool IsNearTop => FirstNumber >= Ladder.Steps.Count - PlaceCount;

    protected override void Begin()
    {
        FirstNumber = Math.Clamp(NextNumber, 0, Math.Max(0, Ladder.Steps.Count - PlaceCount));
        foot = Ui.UnscaledPicture(Owner, TreasureTower.Foot(FirstNumber == 0 ? Tones.Free : ToneOf(FirstNumber - 1)));
        foot.At(TreasureTower.TowerX, TreasureTower.BaseHeight, 0.5f, 0);
        for (var i = 0; i < PlaceCount + CloudPlaceCount && FirstNumber + i < Ladder.Steps.Count; i++)
            Shown.Add(Make(FirstNumber + i, i));

        // The basket hangs on ropes from the upper edge of the page, and sways.
        var sky = Owner.Parent!;
        ropes = Ui.Element(sky, "Ropes", 0, 0).At(TreasureTower.BasketX, 0, 0.5f, 1);
        ropes.LocalAngles = new(0, 0, -0.6f);
        ropes.TurnTo(new(0, 0, 0.6f), 1.6).Ease(Ease.InOutSine).Loop(-1, andBack: true).RealTime();
        basket = Ui.UnscaledPicture(ropes, TreasureTower.Rider(UserProfileManager.Portrait)).At(0, BasketHeight);
        Ui.Element(sky, "Clouds", PageScene.Width, 120).At(0, 20, 0.5f, 0).Add<DriftingClouds>();
        if (!IsNearTop)
            clouds = Ui.Element(sky, "Clouds", PageScene.Width, 120).At(0, -300, 0.5f, 1).Add<DriftingClouds>();
    }

    protected override SceneObject Make(int number, int place)
    {
        var it = Ui.Element(Owner, $"Step {number + 1}", 860, TreasureTower.FloorHeight).At(0, YOf(place), 0.5f, 0);
        var kinds = Rewards.CountKinds(Ladder.PrizeOf(number));
        var tone = number == Ladder.Step ? Tone.Yellow : ToneOf(number);
        Ui.UnscaledPicture(it, TreasureTower.Floor(tone, Math.Min(3, kinds), number % 3)).At(TreasureTower.TowerX, 0);
        if (kinds == 1)
            TreasureTower.AddGuest(it, number, () => IsMoving);
        if (number == Ladder.Steps.Count - 1)
            Ui.UnscaledPicture(it, TreasureTower.Roof).At(TreasureTower.TowerX, TreasureTower.FloorHeight / 2 + 12);
        if (place < PlaceCount)
            Furnish(it, number);
        return it;
    }

    /// <summary>
    /// Adds the prizes of a floor, and a sign beside them. The sign has a button to get the prizes, or a tick if the player already has
    /// them.
    /// </summary>
    void Furnish(SceneObject floor, int number)
    {
        var prize = Ladder.PrizeOf(number);
        var kinds = Rewards.CountKinds(prize);
        var cellSize = kinds switch { 1 => 176, 2 => 172, _ => Math.Min(122, 390f / kinds - 10) };
        var cells = Ui.Grid(floor, Math.Max(1, kinds), cellSize, 10);
        Rewards.Show(cells, prize, number < Ladder.Step ? RewardState.Taken : RewardState.Plain);
        cells.At(TreasureTower.TowerX, 4).Name = "Prizes";
        var sign = Ui.Element(floor, "Sign", 212, 112).At(TreasureTower.SignX, 0);
        if (number < Ladder.Step)
            Ui.CheckMark(sign, 104).At(0, 0);
        else
            AddButton(TreasureTower.AddSign(sign), number, new(212, 112));
    }

    protected override void OnStepTaken(int place)
    {
        var sign = Shown[place].Child("Sign")!;
        sign.SetParent(Owner);
        TreasureTower.SwingOut(sign);
        Appear(Renew(place).Child("Sign")!, 0.26);

        // The next floor is added at the top before the player moves on. So it can be drawn while the prizes float up.
        var top = FirstNumber + Shown.Count;
        if (IsNearTop || top >= Ladder.Steps.Count)
            return;
        Shown.Add(Make(top, Shown.Count));
        Shown[^1].Add<WhenDrawn>();
    }

    protected override IEnumerator<Wait> Move() => IsNearTop ? MoveBasketUp() : MoveFloorsDown();

    IEnumerator<Wait> MoveBasketUp()
    {
        const double hopSeconds = 0.25;
        var isDone = NextNumber == Ladder.Steps.Count;
        if (!isDone)
        {
            basket.Box!.MoveYTo(BasketHeight, 0.6).Ease(Ease.InOutSine).RealTime();
            yield return Wait.RealSeconds(0.6);
        }
        var hops = isDone ? 3 : 1;
        basket.JumpLocalTo(basket.LocalPosition, 34, hops, hops * hopSeconds).RealTime();
        yield return Wait.RealSeconds(hopSeconds);
    }

    IEnumerator<Wait> MoveFloorsDown()
    {
        FirstNumber++;
        foreach (var (place, floor) in Shown.Index())
            floor.Box!.MoveYTo(YOf(place - 1), 0.35).Ease(Ease.InOutSine).RealTime();
        ropes.ShakeTurn(1.6f, 0.9, 3).RealTime();
        if (IsNearTop)
            clouds?.FadeTo(0, 0.35).RealTime();
        yield return Wait.RealSeconds(0.35);
        foot.Destroy();
        foot = Shown[0];
        Shown.RemoveAt(0);
        var arrived = Shown[PlaceCount - 1];
        Furnish(arrived, FirstNumber + PlaceCount - 1);
        Appear(arrived.Child("Prizes")!, 0);
        Appear(arrived.Child("Sign")!, 0.1);
    }

    static void Appear(SceneObject it, double after) => it.Add<WhenDrawn>(look => look.Appeared = () => it.PopUp(after, 0.25));

    protected override void ShowUnlocked(int place) => Renew(place).Child("Sign")!.PunchScale(0.12f, 0.3).RealTime();

    Tone ToneOf(int number)
    {
        if (Ladder.ProductOf(number) != null)
            return Tones.Paid;
        return number % 2 == 0 ? Tones.Free : Tones.Free.Shaded;
    }

    static float YOf(int place) => TreasureTower.BaseHeight + (place + 0.5f) * TreasureTower.FloorHeight;
}
