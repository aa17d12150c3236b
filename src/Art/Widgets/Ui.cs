using System.Numerics;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// Makes the widgets of the game. In a page, a card, a row or a column they are arranged automatically. Elsewhere, <c>At</c> sets their
/// position.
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
    /// <summary>Makes a canvas, to which elements of the interface can be added.</summary>
    public static SceneObject Canvas(string name, Layer layer = Layer.Display) =>
        new SceneObject(name).Add<Canvas>(c => c.DrawOrder = (int)layer).Owner;

    /// <summary>
    /// An element that is as high as the window, except for the strip that is kept free for banner ads. Other elements can be anchored to
    /// its upper or lower edge, and stay there in windows of any height.
    /// </summary>
    /// <param name="isWide">Whether the element is as wide as the window, too.</param>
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
    /// Sets the position of an element, measured from an anchor in its parent: (0, 0) is the lower left corner, (1, 1) the upper right.
    /// Rows, columns and other layouts then no longer arrange the element.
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
        box.IgnoresLayout = true;
        box.At(new(anchorX, anchorY), new(x, y), size);
        return it;
    }

    public static SceneObject Row(SceneObject parent, float spacing = 32) => Arranged(parent, "Row", Arrangement.Row, spacing);

    public static SceneObject Column(SceneObject parent, float spacing = 32) => Arranged(parent, "Column", Arrangement.Column, spacing);

    static SceneObject Arranged(SceneObject parent, string name, Arrangement how, float spacing)
    {
        var it = Element(parent, name, 0, 0);
        it.Add<Layout>(l =>
        {
            l.Arrangement = how;
            l.Spacing = new(spacing);
            l.FitsContent = true;
        });
        return it;
    }

    public static Image Picture(SceneObject parent, Picture picture)
    {
        var it = Element(parent, picture.Name, picture.SolidArea.Width, picture.SolidArea.Height);
        return it.Add<Image>(i => i.Picture = picture);
    }

    /// <summary>A picture at its own size, with the picture's origin at the element's position.</summary>
    public static SceneObject UnscaledPicture(SceneObject parent, Picture picture)
    {
        var it = Element(parent, picture.Name, 0, 0).At(0, 0);
        it.Add<UnscaledPicture>(figure => figure.Picture = picture);
        return it;
    }

    public static Image Icon(SceneObject parent, Icon icon, float size = 96)
    {
        var image = Picture(parent, Icons.Of(icon, size));
        image.Owner.Name = icon.ToString();
        return image;
    }

    /// <summary>A text whose box is as large as its letters. Without a style the text is brown, for a cream ground.</summary>
    public static Label Label(SceneObject parent, string text, float size = 46, TextStyle? style = null, float maxWidth = 780)
    {
        var it = Element(parent, "Label", 0, 0);
        var textStyle = (style ?? TextStyles.Plain(size)) with { MinSize = null };
        return it.Add<Label>(l => (l.Text, l.Style, l.MaxWidth) = (text, textStyle, maxWidth));
    }

    /// <summary>
    /// Gives a text a fixed box. The text has one line, or several with <paramref name="wrap"/>, and shrinks if it wouldn't fit.
    /// </summary>
    /// <param name="least">The smallest size of the letters, as a part of their usual size.</param>
    public static Label In(this Label label, float width, float height, bool wrap = false, float least = 0.5f)
    {
        label.MaxWidth = null;
        label.Style = label.Style with { MinSize = label.Style.Size * least, Wrap = wrap };
        label.Owner.Box!.Size = new(width, height);
        return label;
    }

    /// <summary>A sunken card in a page, which groups a few elements.</summary>
    public static SceneObject Card(SceneObject parent, float width = 780, Tone? tone = null, float spacing = 24)
    {
        var it = Column(parent, spacing);
        it.Name = "Card";
        it.Get<Layout>()!.Padding = new(40, 36);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Card(w, h, tone));
        // Gives the card its width. The negative height makes up for the spacing between this element and the next.
        Element(it, "Width", width - 80, -spacing);
        return it;
    }

    /// <summary>A small badge at the upper right corner of an element, for a number or an exclamation mark.</summary>
    public static Label Badge(SceneObject parent, string text, Tone? tone = null)
    {
        var color = tone ?? Tone.Red;
        var it = Element(parent, "Badge", 60, 60).At(-12, -8, 1, 1);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Badge(w, h, color));
        return Label(it, text, style: TextStyles.On(color, 36)).In(50, 50).At(0, 1);
    }

    /// <summary>A raised plate for elements that belong together, for example those of an offer.</summary>
    public static SceneObject Tile(SceneObject parent, float width, float height, Tone? tone = null)
    {
        var it = Element(parent, "Tile", width, height);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Tile(w, h, tone ?? Tone.Cream));
        return it;
    }

    /// <summary>A plate with a short message, such as what to do next.</summary>
    public static SceneObject Note(SceneObject parent, string text, float width = 860)
    {
        var it = Element(parent, "Note", width, 130);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Tile(w, h, Tone.Cream));
        Label(it, text, 56).In(width - 60, 90).At(0, 6);
        return it;
    }

    /// <summary>A hint in a speech bubble, whose tail points at the thing that the hint is about.</summary>
    /// <param name="shift">How far the tail is from the middle of the bubble's upper or lower edge.</param>
    public static Label Speech(SceneObject parent, string text, Tail tail = Tail.Down, float width = 560, float height = 200,
        float shift = 0)
    {
        var it = Element(parent, "Speech", width, height);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Speech(w, h, tail, shift));
        var (x, y) = tail switch { Tail.Down => (0, 15), Tail.Up => (0, -15), Tail.Left => (15, 0), _ => (-15, 0) };
        return Label(it, text, 42).In(width - 90, height - 70, wrap: true).At(x, y);
    }

    /// <summary>
    /// Opens a bubble above an element, with more information about that element. The bubble disappears at the next touch or after some
    /// seconds. A bubble with buttons stays until the player touches something outside it.
    /// </summary>
    /// <param name="fill">Adds the elements in the bubble, which are arranged side by side.</param>
    public static SceneObject Bubble(SceneObject about, Action<SceneObject> fill)
    {
        const float edge = 24, tail = 30;
        var canvas = about.GetAbove<Page>()?.Owner ?? about.GetAbove<Canvas>()!.Owner;
        var it = Element(canvas, "Bubble", 0, 0).At(0, 0).AutoDismiss();
        var content = Row(it, 16).At(0, tail / 2);
        fill(content);
        var size = content.Box!.Size + new Vector2(2 * edge, 2 * edge + tail);
        it.Box!.Size = size;
        // Otherwise a tap between the bubble's buttons would reach elements behind the bubble.
        if (content.GetBelow<Button>() != null)
            it.Add<TouchBlocker>();

        var place = about.Position;
        var room = World.Current.View.Size.X - 20;
        var scale = Math.Min(about.WorldScale.X, room / size.X);
        var reach = Math.Max(0, (room - size.X * scale) / 2); // Rounding could make the difference negative.
        var x = Math.Clamp(place.X, -reach, reach);
        it.LocalScale = new(scale);
        it.Position = new(x, place.Y + (about.Box!.Size.Y * about.WorldScale.Y + size.Y * scale) / 2, 0);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Speech(w, h, Tail.Down, (place.X - x) / scale));
        it.PunchScale(0.12f, 0.35, 1).RealTime();
        return it;
    }

    /// <summary>An icon on a plate that looks like a button, for example for a booster that is sold or given.</summary>
    public static SceneObject Token(SceneObject parent, Icon icon, Tone tone, float size)
    {
        var it = Element(parent, icon.ToString(), size, size);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Button(w, h, tone));
        Icon(it, icon, size * 0.59f).At(0, 7);
        return it;
    }

    /// <summary>
    /// Keeps the text of a label up to date: <c>Ui.Label(card, " ").BindText(() => Timer.FormatText(end))</c> is a countdown.
    /// </summary>
    public static Label BindText(this Label label, Func<string> text)
    {
        label.Style = label.Style with { HasTabularDigits = true };
        label.Owner.Add<LiveText>(live => live.Text = text);
        return label;
    }

    /// <summary>
    /// Removes an element at the next touch or after some seconds. An element with buttons stays until the player touches something outside
    /// it.
    /// </summary>
    public static SceneObject AutoDismiss(this SceneObject it)
    {
        it.Add<AutoDismiss>();
        return it;
    }

    /// <summary>Makes an element grow from nothing to its full size.</summary>
    /// <param name="after">Seconds until the element begins to grow.</param>
    public static Tween PopUp(this SceneObject it, double after = 0, double seconds = 0.4)
    {
        it.LocalScale = default;
        return it.ScaleTo(1, seconds).Ease(Ease.OutBack).Delay(after).RealTime();
    }

    /// <summary>Rays of light that turn slowly, for example behind a prize.</summary>
    public static Image Rays(SceneObject parent, float radius = 560, SKColor? color = null)
    {
        var rays = Picture(parent, WidgetPictures.Rays(radius, (color ?? SKColors.White).Fade(0.5f))).At(0, 0);
        rays.Owner.TurnTo(new(0, 0, -360), 40).Ease(Ease.Linear).Loop().RealTime();
        return rays;
    }
}
