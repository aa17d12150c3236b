using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Play;

/// <summary>
/// Darkens the level while the player has to choose a seat for a booster. The possible seats stay bright, and a note says what to tap.
/// </summary>
public sealed class BoosterAim : Drawable
{
    /// <summary>The draw layer of the possible seats. It's in front of the layer that darkens the level.</summary>
    public const int LitLayer = 4;

    const float DarkAlpha = 0.45f;

    SceneObject? note;
    int shown = -1;

    public override void Draw(Painter painter)
    {
        if (Alpha > 0 && World.Find<Camera>() is { } camera)
            painter.Fill(camera.VisibleArea);
    }

    protected override void OnCreate()
    {
        DrawLayer = LitLayer - 1;
        Tint = Tone.Navy.Deep;
        Alpha = 0;
    }

    protected override void OnFrame()
    {
        var armed = Manager.instance?.ArmedBooster ?? -1;
        if (armed == shown)
            return;
        shown = armed;
        World.Tweens.Kill(this);
        this.FadeTo(armed < 0 ? 0 : DarkAlpha, 0.2);
        if (note is { } old)
            old.ScaleTo(0, 0.15).RealTime().OnEnd(old.Destroy);
        note = MakeNote(armed);
        note?.At(0, BoosterButtonControl.TipY, 0.5f, 0).PopUp(seconds: 0.3);
    }

    /// <summary>Creates the note that says what to tap. Returns null if no booster is armed.</summary>
    static SceneObject? MakeNote(int armed)
    {
        if (armed < 0 || BoosterButtonControl.instance is not { } bar)
            return null;
        var text = armed switch
        {
            Booster.Brush => "Tap a grey seat",
            Booster.Split => "Tap a double seat",
            _ => "Tap a seat to jump to",
        };
        return Ui.Note(bar.Owner, text, 700).ShowWhile(() => BoosterButtonControl.instance is not { ShowsTip: true });
    }
}
