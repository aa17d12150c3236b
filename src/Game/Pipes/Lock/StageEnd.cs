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
    const double PauseSeconds = 0.25, FloodSeconds = 2, PipeSeconds = 0.6, BoltSeconds = 0.45, GateSeconds = 0.9, BoatSeconds = 1.2;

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
        StartRoutine(Show());
    }

    protected override void OnFrame()
    {
        if (isPlaying && Ui.IsSkipPressed)
            World.Clock.Scale = Haste;
    }

    protected override void OnDestroy() => World.Clock.Scale = 1;

    IEnumerator<Wait> Show()
    {
        Lock.CheersUntil = double.MaxValue;
        SoundManager.instance?.Cheer();
        Change(FloodSeconds, value => Lock.FloodSpread = value).Ease(Ease.InOutQuad).Delay(PauseSeconds);
        yield return Wait.Seconds(1);
        SoundManager.instance?.WaterRises();
        yield return Wait.Seconds(PauseSeconds + FloodSeconds - 1);

        Change(PipeSeconds, value => Lock.PipeFill = value).Ease(Ease.InOutSine);
        yield return Wait.Seconds(PipeSeconds);
        var before = Lock.OpenBolts;
        Change(BoltSeconds, value => Lock.TowerFill = before + value).Ease(Ease.InOutSine);
        yield return Wait.Seconds(BoltSeconds * 0.6);
        Change(BoltSeconds, value => Lock.BoltOpening = value).Ease(Ease.OutBack);
        SoundManager.instance?.BoltSlides();
        yield return Wait.Seconds(BoltSeconds);

        if (Visit.Chest is { } chest)
            yield return Wait.For(BringChest(chest));
        Lock.CheersUntil = 0;
        if (!Visit.HasNext)
        {
            yield return Wait.Seconds(Visit.Chest == null ? 1 : 0);
            Game.Leave();
            yield break;
        }
        Display.ShowProgress(Visit.Stage + 1);
        yield return Wait.Seconds(1);
        yield return Wait.For(Doors.Close(Visit.Stage + 1));
        World.Scenes.Reload();
    }

    IEnumerator<Wait> BringChest(PipeChest chest)
    {
        Display.Hide();
        SoundManager.instance?.GateOpens();
        Change(GateSeconds, value => Lock.GateOpening = value).Ease(Ease.InOutCubic);
        yield return Wait.Seconds(GateSeconds);
        Change(BoatSeconds, value => Lock.BoatProgress = value).Ease(Ease.OutBack);
        yield return Wait.Seconds(BoatSeconds * 0.7);
        Display.Praise();
        SoundManager.instance?.PlayWinSound();
        yield return Wait.Seconds(1.6);
        isPlaying = false;
        World.Clock.Scale = 1;
        var page = RewardPage.Open(chest.Contents, chest.Kind);
        yield return Wait.Until(() => !page.IsAlive || !page.IsOpen);
        isPlaying = true;
        Visit.ReportCollected();
        Lock.IsCollected = true;
        Display.MarkCollected(chest);
    }

    Tween Change(double seconds, Action<float> set) => Tween.Value(0, 1, seconds, set, this);
}
