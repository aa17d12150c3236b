using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Pipes;

/// <summary>
/// Shows what happens when a stage of the pipe game is solved: the fountains flood the canal lock, and the water opens a bolt of the gate.
/// After the third bolt, the gate opens and a boat brings the chest. The solved stage and the prizes are already stored by then.
/// </summary>
sealed class StageEnd : Component
{
    const double Pause = 0.25, Flood = 2, Rise = 0.6, Push = 0.45, Opening = 0.9, Coming = 1.2;

    /// <summary>
    /// How many times faster the end of a stage is shown after the player has pressed the screen or a key such as Enter. Players may see up
    /// to fifteen of these floods, which look alike.
    /// </summary>
    const float Haste = 4;

    bool isPlaying;

    public ConnectPipes Game { get; set; } = null!;
    public LockDoors Doors { get; set; } = null!;

    PipeVisit Visit => Game.Visit;
    LockState Lock => Game.Lock;
    PipeDisplay Display => Game.Display;

    public void Play()
    {
        isPlaying = true;
        Start(Show());
    }

    protected override void OnFrame()
    {
        if (isPlaying && Ui.IsPressedOn)
            World.Clock.Scale = Haste;
    }

    protected override void OnDestroy() => World.Clock.Scale = 1;

    IEnumerator<Wait> Show()
    {
        Lock.CheersUntil = double.MaxValue;
        SoundManager.instance?.Cheer();
        Change(Flood, value => Lock.Flood = value).Ease(Ease.InOutQuad).Delay(Pause);
        yield return Wait.Seconds(1);
        SoundManager.instance?.WaterRises();
        yield return Wait.Seconds(Pause + Flood - 1);

        Change(Rise, value => Lock.Pipe = value).Ease(Ease.InOutSine);
        yield return Wait.Seconds(Rise);
        var before = Lock.OpenBolts;
        Change(Push, value => Lock.Towers = before + value).Ease(Ease.InOutSine);
        yield return Wait.Seconds(Push * 0.6);
        Change(Push, value => Lock.Bolt = value).Ease(Ease.OutBack);
        SoundManager.instance?.BoltSlides();
        yield return Wait.Seconds(Push);

        if (Visit.Chest is { } chest)
            yield return Wait.For(BringChest(chest));
        Lock.CheersUntil = 0;
        if (!Visit.HasNext)
        {
            yield return Wait.Seconds(Visit.Chest == null ? 1 : 0);
            Game.Leave();
            yield break;
        }
        Display.GoOn(Visit.Stage + 1);
        yield return Wait.Seconds(1);
        yield return Wait.For(Doors.Close(Visit.Stage + 1));
        World.Scenes.Reload();
    }

    IEnumerator<Wait> BringChest(PipeChest chest)
    {
        Display.Hide();
        SoundManager.instance?.GateOpens();
        Change(Opening, value => Lock.Gate = value).Ease(Ease.InOutCubic);
        yield return Wait.Seconds(Opening);
        Change(Coming, value => Lock.Boat = value).Ease(Ease.OutBack);
        yield return Wait.Seconds(Coming * 0.7);
        Display.Praise();
        SoundManager.instance?.PlayWinSound();
        yield return Wait.Seconds(1.6);
        (isPlaying, World.Clock.Scale) = (false, 1);
        var page = RewardPage.Open(chest.Contents, chest.Kind);
        yield return Wait.Until(() => !page.IsAlive || !page.IsOpen);
        isPlaying = true;
        Visit.Collect();
        Lock.IsCollected = true;
        Display.Take(chest);
    }

    Tween Change(double seconds, Action<float> set) => Tween.Value(0, 1, seconds, set, this);
}
