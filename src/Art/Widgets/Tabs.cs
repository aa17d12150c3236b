using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>
/// Lets the player choose one of several tabs. The chosen tab has a marker behind its name. When the player taps another tab, the marker
/// slides there.
/// </summary>
public sealed class Tabs : Component
{
    /// <summary>
    /// If a name is too long for its tab, all names shrink together, but not below this part of their usual size. A name that is still too
    /// long then shrinks further on its own.
    /// </summary>
    const float MinScale = 0.86f;

    readonly List<Label> names = [];

    /// <summary>The plate behind the chosen name.</summary>
    public Box Marker { get; set; } = null!;

    public Tone Tone { get; set; } = Tone.Blue;
    public TextStyle UnchosenStyle { get; set; } = Art.TextStyles.Plain(44);

    /// <summary>Called when the player has chosen another tab, with its index.</summary>
    public Action<int>? Changed { get; set; }

    /// <summary>Whether the tabs ignore taps at the moment.</summary>
    public Func<bool>? IsLocked { get; set; }

    /// <summary>The index of the chosen tab. Setting it moves the marker immediately, and <see cref="Changed"/> isn't called.</summary>
    public int Chosen
    {
        get;
        set
        {
            field = value;
            UpdateStyles();
            Marker.Offset = names[value].Owner.Parent!.Box!.Offset;
        }
    }

    public void Add(string name, Icon? icon, float x, float width, float height)
    {
        var index = names.Count;
        var it = Ui.Element(Owner, name, width, height).At(x, 0);
        it.Add<Button>().Tapped = () => Choose(index);
        var sign = icon == null ? 0 : height * 0.7f;
        var label = Ui.Label(it, name, style: UnchosenStyle).In(width - 56 - sign, height).At(sign / 2, 2);
        if (icon is { } drawn)
        {
            var textWidth = TextLayout.Measure(name, UnchosenStyle).Width;
            Ui.Icon(it, drawn, sign).At(-textWidth / 2 - 14, 2);
        }
        names.Add(label);
    }

    public void Rename(int index, string name)
    {
        names[index].Text = name;
        UpdateStyles();
    }

    void Choose(int index)
    {
        if (index == Chosen || IsLocked?.Invoke() == true)
            return;
        var from = Marker.Offset;
        Chosen = index;
        var to = Marker.Offset;
        Marker.Offset = from;
        World.Tweens.Kill(Marker);
        Marker.MoveTo(to, 0.25).Ease(Ease.OutBack).RealTime();
        Changed?.Invoke(index);
    }

    void UpdateStyles()
    {
        var size = Math.Max(names.Min(Fit), UnchosenStyle.Size * MinScale);
        foreach (var (index, name) in names.Index())
        {
            var style = index == Chosen ? Art.TextStyles.On(Tone, size) : UnchosenStyle with { Size = size };
            name.Style = style with { Wrap = false };
        }
    }

    float Fit(Label name)
    {
        var (width, height) = (name.Owner.Box!.Size.X, name.Owner.Box.Size.Y);
        using var layout = new TextLayout(name.Text, UnchosenStyle with { Wrap = false }, width, height);
        return layout.FontSize;
    }
}
