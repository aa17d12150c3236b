using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>Keeps the finger from everything while an ad is on its way, and says so if that takes a while.</summary>
sealed class AdWait : IDisposable
{
    /// <summary>Most come at once, and nobody has to read anything.</summary>
    const double Silent = 0.7;

    readonly SceneObject canvas = Ui.Canvas("Waiting for a film", Layer.Waiting);
    SceneObject? sign;

    public AdWait()
    {
        canvas.Persist();
        var cover = Ui.Element(canvas, "Cover", 0, 0);
        cover.Box!.Fill(-3000);
        cover.Add<Cover>(it => it.Tapped = () => Show());
        Show(Silent);
    }

    /// <summary>The ad can be seen. Its end may be told late: whoever finds the game again by then still has to wait.</summary>
    public void GiveWay() => sign?.Destroy();

    public void Dispose() => canvas.Destroy();

    /// <summary>Says something in passing.</summary>
    public static void Tell(string text) => Sign(Ui.Canvas("Notice", Layer.Flights), text).Passing().PopUp();

    void Show(double after = 0)
    {
        if (sign.Alive() == null)
            (sign = Sign(canvas, "One moment...")).PopUp(after);
    }

    static SceneObject Sign(SceneObject canvas, string text)
    {
        var it = Ui.Element(canvas, "Sign", 660, 130).At(0, 0);
        it.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h));
        Ui.Icon(it, Icon.Video, 76).At(90, 2, 0);
        Ui.Label(it, text, style: Letters.On(Tone.Navy, 54)).In(480, 90).At(45, 2);
        return it;
    }
}
