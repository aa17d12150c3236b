using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// Shows the next steps of the ladder, with the lowest at the bottom. When the player takes a step, its prizes float up, the player moves
/// on, and the lock of the next step opens.
/// </summary>
abstract class LadderSteps : Component
{
    public Page Page { get; set; } = null!;

    /// <summary>The colours of free steps, and of those for sale.</summary>
    public (Tone Free, Tone Paid) Tones { get; set; } = (Tone.Teal, Tone.Blue);

    /// <summary>The visible steps, from the lowest up.</summary>
    protected List<SceneObject> Shown { get; } = [];

    /// <summary>The number of the lowest visible step.</summary>
    protected int FirstNumber { get; set; }

    /// <summary>
    /// The number of the step that the page shows as the next one. When a step is taken, <see cref="Ladder.Step"/> changes first, and this
    /// number follows later.
    /// </summary>
    protected int NextNumber { get; private set; }

    /// <summary>Whether the player is moving on to the next step.</summary>
    protected bool IsMoving { get; private set; }

    /// <summary>Shows the next steps of the ladder, and updates them after each purchase.</summary>
    public void Show()
    {
        NextNumber = Ladder.Step;
        Begin();
        Page.OnPurchase(_ => ClimbAfterPurchase());
    }

    /// <summary>Creates the steps that are visible at first.</summary>
    protected abstract void Begin();

    /// <param name="number">The number of the step, from 0.</param>
    /// <param name="place">The place of the step among the visible ones, from 0 for the lowest.</param>
    protected abstract SceneObject Make(int number, int place);

    /// <summary>Called when a step has been taken, before the player moves on.</summary>
    protected virtual void OnStepTaken(int place)
    {
    }

    /// <summary>Shows how the player moves on to the next step.</summary>
    protected abstract IEnumerator<Wait> Move();

    /// <summary>Shows that the next step can be taken now.</summary>
    protected abstract void ShowUnlocked(int place);

    protected void AddButton(SceneObject step, int number, Vector2 size)
    {
        var product = Ladder.ProductOf(number);
        if (number != Ladder.Step)
            AddLockedButton(step, product, size);
        else if (product != null)
            Place(Sale.MoneyButton(step, product, "LADDER", size.X, size.Y));
        else
            Place(Ui.Button(step, "Free", Tone.Green, Take, size.X, size.Y)).Owner.Name = "Take";
    }

    void AddLockedButton(SceneObject step, string? product, Vector2 size)
    {
        var button = Place(Ui.Button(step, product == null ? "Free" : " ", Tone.Grey, () => Refuse(step), size.X, size.Y));
        if (product != null)
            button.Get<ButtonLook>()!.Text!.BindText(() => VeskoPurchasing.Instance?.GetRealPrice(product) ?? "...");
        Ui.Icon(button.Owner, Icon.Lock, 80).At(-6, -6, 1, 1).Owner.Name = "Lock";
    }

    static Button Place(Button button) => button.At(0, 0).DisableAfter(Ladder.TimeLeft);

    /// <summary>Creates a step again in its current state. The old one stays until the new one is drawn.</summary>
    protected SceneObject Renew(int place)
    {
        var old = Shown[place];
        var it = Make(FirstNumber + place, place);
        Shown[place] = it;
        it.SiblingIndex = old.SiblingIndex + 1;
        it.Add<WhenDrawn>(look => look.Appeared = () =>
        {
            var group = it.Get<Group>()!;
            group.Alpha = 0;
            group.FadeTo(1, 0.2).RealTime().OnEnd(old.Destroy);
        });
        return it;
    }

    /// <summary>
    /// When the player has bought a step of the offer and closed the thank-you page, shows how the player moves up to the next step.
    /// </summary>
    void ClimbAfterPurchase() => VeskoPurchasing.Instance!.OnAfterPurchaseDone += () =>
    {
        if (IsAlive && !IsMoving && Ladder.Step > NextNumber)
            StartRoutine(Climb(null));
        else if (!Ladder.CanClimb)
            Page.Close();
    };

    void Refuse(SceneObject step)
    {
        SoundManager.instance?.Error();
        var sign = LockOf(step)!;
        sign.ShakeTurn(20, 0.3, 4).RealTime();
        Ui.Bubble(sign, bubble => Ui.Label(bubble, "Take the steps below first!", 42, maxWidth: 420));
    }

    void Take()
    {
        if (!IsMoving && Ladder.Step == NextNumber)
            StartRoutine(Climb(Ladder.Climb()));
    }

    /// <param name="prize">
    /// The prize that floats up from the step. Null after a purchase, because the thank-you page has already shown the prize.
    /// </param>
    IEnumerator<Wait> Climb(AnimationElement? prize)
    {
        IsMoving = true;
        SoundManager.instance?.RewardPops();
        if (prize != null)
            Rise(Shown[NextNumber - FirstNumber].Position, prize);
        OnStepTaken(NextNumber - FirstNumber);
        yield return Wait.RealSeconds(0.3);
        NextNumber++;
        yield return Wait.For(Move());
        if (NextNumber < Ladder.Steps.Count)
        {
            var sign = LockOf(Shown[NextNumber - FirstNumber]);
            sign?.JumpLocalTo(sign.LocalPosition, 50, 1, 0.4).RealTime();
            sign?.ScaleTo(0, 0.25).Delay(0.4).RealTime();
            SoundManager.instance?.RewardLands();
            yield return Wait.RealSeconds(0.6);
            ShowUnlocked(NextNumber - FirstNumber);
        }
        else
        {
            yield return Wait.RealSeconds(0.8);
            Page.Close();
        }
        IsMoving = false;
    }

    void Rise(Vector3 from, AnimationElement prize)
    {
        var it = Ui.Row(Page.Owner).At(0, 0);
        Rewards.Show(it, prize);
        it.Position = from;
        it.PopUp(0, 0.25);
        it.MoveTo(from + new Vector3(0, 190, 0), 1).RealTime();
        it.Add<Group>().FadeTo(0, 0.3).Delay(0.75).RealTime().OnEnd(it.Destroy);
    }

    static SceneObject? LockOf(SceneObject step) => step.GetAllBelow<Image>().FirstOrDefault(image => image.Owner.Name == "Lock")?.Owner;
}
