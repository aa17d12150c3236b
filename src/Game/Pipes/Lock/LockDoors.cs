using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Pipes;

/// <summary>
/// Two sliding doors that close over the whole window after a stage of the pipe game. Behind them, the scene is rebuilt for the next stage.
/// Then the doors open again. When the player comes from the menu, the doors are open from the start.
/// </summary>
sealed class LockDoors : Drawable
{
    const double SlideSeconds = 1.5, PauseSeconds = 0.5;

    Picture left = null!, right = null!;
    (float Width, float Height) size;

    /// <summary>How far the doors are closed, from 0 to 1.</summary>
    float closedPart;

    /// <summary>Keeps the player from tapping what is behind the doors, and shows the number of the stage.</summary>
    SceneObject front = null!;

    public static LockDoors Build()
    {
        var it = Ui.Element(Ui.Canvas("Doors", Layer.Loading), "Wings", 0, 0).At(0, 0);
        return it.Add<LockDoors>();
    }

    public override void Draw(Painter painter)
    {
        var (width, height) = (World.View.Size.X / 2, World.View.Size.Y);
        if (size != (width, height))
        {
            size = (width, height);
            left = Harbour.Door(isLeft: true, width, height);
            right = Harbour.Door(isLeft: false, width, height);
        }
        // The doors slide a little further than their width. Otherwise, the shadows at their edges would disappear suddenly at the end.
        var away = (1 - closedPart) * (width + 20);
        // Open doors are drawn invisibly, so that their pictures are prepared before the doors have to close.
        var alpha = closedPart > 0 ? 1 : 0;
        painter.Draw(left, -away, alpha: alpha);
        painter.Draw(right, away, alpha: alpha);
    }

    /// <summary>Closes the doors over a solved stage, and shows the number of the next one.</summary>
    /// <param name="stage">The next stage, from 0.</param>
    public IEnumerator<Wait> Close(int stage)
    {
        front.IsActive = true;
        SoundManager.instance?.DoorsClose();
        Tween.Value(0, 1, SlideSeconds, value => closedPart = value, this).Ease(Ease.Linear);
        yield return Wait.Seconds(SlideSeconds);
        SayStage(stage).PopUp(seconds: 0.3).RealTime();
        World.Shared<Kept>().Stage = stage;
        yield return Wait.Seconds(PauseSeconds);
    }

    protected override void OnCreate()
    {
        front = Ui.Element(Owner, "Front", 0, 0);
        front.Box!.ExtraSize = new(6000);
        front.Add<TouchBlocker>();
        front.IsActive = false;
        var kept = World.Shared<Kept>();
        if (kept.Stage is not { } stage)
            return;
        closedPart = 1;
        kept.Stage = null;
        front.IsActive = true;
        StartRoutine(Open(SayStage(stage)));
    }

    IEnumerator<Wait> Open(SceneObject number)
    {
        yield return Wait.Until(() => World.Find<SceneWipe>() is not { IsRunning: true });
        yield return Wait.Seconds(PauseSeconds);
        SoundManager.instance?.DoorsOpen();
        number.Destroy();
        Tween.Value(1, 0, SlideSeconds, value => closedPart = value, this).Ease(Ease.Linear);
        yield return Wait.Seconds(SlideSeconds / 2);
        // The board is visible now, so the player can begin before the doors are fully open.
        front.IsActive = false;
    }

    SceneObject SayStage(int stage)
    {
        var it = Ui.Element(front, "Stage", 200, 200).At(0, 0);
        Ui.Label(it, "STAGE", style: new(46, Tone.Yellow.Light) { Outline = Tone.Navy.Deep }).In(190, 56).At(0, 48);
        Ui.Label(it, $"{stage + 1}", style: TextStyles.On(Tone.Navy, 104)).In(180, 116).At(0, -24);
        return it;
    }

    /// <summary>
    /// Remembers that the doors are closed while the scene is rebuilt for the next stage. This isn't stored, so after a restart of the
    /// game, the doors are open.
    /// </summary>
    sealed class Kept
    {
        public int? Stage { get; set; }
    }
}
