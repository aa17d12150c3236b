using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>Lets rewards fly into the places where the player finds them again.</summary>
public sealed partial class MainAnimation
{
    /// <summary>From the last copy that has popped up to the first that leaves, and from one leaving to the next.</summary>
    const double Rest = 0.3, Gap = 0.1;

    /// <summary>How much the distance between copies grows from one to the next.</summary>
    const float Spread = 20;

    readonly Queue<(RewardRow Row, int Count)> steps = [];

    /// <summary>Copies that have yet to land.</summary>
    readonly List<SceneObject> inAir = [];

    /// <summary>What the last flight brings.</summary>
    List<AnimationElement> flying = [];

    /// <summary>What is still to fly in.</summary>
    public List<AnimationElement> animationElementList = [];

    /// <summary>How each kind flies. A kind without an entry has no place in the menu and isn't shown.</summary>
    public Dictionary<RewardKind, Flight> Flights { get; } = [];

    /// <summary>Lets rewards fly in when all popups are through. They have been granted already.</summary>
    public void AddElement(AnimationElement element) => animationElementList.Add(element);

    /// <summary>Coins that wait don't fly in any more, because the player has seen them counted.</summary>
    public void LeaveOutCoins()
    {
        foreach (var element in animationElementList)
            element.money = 0;
    }

    /// <summary>Lets everything that waits fly in now, each kind as one sum.</summary>
    public void CalculateElement()
    {
        var waiting = animationElementList.ToList();
        animationElementList.Clear();
        StartAnimation(waiting);
    }

    /// <summary>Lets one reward fly in now, while the others go on waiting.</summary>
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

    /// <summary>Lets the next kind fly.</summary>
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
        // The last prize is still on its way out, and another one would lie across it.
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

    /// <summary>Lets what is on its way or still to fly in land at once. The player has it already.</summary>
    void LandAll()
    {
        var all = isFlying || inAir.Count > 0 ? [.. flying, .. animationElementList] : animationElementList.ToList();
        StopFlights();
        for (var keys = all.Sum(element => element.battle); keys > 0; keys--)
            GrantKey();
        // It may open a page, as points that suffice for a badge do.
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

    /// <summary>Keys are granted when they arrive. Those still in the air when the player leaves are waiting the next time.</summary>
    void GrantKey()
    {
        if (BattlePass.WaitingKeys <= 0 || !Flights.TryGetValue(RewardKind.Battle, out var flight))
            return;
        BattlePass.WaitingKeys--;
        flight.Landed?.Invoke();
    }
}

/// <summary>How one kind of reward flies in.</summary>
/// <param name="Target">Where it lands.</param>
public sealed record Flight(SceneObject Target)
{
    /// <summary>While another page of the menu covers the target, it lands on the way back there, unless that page shows the same.</summary>
    public SceneObject Place => Target.IsOnInTree || MenuTabs.instance is not { } tabs ? Target : Twin?.Invoke() ?? tabs.WayBack;

    /// <summary>Finds what shows the same elsewhere.</summary>
    public Func<SceneObject?>? Twin { get; init; }

    /// <summary>Where it pops up, on the canvas.</summary>
    public Vector2 From { get; init; } = new(0, 80);

    /// <summary>How it looks, where that changes.</summary>
    public Icon? Icon { get; init; }

    public double Seconds { get; init; } = 0.5;

    /// <summary>Called when it has arrived.</summary>
    public Action? Landed { get; init; }
}
