using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Tools;

/// <summary>Something to do with what is chosen, drawn on a plate.</summary>
/// <param name="Name">What a tester taps.</param>
/// <param name="Face">How it looks.</param>
/// <param name="Use">What it does.</param>
public sealed record Tool(string Name, Picture Face, Action Use)
{
    /// <summary>What is printed on the key that does the same.</summary>
    public string? Key { get; init; }

    /// <summary>It is in use now.</summary>
    public bool IsChosen { get; init; }

    /// <summary>It doesn't go with what is chosen.</summary>
    public bool IsOff { get; init; }

    /// <summary>A number at its corner.</summary>
    public int? Count { get; init; }

    /// <summary>A white sign, on a button of this tone instead of a plate.</summary>
    public (Icon Icon, Tone Tone)? Sign { get; init; }

    public static Tool Button(string name, Icon icon, Tone tone, Action use) => new(name, Icons.Of(icon), use) { Sign = (icon, tone) };
}

/// <summary>
/// A panel of an editor, filled from top to bottom. Plates stand in rows of eight below a small window and of four beside a wide one.
/// </summary>
public sealed class ToolPanel(SceneObject body, bool isWide)
{
    const float Edge = 32, Top = 24;

    public bool IsWide => isWide;
    public SceneObject Body => body;

    /// <summary>The size of a plate, and from one plate to the next.</summary>
    public float Plate => isWide ? 126 : 116;
    public float Step => isWide ? 143 : 128;

    public int Columns => isWide ? 4 : 8;
    public float Width => isWide ? Workbench.SideWidth - 2 * Edge : View.Width - 2 * Edge;

    /// <summary>How much of its height is filled.</summary>
    public float Filled { get; private set; } = Top;

    /// <summary>What is chosen, and a text or a number about it at the right.</summary>
    public void Heading(string text, string? about = null)
    {
        var (height, size) = isWide && about != null ? (116, 46) : (66, 44);
        var aboutWidth = about == null ? 0 : Width * 0.5f;
        if (isWide && about != null)
        {
            Place(Ui.Label(body, text, size).In(Width, 60).Owner, 0, Width, 60);
            Place(Ui.Label(body, about, style: Letters.Plain(40, Letters.Strong)).In(Width, 52).Owner, 0, Width, 52, 58);
        }
        else
        {
            Place(Ui.Label(body, text, style: Letters.Plain(size) with { Across = isWide ? TextAlign.Middle : TextAlign.Start })
                .In(Width - aboutWidth, 60).Owner, 0, Width - aboutWidth, 60);
            if (about != null)
                Place(Ui.Label(body, about, style: Letters.Plain(40, Letters.Strong) with { Across = TextAlign.End })
                    .In(aboutWidth, 60).Owner, Width - aboutWidth, aboutWidth, 60);
        }
        Filled += height;
    }

    /// <summary>Plates side by side, in one row below a small window and in two beside a wide one. Many become smaller.</summary>
    public void Plates(params IReadOnlyList<Tool> tools)
    {
        var (columns, gap) = (Math.Max(Columns, isWide ? (tools.Count + 1) / 2 : tools.Count), Step - Plate);
        var step = Math.Min(Step, (Width + gap) / columns);
        foreach (var (i, tool) in tools.Index())
            Place(Make(tool, step - gap), i % columns * step, step - gap, step - gap, i / columns * step);
        Filled += (tools.Count + columns - 1) / columns * step;
    }

    /// <summary>A few plates in a row that begins further right, beside something else.</summary>
    public void PlatesFrom(float x, params ReadOnlySpan<Tool> tools)
    {
        for (var i = 0; i < tools.Length; i++)
            Place(Make(tools[i], Plate), x + i * Step, Plate, Plate);
        Filled += Step;
    }

    SceneObject Make(Tool tool, float size)
    {
        if (tool.Sign is not { } sign)
        {
            var plate = Ui.Tool(body, tool.Name, tool.Face, tool.Use, size, tool.Key, tool.IsChosen, tool.IsOff).Owner;
            if (tool.Count is { } count)
                Ui.Badge(plate, $"{count}", Tone.Navy).Owner.Parent!.LocalScale = new(0.8f);
            return plate;
        }
        var button = Ui.Button(body, sign.Icon, sign.Tone, tool.Use, size);
        (button.Owner.Name, button.Interactable) = (tool.Name, !tool.IsOff);
        if (tool.Key != null)
            Ui.Picture(button.Owner, WidgetPictures.KeyCap(tool.Key)).At(-12, 12, 1, 0);
        return button.Owner;
    }

    /// <summary>One element or several side by side, each as wide as the others.</summary>
    public void Row(float height, params ReadOnlySpan<Func<SceneObject, float, SceneObject>> make)
    {
        const float gap = 20;
        var width = (Width - gap * (make.Length - 1)) / make.Length;
        for (var i = 0; i < make.Length; i++)
            Place(make[i](body, width), i * (width + gap), width, height);
        Filled += height + 16;
    }

    public void Gap(float height) => Filled += height;

    /// <summary>Puts an element into the panel: x and y lead from the left edge and from what is filled to its upper left corner.</summary>
    public void Place(SceneObject it, float x, float width, float height, float y = 0)
    {
        it.At(Edge + x + width / 2, -Filled - y - height / 2, 0, 1);
    }
}
