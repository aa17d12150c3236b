using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// One line that the player types. What belongs together on the screen, such as a letter with its accents or a composed emoji, is one
/// character here: for the caret, for deleting and for the greatest length.
/// </summary>
public sealed partial class TextInput : Touchable
{
    /// <summary>Room between the caret and the edge where a long text is cut.</summary>
    const float Margin = 6;

    int caret, anchor;
    Image caretImage = null!, selectionImage = null!;
    float scrolled;

    /// <summary>Shows the text. Its object needs a parent with a box that cuts what is too long.</summary>
    public Label Label { get; set; } = null!;

    /// <summary>Seen while there is no text.</summary>
    public Label? Hint { get; set; }

    /// <summary>The greatest number of characters; 0 allows any.</summary>
    public int MaxLength { get; set; }

    public SKColor CaretColor { get; set; } = new(0xFF2196FF);

    public string Text
    {
        get;
        set
        {
            field = MaxLength > 0 ? Cut(value, MaxLength) : value;
            caret = anchor = field.Length;
            Show();
        }
    } = "";

    /// <summary>Told of every change that the player makes.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>Told when the player has finished: with the enter key or by going elsewhere.</summary>
    public Action<string>? Finished { get; set; }

    /// <summary>Told after that when it was the enter key: the player wants what is typed to be taken.</summary>
    public Action? Entered { get; set; }

    public bool IsFocused => World.Touch.Focused == this;

    /// <summary>The selected part of the text.</summary>
    public string Selection => Text[First..Last];

    int First => Math.Min(caret, anchor);
    int Last => Math.Max(caret, anchor);

    public void Focus() => World.Touch.Focused = this;

    public void SelectAll() => Select(0, Text.Length);

    /// <summary>Puts text in the place of what is selected, as if it were typed. Spaces join its lines.</summary>
    public void Insert(string text)
    {
        var lines = string.Concat(text.Select(letter => char.IsControl(letter) ? '\n' : letter));
        text = string.Join(' ', lines.Split('\n', StringSplitOptions.RemoveEmptyEntries));
        var others = Text[..First] + Text[Last..];
        if (MaxLength > 0)
            text = Cut(text, Math.Max(0, MaxLength - Length(others)));
        Replace(First, Last, text);
    }

    protected override void OnCreate()
    {
        var parent = Label.Owner.Parent ?? Owner;
        selectionImage = new SceneObject("Selection", parent).Add<Image>(i => (i.Tint, i.Alpha) = (CaretColor, 0));
        caretImage = new SceneObject("Caret", parent).Add<Image>(i => (i.Tint, i.Alpha, i.Radius) = (CaretColor, 0, 2));
        selectionImage.Owner.Add<Box>();
        caretImage.Owner.Add<Box>();
        selectionImage.Owner.SiblingIndex = 0;
        Label.Style = Label.Style with { Rich = false, Wrap = false, Across = TextAlign.Start };
        Show();
    }

    protected override void OnFrame()
    {
        if (!IsFocused)
            return;
        ReadKeys();
        Blink();
    }

    protected internal override void OnPress(Vector2 at)
    {
        Focus();
        Select(IndexAt(at), IndexAt(at));
    }

    protected internal override void OnMove(Vector2 at) => Select(anchor, IndexAt(at));
    protected internal override bool WantsDrag(Vector2 moved) => IsFocused && Math.Abs(moved.X) > Math.Abs(moved.Y);

    protected internal override void OnFocusChanged(bool isFocused)
    {
        if (!isFocused)
            anchor = caret;
        Show();
        if (!isFocused)
            Run(Finished, Text);
    }

    void Select(int from, int to)
    {
        (anchor, caret) = (from, to);
        Show();
    }

    void Replace(int from, int to, string with)
    {
        var text = Text[..from] + with + Text[to..];
        if (text == Text)
            return;
        Text = text;
        Select(from + with.Length, from + with.Length);
        Run(Changed, Text);
    }

    /// <summary>The place between two characters that is nearest to a point of the canvas.</summary>
    int IndexAt(Vector2 at)
    {
        var x = Label.Owner.ToLocal(new(at, 0)).X - Label.Owner.Box!.Corner.X;
        return Places().MinBy(place => Math.Abs(PlaceOf(place) - x));
    }

    /// <summary>All places where the caret can stand.</summary>
    IEnumerable<int> Places() => [.. StringInfo.ParseCombiningCharacters(Text), Text.Length];

    float PlaceOf(int index) => Line.CaretAt(index);

    /// <summary>The whole text, also what can't be seen.</summary>
    TextLayout Line => field?.Text == Text && field.Style == Label.Style ? field : field = new(Text, Label.Style);

    /// <summary>Brings text, caret and selection to their places and scrolls until the caret can be seen.</summary>
    void Show()
    {
        if (caretImage == null)
            return;
        Label.Text = Text;
        if (Hint != null)
            Hint.On = Text.Length == 0;
        var (room, height) = ((Label.Owner.Parent ?? Owner).Box!.Size.X, Label.Style.Size * 1.15f);
        var (at, end) = (PlaceOf(caret), Line.Size.Width);
        var selected = Places().Where(place => place >= First && place <= Last).Select(PlaceOf).DefaultIfEmpty().ToList();
        scrolled = Math.Clamp(scrolled, at - room + 2 * Margin, at);
        scrolled = Math.Clamp(scrolled, 0, Math.Max(0, end - room + 2 * Margin));
        Put(Label.Owner.Box!, 0, Math.Max(room, end + Margin), Label.Owner.Box!.Size.Y);
        Put(caretImage.Owner.Box!, at - 2, 4, height);
        Put(selectionImage.Owner.Box!, selected.Min(), selected.Max() - selected.Min(), height);
        selectionImage.Alpha = First == Last || !IsFocused ? 0 : 0.3f;
        blinkFrom = World.Clock.RealTime;
        Blink();
    }

    void Put(Box box, float x, float width, float height)
    {
        box.Pivot = new(0, 0.5f);
        box.At(new(0, 0.5f), new(Margin + x - scrolled, 0), new(width, height));
    }

    static int Length(string text) => new StringInfo(text).LengthInTextElements;

    static string Cut(string text, int most) => Length(text) <= most ? text : new StringInfo(text).SubstringByTextElements(0, most);
}
