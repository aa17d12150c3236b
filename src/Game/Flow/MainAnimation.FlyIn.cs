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
    const double Rest = 0.3;

    /// <summary>Seconds after which the next icon flies off.</summary>
    const double Gap = 0.1;

    /// <summary>The distance between two neighbouring icons grows by this much from one icon to the next.</summary>
    const float Spread = 20;

    readonly Queue<(RewardRow Row, int Count)> steps = [];

    /// <summary>Icons of rewards that have yet to land.</summary>
    readonly List<SceneObject> inAir = [];

    /// <summary>The rewards that are flying in, or were the last to do so.</summary>
    List<AnimationElement> flying = [];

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
        (isFlying, flying) = (true, elements);
        Cancel(OpenEventManagerDelayed);
        EventSystemActivated(false);
        steps.Clear();
        var sum = Rewards.Sum(elements, int.MaxValue);
        foreach (var row in RewardRow.All)
            if (row.In(sum) is > 0 and var count && Flights.ContainsKey(row.Kind))
                steps.Enqueue((row, count));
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
        Start(Fly(step.Row, Flights[step.Row.Kind], step.Count));
    }

    IEnumerator<Wait> Fly(RewardRow row, Flight flight, int count)
    {
        var isKey = row.Kind == RewardKind.Battle;
        var copies = new SceneObject[isKey ? count : 1];
        var at = flight.From;
        // A page with a prize may still be closing. The icons wait, because they would cover that prize.
        while (World.Any<Page>(page => page.IsLeaving))
            yield return Wait.Frame;
        for (var i = 0; i < copies.Length; i++)
        {
            at += new Vector2(i * Spread, World.Random.Next(-15, 16));
            copies[i] = MakeCopy(row, at, isKey ? "" : row.IsTime ? row.Text(count) : $"X{count}");
            yield return Wait.Seconds(row.Kind is RewardKind.Battle or RewardKind.HeartTime ? 0.1 : 0.08);
        }
        yield return Wait.Seconds(Rest);
        foreach (var copy in copies)
        {
            copy.ScaleTo(0.55f, flight.Seconds).Ease(Ease.InCubic);
            copy.FlyTo(flight.Place, flight.Seconds, turn: 30).OnEnd(() => Land(row.Kind, flight, copy));
            yield return Wait.Seconds(Gap);
        }
        if (isKey)
            yield return Wait.Seconds(0.41);
        NextAnimation();
    }

    SceneObject MakeCopy(RewardRow row, Vector2 at, string text)
    {
        var copy = Ui.Element(Owner, "Flying " + row.Icon, 220, 220);
        copy.Add<Image>(halo => halo.Picture = WidgetPictures.Halo(190, Tone.Yellow.Light));
        if (row.Plate is { } tone)
            Ui.Token(copy, row.Icon, tone, 190);
        else
            Ui.Icon(copy, Flights[row.Kind].Icon ?? row.Icon, 190);
        Ui.Label(copy, text, style: Letters.On(Tone.Navy, 84)).In(400, 110).At(0, -100);
        copy.Position = new(at, 0);
        copy.LocalScale = Vector3.Zero;
        inAir.Add(copy);
        copy.ScaleTo(1, 0.04).Ease(Ease.Linear).OnEnd(() => copy.PunchScale(0.22f, 0.3));
        SoundManager.instance?.RewardPops();
        return copy;
    }

    void Land(RewardKind kind, Flight flight, SceneObject copy)
    {
        inAir.Remove(copy);
        copy.Destroy();
        flight.Place.Welcome(Owner);
        SoundManager.instance?.RewardLands();
        if (kind == RewardKind.Battle)
            GrantKey();
        else
            flight.Landed?.Invoke();
    }

    /// <summary>Makes all rewards that are flying or waiting arrive immediately.</summary>
    void LandAll()
    {
        var all = isFlying || inAir.Count > 0 ? [.. flying, .. animationElementList] : animationElementList.ToList();
        StopFlights();
        for (var keys = all.Sum(element => element.battle); keys > 0; keys--)
            GrantKey();
        // A reward that arrives can add a popup, for example when the player now has enough points for a badge.
        foreach (var row in RewardRow.All)
            if (row.Kind != RewardKind.Battle && all.Exists(element => row.In(element) > 0))
                Flights.GetValueOrDefault(row.Kind)?.Landed?.Invoke();
        ShowWithoutFlight();
    }

    void StopFlights()
    {
        StopRoutines();
        steps.Clear();
        foreach (var copy in inAir)
            copy.Destroy();
        inAir.Clear();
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
    public SceneObject Place => Target.IsOnInTree || MenuTabs.instance is not { } tabs ? Target : Twin?.Invoke() ?? tabs.WayBack;

    /// <summary>Finds an object in the open tab that shows the same as the target, such as a second counter of lives.</summary>
    public Func<SceneObject?>? Twin { get; init; }

    /// <summary>The point on the canvas where the reward appears.</summary>
    public Vector2 From { get; init; } = new(0, 80);

    /// <summary>The icon of the reward, if it isn't the usual one.</summary>
    public Icon? Icon { get; init; }

    public double Seconds { get; init; } = 0.5;

    /// <summary>Called when the reward has arrived.</summary>
    public Action? Landed { get; init; }
}
