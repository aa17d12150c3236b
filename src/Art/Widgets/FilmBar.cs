using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>The controls of a film: a tap pauses or resumes it, and a bar along its lower edge moves to any moment.</summary>
public sealed class FilmBar : Component
{
    const float Edge = 40, Height = 12;

    Film film = null!;
    Slider slider = null!;
    SceneObject playIcon = null!;

    public static void Build(SceneObject card, Film film)
    {
        var it = Ui.Element(card, "Film", 0, 0);
        it.Box!.Fill();
        it.Add<FilmBar>(bar => bar.film = film);
    }

    protected override void OnCreate()
    {
        Owner.Add<Button>(button => button.Tapped = Toggle);
        playIcon = Ui.Token(Owner, Icon.Play, Tone.Blue, 140).At(0, 0);
        playIcon.IsActive = false;

        var width = Owner.Box!.Size.X - 2 * Edge;
        // The slider is higher than the line drawn on it, as such a thin line would be hard to hit.
        var groove = Ui.Element(Owner, "Wind", width, 56).At(0, 26, 0.5f, 0);
        Line(groove, "Whole", Tone.Cream.Deep.Fade(0.5f));
        var seen = Line(groove, "Seen", Tone.Orange.Main);
        slider = groove.Add<Slider>(it =>
        {
            it.Bar = seen.Box;
            it.Changed = part =>
            {
                film.Time = part * film.Clip!.Length;
                film.Pause();
            };
        });
    }

    protected override void OnFrame()
    {
        slider.Value = (float)(film.Time / film.Clip!.Length);
        playIcon.IsActive = !film.IsPlaying;
    }

    void Toggle()
    {
        if (film.IsPlaying)
            film.Pause();
        else
            film.Play();
    }

    static SceneObject Line(SceneObject parent, string name, SKColor color)
    {
        var place = Ui.Element(parent, name, 0, 0);
        place.Box!.AnchorMin = new(0, 0.5f);
        place.Box.AnchorMax = new(1, 0.5f);
        place.Box.ExtraSize = new(0, Height);
        place.Add<Image>(line => (line.Tint, line.Radius) = (color, Height / 2));
        return place;
    }
}
