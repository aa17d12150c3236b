using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>Blocks taps on the game while the player waits for an ad, and shows a message if the wait is long.</summary>
sealed class AdWait : IDisposable
{
    /// <summary>Seconds until the message appears that asks the player to wait. If the ad comes sooner, there is no message.</summary>
    const double MessageDelay = 0.7;

    readonly SceneObject canvas = Ui.Canvas("Waiting for a film", Layer.Waiting);
    SceneObject? message;

    public AdWait()
    {
        canvas.Persist();
        var blocker = Ui.Element(canvas, "Cover", 0, 0);
        blocker.Box!.Fill(-3000);
        blocker.Add<TouchBlocker>(it => it.Tapped = () => Show());
        Show(MessageDelay);
    }

    /// <summary>
    /// Hides the message when the ad can be seen. Taps stay blocked until the end of the ad is reported, which can be late. If the player
    /// taps the game before that, the message comes back.
    /// </summary>
    public void HideMessage() => message?.Destroy();

    public void Dispose() => canvas.Destroy();

    /// <summary>Shows a message that disappears at the next touch, or automatically after some seconds.</summary>
    public static void ShowMessage(string text) => AddMessage(Ui.Canvas("Notice", Layer.Flights), text).AutoDismiss().PopUp();

    void Show(double after = 0)
    {
        if (message.AliveOrNull() != null)
            return;
        message = AddMessage(canvas, "One moment...");
        message.PopUp(after);
    }

    static SceneObject AddMessage(SceneObject canvas, string text)
    {
        var it = Ui.Element(canvas, "Sign", 660, 130).At(0, 0);
        it.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h));
        Ui.Icon(it, Icon.Video, 76).At(90, 2, 0);
        Ui.Label(it, text, style: TextStyles.On(Tone.Navy, 54)).In(480, 90).At(45, 2);
        return it;
    }
}
