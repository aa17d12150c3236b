using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Tools;

/// <summary>
/// A tool in a panel of an editor. The designer taps it to change the chosen cell or passenger. It usually looks like a plate with a
/// picture.
/// </summary>
/// <param name="Name">The name of the tool's object. Tests find the tool by this name.</param>
/// <param name="Face">The picture on the plate.</param>
/// <param name="Use">Called when the tool is tapped.</param>
public sealed record Tool(string Name, Picture Face, Action Use)
{
    /// <summary>The letter of the key that does the same as a tap, or null if there is no such key.</summary>
    public string? Key { get; init; }

    /// <summary>Whether the tool is highlighted, which shows that the chosen cell or passenger already has what the tool gives.</summary>
    public bool IsChosen { get; init; }

    public bool IsDisabled { get; init; }

    /// <summary>The number at the corner of the tool, or null.</summary>
    public int? Count { get; init; }

    /// <summary>
    /// If the tool looks like an ordinary button: its white icon and its colour. Null if the tool is a plate with a picture.
    /// </summary>
    public (Icon Icon, Tone Tone)? ButtonStyle { get; init; }

    public static Tool Button(string name, Icon icon, Tone tone, Action use) =>
        new(name, Icons.Of(icon), use) { ButtonStyle = (icon, tone) };
}

/// <summary>
/// A panel of an editor, which is filled from top to bottom. In a small window, a row usually has eight tools; in a wide one, where the
/// panel is at the side, it has four.
/// </summary>
public sealed class ToolPanel(SceneObject body, bool isWide)
{
    const float Edge = 32, Top = 24;

    public bool IsWide => isWide;
    public SceneObject Body => body;

    /// <summary>Width of a tool of the usual size.</summary>
    public float PlateWidth => isWide ? 126 : 116;

    /// <summary>Distance from the left edge of one tool to the left edge of the next.</summary>
    public float Step => isWide ? 143 : 128;

    public int Columns => isWide ? 4 : 8;
    public float Width => isWide ? Workbench.SideWidth - 2 * Edge : View.Width - 2 * Edge;
    public float FilledHeight { get; private set; } = Top;

    /// <summary>
    /// Adds a heading and, if there is one, a short text about it. The text is on the right in a small window, and below the heading in a
    /// wide one.
    /// </summary>
    public void AddHeading(string text, string? about = null)
    {
        if (isWide && about != null)
        {
            Place(Ui.Label(body, text, 46).In(Width, 60).Owner, 0, Width, 60);
            Place(Ui.Label(body, about, style: TextStyles.Plain(40, TextStyles.Strong)).In(Width, 52).Owner, 0, Width, 52, 58);
            FilledHeight += 116;
            return;
        }
        var aboutWidth = about == null ? 0 : Width * 0.5f;
        var textWidth = Width - aboutWidth;
        var style = TextStyles.Plain(44) with { HorizontalAlign = isWide ? TextAlign.Middle : TextAlign.Start };
        Place(Ui.Label(body, text, style: style).In(textWidth, 60).Owner, 0, textWidth, 60);
        if (about != null)
        {
            var aboutStyle = TextStyles.Plain(40, TextStyles.Strong) with { HorizontalAlign = TextAlign.End };
            Place(Ui.Label(body, about, style: aboutStyle).In(aboutWidth, 60).Owner, textWidth, aboutWidth, 60);
        }
        FilledHeight += 66;
    }

    /// <summary>
    /// Adds tools side by side: in a small window in one row, in a wide one in up to two. If there are many, they become smaller.
    /// </summary>
    public void AddPlates(params IReadOnlyList<Tool> tools)
    {
        var columns = Math.Max(Columns, isWide ? (tools.Count + 1) / 2 : tools.Count);
        var gap = Step - PlateWidth;
        var step = Math.Min(Step, (Width + gap) / columns);
        var size = step - gap;
        foreach (var (i, tool) in tools.Index())
            Place(Make(tool, size), i % columns * step, size, size, i / columns * step);
        var rows = (tools.Count + columns - 1) / columns;
        FilledHeight += rows * step;
    }

    /// <summary>Adds a few tools in a row that doesn't begin at the left edge, because something else is there.</summary>
    public void AddPlatesFrom(float x, params ReadOnlySpan<Tool> tools)
    {
        for (var i = 0; i < tools.Length; i++)
            Place(Make(tools[i], PlateWidth), x + i * Step, PlateWidth, PlateWidth);
        FilledHeight += Step;
    }

    SceneObject Make(Tool tool, float size)
    {
        if (tool.ButtonStyle is not { } style)
        {
            var plate = Ui.Tool(body, tool.Name, tool.Face, tool.Use, size, tool.Key, tool.IsChosen, tool.IsDisabled).Owner;
            if (tool.Count is { } count)
                Ui.Badge(plate, $"{count}", Tone.Navy).Owner.Parent!.LocalScale = new(0.8f);
            return plate;
        }
        var button = Ui.Button(body, style.Icon, style.Tone, tool.Use, size);
        button.Owner.Name = tool.Name;
        button.IsInteractable = !tool.IsDisabled;
        if (tool.Key != null)
            Ui.Picture(button.Owner, WidgetPictures.KeyCap(tool.Key)).At(-12, 12, 1, 0);
        return button.Owner;
    }

    /// <summary>Adds one or several elements side by side, all with the same width.</summary>
    public void AddRow(float height, params ReadOnlySpan<Func<SceneObject, float, SceneObject>> makers)
    {
        const float gap = 20;
        var width = (Width - gap * (makers.Length - 1)) / makers.Length;
        for (var i = 0; i < makers.Length; i++)
            Place(makers[i](body, width), i * (width + gap), width, height);
        FilledHeight += height + 16;
    }

    public void AddGap(float height) => FilledHeight += height;

    /// <summary>
    /// Puts an element into the panel. Its upper left corner is x units to the right of the panel's left margin, and y units below what is
    /// already filled.
    /// </summary>
    public void Place(SceneObject it, float x, float width, float height, float y = 0)
    {
        it.At(Edge + x + width / 2, -FilledHeight - y - height / 2, 0, 1);
    }
}
