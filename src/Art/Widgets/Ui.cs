using System.Numerics;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// Makes the widgets of the game, ready to use. Inside a page, a card, a row or a column they find their place by themselves; elsewhere
/// <c>At</c> puts them anywhere.
/// </summary>
/// <example>
/// <code>
/// var page = Ui.Page("Settings");
/// Ui.Switch(page.Body, "Sound", Icon.Sound, isOn, value => ...);
/// Ui.Button(page.Body, "Continue", Tone.Green, page.Close);
/// page.Open();
/// </code>
/// </example>
public static partial class Ui
{
    /// <summary>A canvas for everything else to stand on.</summary>
    public static SceneObject Canvas(string name, Layer layer = Layer.Display) =>
        new SceneObject(name).Add<Canvas>(c => c.DrawOrder = (int)layer).Owner;

    /// <summary>An element as high as the window: what is anchored to its edges stays there in windows of every shape.</summary>
    /// <param name="isWide">It is as wide as the window, too.</param>
    public static SceneObject Edges(SceneObject canvas, string name, bool isWide = false)
    {
        var it = Element(canvas, name, View.Width, View.Height);
        it.Add<WindowEdges>(edges => edges.IsWide = isWide);
        return it;
    }

    /// <summary>An empty element.</summary>
    public static SceneObject Element(SceneObject parent, string name, float width, float height)
    {
        var it = new SceneObject(name, parent);
        it.Add<Box>().Size = new(width, height);
        return it;
    }

    /// <summary>
    /// Puts an element at a place seen from an anchor in its parent: (0, 0) is the lower left corner, (1, 1) the upper right.
    /// </summary>
    public static T At<T>(this T it, float x, float y, float anchorX = 0.5f, float anchorY = 0.5f) where T : Component
    {
        it.Owner.At(x, y, anchorX, anchorY);
        return it;
    }

    public static SceneObject At(this SceneObject it, float x, float y, float anchorX = 0.5f, float anchorY = 0.5f)
    {
        var box = it.Box!;
        var size = box.Size;
        box.IsFree = true;
        box.At(new(anchorX, anchorY), new(x, y), size);
        return it;
    }

    public static SceneObject Row(SceneObject parent, float spacing = 32) => Arranged(parent, "Row", Arrangement.Row, spacing);

    public static SceneObject Column(SceneObject parent, float spacing = 32) => Arranged(parent, "Column", Arrangement.Column, spacing);

    static SceneObject Arranged(SceneObject parent, string name, Arrangement how, float spacing)
    {
        var it = Element(parent, name, 0, 0);
        it.Add<Layout>(l => (l.Arrangement, l.Spacing, l.FitsContent) = (how, new(spacing), true));
        return it;
    }

    public static Image Picture(SceneObject parent, Picture picture)
    {
        var it = Element(parent, picture.Name, picture.Solid.Width, picture.Solid.Height);
        return it.Add<Image>(i => i.Picture = picture);
    }

    /// <summary>A drawing that stands with its own origin at its place.</summary>
    public static SceneObject Figure(SceneObject parent, Picture picture)
    {
        var it = Element(parent, picture.Name, 0, 0).At(0, 0);
        it.Add<Figure>(figure => figure.Picture = picture);
        return it;
    }

    public static Image Icon(SceneObject parent, Icon icon, float size = 96)
    {
        var image = Picture(parent, Icons.Of(icon, size));
        image.Owner.Name = icon.ToString();
        return image;
    }

    /// <summary>A text that is as large as its letters. Brown on cream unless it gets another style.</summary>
    public static Label Label(SceneObject parent, string text, float size = 46, TextStyle? style = null, float widest = 780)
    {
        var it = Element(parent, "Label", 0, 0);
        var letters = (style ?? Letters.Plain(size)) with { SmallestSize = null };
        return it.Add<Label>(l => (l.Text, l.Style, l.Widest) = (text, letters, widest));
    }

    /// <summary>Gives a text a fixed box instead: one line that shrinks where it would not fit, or several.</summary>
    /// <param name="least">The smallest letters, as a part of their size.</param>
    public static Label In(this Label label, float width, float height, bool wrap = false, float least = 0.5f)
    {
        label.Widest = null;
        label.Style = label.Style with { SmallestSize = label.Style.Size * least, Wrap = wrap };
        label.Owner.Box!.Size = new(width, height);
        return label;
    }

    /// <summary>A hollow in a panel that holds a few elements together.</summary>
    public static SceneObject Card(SceneObject parent, float width = 780, Tone? tone = null, float spacing = 24)
    {
        var it = Column(parent, spacing);
        it.Name = "Card";
        it.Get<Layout>()!.Padding = new(40, 36);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Card(w, h, tone));
        Element(it, "Width", width - 80, 0).Box!.Extra = new(width - 80, -spacing);
        return it;
    }

    /// <summary>A small sign at the upper right corner of an element: a number or an exclamation mark.</summary>
    public static Label Badge(SceneObject parent, string text, Tone? tone = null)
    {
        var color = tone ?? Tone.Red;
        var it = Element(parent, "Badge", 60, 60).At(-12, -8, 1, 1);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Badge(w, h, color));
        return Label(it, text, style: Letters.On(color, 36)).In(50, 50).At(0, 1);
    }

    /// <summary>A raised plate for an offer or an event, to put things on.</summary>
    public static SceneObject Tile(SceneObject parent, float width, float height, Tone? tone = null)
    {
        var it = Element(parent, "Tile", width, height);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Tile(w, h, tone ?? Tone.Cream));
        return it;
    }

    /// <summary>A line that says what to do now.</summary>
    public static SceneObject Note(SceneObject parent, string text, float width = 860)
    {
        var it = Element(parent, "Note", width, 130);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Tile(w, h, Tone.Cream));
        Label(it, text, 56).In(width - 60, 90).At(0, 6);
        return it;
    }

    /// <summary>A hint in a bubble whose tail points at what it speaks of.</summary>
    /// <param name="shift">How far the tail stands beside the middle of its edge.</param>
    public static Label Speech(SceneObject parent, string text, Tail tail = Tail.Down, float width = 560, float height = 200,
        float shift = 0)
    {
        var it = Element(parent, "Speech", width, height);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Speech(w, h, tail, shift));
        var (x, y) = tail switch { Tail.Down => (0, 15), Tail.Up => (0, -15), Tail.Left => (15, 0), _ => (-15, 0) };
        return Label(it, text, 42).In(width - 90, height - 70, wrap: true).At(x, y);
    }

    /// <summary>Tells more about an element in a bubble above it, which the next touch takes away.</summary>
    /// <param name="fill">Puts things into it, side by side.</param>
    public static SceneObject Bubble(SceneObject about, Action<SceneObject> fill)
    {
        const float edge = 24, tail = 30;
        var canvas = about.GetAbove<Page>()?.Owner ?? about.GetAbove<Canvas>()!.Owner;
        var it = Element(canvas, "Bubble", 0, 0).At(0, 0).Passing();
        var content = Row(it, 16).At(0, tail / 2);
        fill(content);
        var size = content.Box!.Size + new Vector2(2 * edge, 2 * edge + tail);
        it.Box!.Size = size;
        // Between its buttons, a tap would reach what it hides.
        if (content.GetBelow<Button>() != null)
            it.Add<Cover>();

        var (place, room) = (about.Position, World.Current.View.Size.X - 20);
        var scale = Math.Min(about.WorldScale.X, room / size.X);
        var reach = Math.Max(0, (room - size.X * scale) / 2); // Rounding may take it below 0.
        var x = Math.Clamp(place.X, -reach, reach);
        it.LocalScale = new(scale);
        it.Position = new(x, place.Y + (about.Box!.Size.Y * about.WorldScale.Y + size.Y * scale) / 2, 0);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Speech(w, h, Tail.Down, (place.X - x) / scale));
        it.PunchScale(0.12f, 0.35, 1).RealTime();
        return it;
    }

    /// <summary>A sign on a plate of its colour, as on the button that uses it: a booster that is given, sold or on its way.</summary>
    public static SceneObject Token(SceneObject parent, Icon icon, Tone tone, float size)
    {
        var it = Element(parent, icon.ToString(), size, size);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Button(w, h, tone));
        Icon(it, icon, size * 0.59f).At(0, 7);
        return it;
    }

    /// <summary>Keeps a label current: <c>Ui.Label(card, " ").Follow(() => Timer.FormatText(end))</c> is a countdown.</summary>
    public static Label Follow(this Label label, Func<string> text)
    {
        label.Style = label.Style with { EvenFigures = true };
        label.Owner.Add<LiveText>(live => live.Text = text);
        return label;
    }

    /// <summary>Lets an element go with the next touch.</summary>
    public static SceneObject Passing(this SceneObject it)
    {
        it.Add<Passing>();
        return it;
    }

    /// <summary>Lets an element spring up from nothing.</summary>
    /// <param name="after">Seconds until it comes into sight.</param>
    public static Tween PopUp(this SceneObject it, double after = 0, double seconds = 0.4)
    {
        it.LocalScale = default;
        return it.ScaleTo(1, seconds).Ease(Ease.OutBack).Delay(after).RealTime();
    }

    /// <summary>Light that turns slowly behind something to be proud of.</summary>
    public static Image Rays(SceneObject parent, float radius = 560, SKColor? color = null)
    {
        var rays = Picture(parent, WidgetPictures.Rays(radius, (color ?? SKColors.White).Fade(0.5f))).At(0, 0);
        rays.Owner.TurnTo(new(0, 0, -360), 40).Ease(Ease.Linear).Loop().RealTime();
        return rays;
    }
}
