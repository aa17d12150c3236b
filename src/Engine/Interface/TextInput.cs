using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// A field for one line of text. What the player sees as one character, such as a letter with its accents or a composed emoji, also counts
/// as one for the caret, for deleting and for the maximum length.
/// </summary>
public sealed partial class TextInput : Touchable
{
    /// <summary>The free space between the caret and the edge at which a long text is cut off.</summary>
    const float Margin = 6;

    int caret, anchor;
    Image caretImage = null!, selectionImage = null!;
    float scrolled;

    /// <summary>
    /// The label that shows the text. Its object needs a parent with a <see cref="Mask"/>, which cuts off text that doesn't fit.
    /// </summary>
    public Label Label { get; set; } = null!;

    /// <summary>The label that is shown while there is no text.</summary>
    public Label? Hint { get; set; }

    /// <summary>The greatest number of characters. 0 means that there is no limit.</summary>
    public int MaxLength { get; set; }

    public SKColor CaretColor { get; set; } = new(0xFF2196FF);

    public string Text
    {
        get;
        set
        {
            field = MaxLength > 0 ? Truncate(value, MaxLength) : value;
            caret = anchor = field.Length;
            Show();
        }
    } = "";

    /// <summary>Called with the new text after every change that the player makes.</summary>
    public Action<string>? Changed { get; set; }

    /// <summary>
    /// Called with the text when the player leaves the field, for example with Enter, with Escape or by tapping elsewhere.
    /// </summary>
    public Action<string>? Finished { get; set; }

    /// <summary>Called after <see cref="Finished"/> if the player has pressed Enter, to submit the text.</summary>
    public Action? Submitted { get; set; }

    public bool IsFocused => World.Touch.Focused == this;

    public string Selection => Text[First..Last];

    bool HasSelection => caret != anchor;
    int First => Math.Min(caret, anchor);
    int Last => Math.Max(caret, anchor);

    public void Focus() => World.Touch.Focused = this;

    public void SelectAll() => Select(0, Text.Length);

    /// <summary>
    /// Replaces the selection with a text, as if the player had typed it. If the text has several lines, they are joined with spaces.
    /// </summary>
    public void Insert(string text)
    {
        var lines = string.Concat(text.Select(letter => char.IsControl(letter) ? '\n' : letter));
        text = string.Join(' ', lines.Split('\n', StringSplitOptions.RemoveEmptyEntries));
        var others = Text[..First] + Text[Last..];
        if (MaxLength > 0)
            text = Truncate(text, Math.Max(0, MaxLength - Length(others)));
        Replace(First, Last, text);
    }

    protected override void OnCreate()
    {
        var parent = Label.Owner.Parent ?? Owner;
        selectionImage = new SceneObject("Selection", parent).Add<Image>(i => (i.Tint, i.Alpha) = (CaretColor, 0));
        caretImage = new SceneObject("Caret", parent).Add<Image>(i =>
        {
            i.Tint = CaretColor;
            i.Alpha = 0;
            i.Radius = 2;
        });
        selectionImage.Owner.Add<Box>();
        caretImage.Owner.Add<Box>();
        selectionImage.Owner.SiblingIndex = 0;
        Label.Style = Label.Style with { IsRichText = false, Wrap = false, HorizontalAlign = TextAlign.Start };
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
        var index = IndexAt(at);
        Select(index, index);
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
        var end = from + with.Length;
        Select(end, end);
        Run(Changed, Text);
    }

    /// <summary>The index in the text at which the caret would be nearest to a point of the canvas.</summary>
    int IndexAt(Vector2 at)
    {
        var x = Label.Owner.ToLocal(new(at, 0)).X - Label.Owner.Box!.Corner.X;
        return Places().MinBy(place => Math.Abs(PositionOf(place) - x));
    }

    /// <summary>All indices in the text at which the caret can be.</summary>
    IEnumerable<int> Places() => [.. StringInfo.ParseCombiningCharacters(Text), Text.Length];

    float PositionOf(int index) => Line.CaretAt(index);

    /// <summary>The layout of the whole text, including the part that doesn't fit into the field.</summary>
    TextLayout Line
    {
        get
        {
            if (field?.Text != Text || field.Style != Label.Style)
                field = new(Text, Label.Style);
            return field;
        }
    }

    /// <summary>Shows the current text, caret and selection, and scrolls the text until the caret is visible.</summary>
    void Show()
    {
        if (caretImage == null)
            return;
        Label.Text = Text;
        if (Hint != null)
            Hint.IsEnabled = Text.Length == 0;
        var room = (Label.Owner.Parent ?? Owner).Box!.Size.X;
        var height = Label.Style.Size * 1.15f;
        var at = PositionOf(caret);
        var end = Line.Size.Width;
        var selected = Places().Where(place => place >= First && place <= Last).Select(PositionOf).DefaultIfEmpty().ToList();
        scrolled = Math.Clamp(scrolled, at - room + 2 * Margin, at);
        scrolled = Math.Clamp(scrolled, 0, Math.Max(0, end - room + 2 * Margin));
        Put(Label.Owner.Box!, 0, Math.Max(room, end + Margin), Label.Owner.Box!.Size.Y);
        Put(caretImage.Owner.Box!, at - 2, 4, height);
        Put(selectionImage.Owner.Box!, selected.Min(), selected.Max() - selected.Min(), height);
        selectionImage.Alpha = HasSelection && IsFocused ? 0.3f : 0;
        blinkFrom = World.Clock.RealTime;
        Blink();
    }

    void Put(Box box, float x, float width, float height)
    {
        box.Pivot = new(0, 0.5f);
        box.At(new(0, 0.5f), new(Margin + x - scrolled, 0), new(width, height));
    }

    static int Length(string text) => new StringInfo(text).LengthInTextElements;

    static string Truncate(string text, int most) => Length(text) <= most ? text : new StringInfo(text).SubstringByTextElements(0, most);
}
