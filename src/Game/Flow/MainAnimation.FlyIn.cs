using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

// Rewards that fly in: their icons appear in the menu, and fly to the place where the player finds the rewards later.
public sealed partial class MainAnimation
{
    /// <summary>Seconds for which the icons of new rewards rest before the first one flies off.</summary>
    const double RestSeconds = 0.3;

    /// <summary>Seconds after which the next icon flies off.</summary>
    const double FlightInterval = 0.1;

    /// <summary>The distance between two neighbouring icons grows by this much from one icon to the next.</summary>
    const float Spread = 20;

    readonly Queue<(RewardInfo Row, int Count)> steps = [];

    /// <summary>Icons of rewards that have yet to land.</summary>
    readonly List<SceneObject> flyingIcons = [];

    /// <summary>The rewards that are flying in, or were the last to do so.</summary>
    List<AnimationElement> flyingRewards = [];

    /// <summary>Rewards that have yet to fly in.</summary>
    public List<AnimationElement> animationElementList = [];

    /// <summary>How each kind of reward flies in. A kind without an entry has no place in the menu, and isn't shown.</summary>
    public Dictionary<RewardKind, Flight> Flights { get; } = [];

    /// <summary>
    /// Makes rewards fly in after the last popup. The caller must already have granted them, except for keys of the battle pass.
    /// </summary>
    public void AddElement(AnimationElement element) => animationElementList.Add(element);

    /// <summary>Takes the coins out of the rewards that wait to fly in, because the counter already includes them.</summary>
    public void LeaveOutCoins()
    {
        foreach (var element in animationElementList)
            element.money = 0;
    }

    /// <summary>Makes all waiting rewards fly in now. Rewards of the same kind are added up first.</summary>
    public void CalculateElement()
    {
        var waiting = animationElementList.ToList();
        animationElementList.Clear();
        StartAnimation(waiting);
    }

    /// <summary>Makes one reward fly in now, while the others go on waiting.</summary>
    public void AddElement_And_Play_Animation(AnimationElement element)
    {
        if (IsAnimated)
        {
            StartAnimation([element]);
            return;
        }
        CountCoins();
        EventSystemActivated(true);
    }

    void StartAnimation(List<AnimationElement> elements)
    {
        isFlying = true;
        flyingRewards = elements;
        Cancel(OpenEventManagerDelayed);
        EventSystemActivated(false);
        steps.Clear();
        var sum = Rewards.Sum(elements, int.MaxValue);
        foreach (var reward in RewardInfo.All)
        {
            var count = reward.AmountIn(sum);
            if (count > 0 && Flights.ContainsKey(reward.Kind))
                steps.Enqueue((reward, count));
        }
        NextAnimation();
    }

    /// <summary>Makes the next kind of reward fly in.</summary>
    void NextAnimation()
    {
        if (!steps.TryDequeue(out var step))
        {
            Finish();
            return;
        }
        StartRoutine(Fly(step.Row, Flights[step.Row.Kind], step.Count));
    }

    IEnumerator<Wait> Fly(RewardInfo reward, Flight flight, int count)
    {
        var isKey = reward.Kind == RewardKind.Battle;
        var copies = new SceneObject[isKey ? count : 1];
        var at = flight.From;
        var amount = reward.IsTime ? reward.Text(count) : $"X{count}";
        // A page with a prize may still be closing. The icons wait, because they would cover that prize.
        while (World.Any<Page>(page => page.IsLeaving))
            yield return Wait.Frame;
        for (var i = 0; i < copies.Length; i++)
        {
            at += new Vector2(i * Spread, World.Random.Next(-15, 16));
            copies[i] = MakeCopy(reward, at, isKey ? "" : amount);
            yield return Wait.Seconds(reward.Kind is RewardKind.Battle or RewardKind.HeartTime ? 0.1 : 0.08);
        }
        yield return Wait.Seconds(RestSeconds);
        foreach (var copy in copies)
        {
            copy.ScaleTo(0.55f, flight.Seconds).Ease(Ease.InCubic);
            copy.FlyTo(flight.ActualTarget, flight.Seconds, turn: 30).OnEnd(() => Land(reward.Kind, flight, copy));
            yield return Wait.Seconds(FlightInterval);
        }
        if (isKey)
            yield return Wait.Seconds(0.41);
        NextAnimation();
    }

    SceneObject MakeCopy(RewardInfo reward, Vector2 at, string text)
    {
        var copy = Ui.Element(Owner, "Flying " + reward.Icon, 220, 220);
        copy.Add<Image>(halo => halo.Picture = WidgetPictures.Halo(190, Tone.Yellow.Light));
        if (reward.PlateTone is { } tone)
            Ui.Token(copy, reward.Icon, tone, 190);
        else
            Ui.Icon(copy, Flights[reward.Kind].Icon ?? reward.Icon, 190);
        Ui.Label(copy, text, style: TextStyles.On(Tone.Navy, 84)).In(400, 110).At(0, -100);
        copy.Position = new(at, 0);
        copy.LocalScale = Vector3.Zero;
        flyingIcons.Add(copy);
        copy.ScaleTo(1, 0.04).Ease(Ease.Linear).OnEnd(() => copy.PunchScale(0.22f, 0.3));
        SoundManager.instance?.RewardPops();
        return copy;
    }

    void Land(RewardKind kind, Flight flight, SceneObject copy)
    {
        flyingIcons.Remove(copy);
        copy.Destroy();
        flight.ActualTarget.PulseAndSparkle(Owner);
        SoundManager.instance?.RewardLands();
        if (kind == RewardKind.Battle)
            GrantKey();
        else
            flight.Landed?.Invoke();
    }

    /// <summary>Makes all rewards that are flying or waiting arrive immediately.</summary>
    void LandAll()
    {
        var all = isFlying || flyingIcons.Count > 0 ? [.. flyingRewards, .. animationElementList] : animationElementList.ToList();
        StopFlights();
        for (var keys = all.Sum(element => element.battle); keys > 0; keys--)
            GrantKey();
        // A reward that arrives can add a popup, for example when the player now has enough points for a badge.
        foreach (var reward in RewardInfo.All)
            if (reward.Kind != RewardKind.Battle && all.Exists(element => reward.AmountIn(element) > 0))
                Flights.GetValueOrDefault(reward.Kind)?.Landed?.Invoke();
        ShowWithoutFlight();
    }

    void StopFlights()
    {
        StopRoutines();
        steps.Clear();
        foreach (var copy in flyingIcons)
            copy.Destroy();
        flyingIcons.Clear();
        isFlying = false;
    }

    /// <summary>
    /// Grants a key of the battle pass when it arrives. If the game is closed before that, the key flies in at the next visit to the menu.
    /// </summary>
    void GrantKey()
    {
        if (BattlePass.WaitingKeys <= 0 || !Flights.TryGetValue(RewardKind.Battle, out var flight))
            return;
        BattlePass.WaitingKeys--;
        flight.Landed?.Invoke();
    }
}

/// <summary>How one kind of reward flies in.</summary>
/// <param name="Target">The object at which the reward lands.</param>
public sealed record Flight(SceneObject Target)
{
    /// <summary>
    /// The object at which the reward really lands. If another tab covers the target, the reward lands at an object in that tab which shows
    /// the same, or else at the icon of the tab that leads back to the target.
    /// </summary>
    public SceneObject ActualTarget
    {
        get
        {
            if (Target.IsActiveInTree || MenuTabs.instance is not { } tabs)
                return Target;
            return FindCounterpart?.Invoke() ?? tabs.StreetIcon;
        }
    }

    /// <summary>Finds an object in the open tab that shows the same as the target, such as a second counter of lives.</summary>
    public Func<SceneObject?>? FindCounterpart { get; init; }

    /// <summary>The point on the canvas where the reward appears.</summary>
    public Vector2 From { get; init; } = new(0, 80);

    /// <summary>The icon of the reward, if it isn't the usual one.</summary>
    public Icon? Icon { get; init; }

    public double Seconds { get; init; } = 0.5;

    /// <summary>Called when the reward has arrived.</summary>
    public Action? Landed { get; init; }
}
