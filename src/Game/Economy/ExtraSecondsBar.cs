using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// A bar below the Play button, which shows how long levels still get extra seconds. It fills up when the player first sees it, and then
/// stays full until the time is over.
/// </summary>
public sealed class ExtraSecondsBar : Component
{
    SceneObject face = null!;
    Bar bar = null!;
    DateTime end;
    int secondsPerLevel;

    TimeSpan TimeLeft => end - World.Clock.UtcNow;
    string LeftText => TimeLeft.TotalMinutes < 1 ? $"{TimeLeft:ss}s" : Timer.FormatText(TimeLeft);

    public static ExtraSecondsBar Build(SceneObject parent) => Ui.Element(parent, "Extra seconds", 0, 0).Add<ExtraSecondsBar>();

    /// <summary>Updates the bar from <see cref="ExtraSeconds"/>. It fills up if the player sees it for the first time.</summary>
    public void Show()
    {
        end = World.Clock.UtcNow + ExtraSeconds.TimeLeft;
        secondsPerLevel = ExtraSeconds.PerLevel;
        // The bar was never created if the menu shows something else in place of the Play button.
        if (!ExtraSeconds.IsOn || !IsCreated)
            return;
        if (ExtraSeconds.IsBarSeen)
            bar.Value = 1;
        else
            bar.GoTo(1, 1).Ease(Ease.InOutSine);
        ExtraSeconds.IsBarSeen = true;
    }

    void Explain()
    {
        var bubble = Ui.Bubble(face, all =>
            Ui.Label(all, $"Until this runs out, every level starts with {secondsPerLevel} extra seconds.", 44, maxWidth: 620));
        Tween.Call(10, bubble.Destroy, bubble).RealTime();
    }

    protected override void OnCreate()
    {
        face = Ui.Element(Owner, "Face", 500, 76).ShowWhile(() => TimeLeft > TimeSpan.Zero);
        bar = Ui.Bar(face, 440, 0, Tone.Orange, 62).At(20, 0);
        Ui.Icon(face, Icon.Clock, 92).At(-204, 4);
        Ui.Label(bar).At(16, 2).BindText(() => $"+{secondsPerLevel} s   {LeftText}");
        face.Add<Button>(button =>
        {
            button.Tapped = Explain;
            button.TapRunner = MainAnimation.RunTapAction;
        });
        Show();
    }
}
