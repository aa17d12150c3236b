using System.Numerics;
using CoachHop.Engine;

namespace CoachHop.Art;

// Buttons, counters, bars, switches, sliders, tabs, text fields and lists.
public static partial class Ui
{
    /// <summary>
    /// Whether the player has just pressed the screen, Enter, Space or Escape, which speeds up or skips scenes that play by themselves.
    /// </summary>
    public static bool IsSkipPressed
    {
        get
        {
            var input = World.Current.Input;
            return input.PointerWentDown || input.KeyWentDown(Key.Enter) || input.KeyWentDown(Key.Space) || input.KeyWentDown(Key.Escape);
        }
    }

    /// <summary>
    /// Presses a button because the player has hit its key, but only if a tap would work too: nothing may cover the button. Buttons that
    /// need a deliberate tap ignore keys.
    /// </summary>
    public static void TapFromKey(this Button button)
    {
        if (button.NeedsDeliberateTap || !button.CanBeUsed)
            return;
        var touch = World.Current.Touch;
        if (!touch.IsEnabled && !button.TakesEarlyTaps)
            return;
        var hits = touch.HitsAt(button.Owner.Position.AsVector2());
        if (hits is [var top, ..] && top == button)
            button.Tap();
    }

    /// <summary>Sets the keys that press a button. They work only while no page is open and no text is being typed.</summary>
    public static Button WithKeys(this Button button, params Key[] keys)
    {
        button.Owner.Add<KeyTap>(tap => tap.Keys = keys);
        return button;
    }

    public static Button Button(SceneObject parent, string text, Tone tone, Action action, float width = 440, float height = 136,
        Icon? icon = null)
    {
        var (button, look) = PlainButton(parent, text, tone, action, width, height);
        var face = look.Face.Owner;
        var size = height * 0.46f;
        if (icon is { } shownIcon)
        {
            var textWidth = Math.Min(TextLayout.Measure(text, TextStyles.On(tone, size)).Width, width - height * 1.2f);
            look.Icon = Icon(face, shownIcon, height * 0.56f).At(-textWidth / 2 - 8, 0);
            look.Text = Label(face, text, style: TextStyles.On(tone, size)).In(textWidth + 4, height).At(height * 0.32f, 2);
        }
        else
        {
            look.Text = Label(face, text, style: TextStyles.On(tone, size)).In(width - 72, height).At(0, 2);
        }
        return button;
    }

    /// <summary>A square button with an icon.</summary>
    public static Button Button(SceneObject parent, Icon icon, Tone tone, Action action, float size = 136)
    {
        var (button, look) = PlainButton(parent, icon.ToString(), tone, action, size, size);
        look.Icon = Icon(look.Face.Owner, icon, size * 0.56f).At(0, 0);
        return button;
    }

    static (Button, ButtonLook) PlainButton(SceneObject parent, string name, Tone tone, Action action, float width, float height)
    {
        var it = Element(parent, name, width, height);
        var face = Element(it, "Face", width, height);
        var look = it.Add<ButtonLook>(l => (l.Tone, l.Face) = (tone, face.Box!));
        return (it.Add<Button>(b => b.Tapped = action), look);
    }

    /// <summary>
    /// An amount with its icon. With <paramref name="more"/>, the counter also shows a plus, and a tap on the counter runs that action.
    /// </summary>
    public static Counter Counter(SceneObject parent, Icon icon, long value, Action? more = null, float width = 300)
    {
        var it = Element(parent, icon.ToString(), width, 84);
        var pill = Element(it, "Pill", width - 30, 68).At(15, 0);
        pill.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Pill(w, h));
        var sign = Icon(it, icon, 92).At(44, 2, 0);
        var room = width - 96 - (more == null ? 24 : 72);
        var label = Label(it, "", style: TextStyles.On(Tone.Navy, 46) with { HasTabularDigits = true }).In(room, 68)
            .At(96 + room / 2, 2, 0);
        if (more != null)
        {
            Element(it, "More", 58, 58).At(-34, 2, 1).Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Badge(w, h, Tone.Green));
            Icon(it, Art.Icon.Plus, 40).At(-34, 3, 1);
            it.Add<Button>(b => b.Tapped = more);
        }
        return it.Add<Counter>(c => (c.Label, c.Icon, c.Value) = (label, sign.Owner, value));
    }

    public static Bar Bar(SceneObject parent, float width, float value, Tone? tone = null, float height = 48) =>
        Element(parent, "Bar", width, height).Add<Bar>(b => (b.Value, b.Tone) = (value, tone ?? Tone.Green));

    /// <summary>Adds a text in the middle of a bar, such as "3/5".</summary>
    public static Label Label(Bar bar, string text = " ")
    {
        var size = bar.Owner.Box!.Size;
        return Label(bar.Owner, text, style: TextStyles.On(Tone.Navy, size.Y * 0.72f)).In(size.X - 40, size.Y - 6).At(0, 2);
    }

    /// <summary>A row of the settings: an icon, a name and a switch.</summary>
    public static Switch Switch(SceneObject parent, string text, Icon icon, bool value, Action<bool> changed, float width = 700)
    {
        var it = Element(parent, text, width, 92);
        AddRoundIcon(it, icon);
        Label(it, text, style: TextStyles.Plain(46) with { HorizontalAlign = TextAlign.Start })
            .In(width - 320, 80).At(120 + (width - 320) / 2, 0, 0);
        var place = Element(it, "Switch", 150, 80).At(-75, 0, 1);
        place.Add<SwitchLook>();
        return place.Add<Switch>(s => (s.Value, s.Changed) = (value, changed));
    }

    public static Slider Slider(SceneObject parent, Icon icon, float value, Action<float> changed, float width = 700)
    {
        var it = Element(parent, icon.ToString(), width, 92);
        AddRoundIcon(it, icon);
        var groove = Element(it, "Slider", width - 190, 44).At(50, 0);
        groove.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Bar(w, h, Tone.Cream));
        var bar = Element(groove, "Bar", 0, 0);
        bar.Box!.Fill();
        bar.Add<Image>(i => i.Picture = WidgetPictures.BarFill(width - 190, 44, Tone.Orange));
        var knob = Picture(groove, WidgetPictures.SliderKnob());
        return groove.Add<Slider>(s =>
        {
            s.Bar = bar.Box;
            s.Knob = knob.Owner.Box;
            s.Value = value;
            s.Changed = changed;
        });
    }

    static void AddRoundIcon(SceneObject parent, Icon icon)
    {
        Element(parent, "Ring", 84, 84).At(44, 0, 0).Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Badge(w, h, Tone.Orange));
        Icon(parent, icon, 56).At(44, 2, 0);
    }

    public static Tabs Tabs(SceneObject parent, Action<int> changed, float width, params string[] names)
    {
        const float height = 104;
        var it = Element(parent, "Tabs", width, height);
        it.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Card(w, h));
        return Tabs(it, changed, Tone.Blue, TextStyles.Plain(44), [.. names.Select(name => (name, (Icon?)null))]);
    }

    /// <summary>Tabs in a dark groove, which suits a coloured ground.</summary>
    public static Tabs DeepTabs(SceneObject parent, Action<int> changed, float width, float height, Tone tone,
        params (string Name, Icon? Icon)[] names)
    {
        var it = Element(parent, "Tabs", width, height);
        it.Add<Plate>(p => p.Make = WidgetPictures.Groove);
        return Tabs(it, changed, tone, TextStyles.Plain(height * 0.48f, TextStyles.PaleOnNavy), names);
    }

    static Tabs Tabs(SceneObject it, Action<int> changed, Tone tone, TextStyle style, (string Name, Icon? Icon)[] names)
    {
        const float edge = 10;
        var (width, height) = (it.Box!.Size.X, it.Box.Size.Y);
        var each = (width - 2 * edge) / names.Length;
        var marker = Element(it, "Marker", each, height - 2 * edge).At(0, 0);
        marker.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Badge(w, h, tone));
        var tabs = it.Add<Tabs>(t =>
        {
            t.Marker = marker.Box!;
            t.Tone = tone;
            t.UnchosenStyle = style;
        });
        foreach (var (index, (name, icon)) in names.Index())
            tabs.Add(name, icon, (index + 0.5f) * each - width / 2 + edge, each, height);
        tabs.Chosen = 0;
        tabs.Changed = changed;
        return tabs;
    }

    /// <summary>A text field with a single line.</summary>
    public static TextInput Input(SceneObject parent, string hint, string text, Action<string> finished, int maxLength = 20,
        float width = 700)
    {
        var it = Element(parent, "Input", width, 104);
        it.Add<Plate>(p => p.Make = WidgetPictures.Input);
        var inner = Element(it, "Text", width - 56, 84).At(0, 0);
        inner.Add<Mask>();
        var label = Label(inner, "", 46).In(width - 56, 84);
        var hintLabel = Label(inner, hint, style: TextStyles.Plain(46, TextStyles.Pale) with { HorizontalAlign = TextAlign.Start })
            .In(width - 68, 84).At(0, 0);
        return it.Add<TextInput>(i =>
        {
            i.Label = label;
            i.Hint = hintLabel;
            i.MaxLength = maxLength;
            i.Finished = finished;
            i.Text = text;
        });
    }

    /// <summary>A list that scrolls. It can be of any length, because only the visible rows are made.</summary>
    /// <param name="make">Fills an empty row, given its index.</param>
    public static RowList List(SceneObject parent, float width, float height, float rowHeight, int count, Action<SceneObject, int> make)
    {
        var frame = Element(parent, "List", width, height);
        frame.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Card(w, h));
        var it = Element(frame, "Rows", 0, 0);
        it.Box!.Fill(12);
        AddScrolling(it, Element(it, "Content", width - 24, 0));
        return it.Add<RowList>(list =>
        {
            list.Row = new("Row", row => row.Add<Box>().Size = new(width - 24, rowHeight));
            list.Bind = (row, index) =>
            {
                row.DestroyChildren();
                make(row, index);
            };
            list.RowHeight = rowHeight;
            list.Spacing = 8;
            list.PaddingTop = 8;
            list.PaddingBottom = 8;
            list.Count = count;
        });
    }

    /// <summary>An area that scrolls. Returns its content: elements added to it are arranged one below the other.</summary>
    public static SceneObject Scroll(SceneObject parent, float width, float height, float spacing = 24)
    {
        var it = Element(parent, "Scroll", width, height);
        var content = Column(it, spacing);
        content.Name = "Content";
        AddScrolling(it, content);
        return content;
    }

    /// <summary>An area that scrolls, in a sunken card.</summary>
    public static SceneObject ScrollCard(SceneObject parent, float width, float height, float spacing = 24)
    {
        const float edge = 10;
        var card = Element(parent, "Card", width, height);
        card.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Card(w, h));
        var content = Scroll(card, width - 2 * edge, height - 2 * edge, spacing);
        content.Parent!.At(0, 0);
        return content;
    }

    static void AddScrolling(SceneObject it, SceneObject content)
    {
        it.Add<Mask>(mask => mask.Radius = 34);
        var view = it.Add<ScrollView>(v => v.Content = content.Box!);
        var thumb = Element(it, "Thumb", 0, 0);
        thumb.Box!.Fill();
        thumb.Add<ScrollThumb>(t => t.View = view);
    }
}
