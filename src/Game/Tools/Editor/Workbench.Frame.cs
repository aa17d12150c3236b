using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Tools;

// The layout of editors in small and in wide windows.
partial class Workbench
{
    /// <summary>`MessageHeight`: Height of a message with one line. `SecondLine`: Additional height for a second line.</summary>
    const float MessageHeight = 74, SecondLine = 46;

    (string Text, bool IsGood)? said;
    SceneObject? message;

    /// <summary>Creates the button that starts a trial, or the one that leads back from it. Both have the same position.</summary>
    public static Button PlayButton(SceneObject edges, string text, Icon icon, Action action) => IsWide
        ? Ui.Button(edges, text, Tone.Green, action, SideWidth - 64, 150, icon).At(SideEdge + SideWidth / 2, -SideEdge - 215, 0, 1)
        : Ui.Button(edges, text, Tone.Green, action, 256, 112, icon).At(396, -68, 0.5f, 1);

    /// <summary>
    /// Shows a message until the next tap, for example why a change was refused, or that the level was saved. Null removes the message.
    /// </summary>
    protected void SetMessage(string? text, bool isGood = false)
    {
        if (text == null && said == null)
            return;
        said = text == null ? null : (text, isGood);
        ShowMessage();
        if (text == null)
            OnMessageRemoved();
    }

    protected virtual void OnMessageRemoved() { }

    void ShowMessage()
    {
        message?.Destroy();
        message = null;
        if (said is not { } it || frame is not { IsAlive: true })
            return;
        const float maxWidth = SideWidth - 24;
        var tone = it.IsGood ? Tone.Green : Tone.Red;
        var style = TextStyles.On(tone, 40);
        var wanted = TextLayout.Measure(it.Text, style).Width + 60;
        var (width, height) = wanted > maxWidth ? (maxWidth, MessageHeight + SecondLine) : (wanted, MessageHeight);
        message = Ui.Element(frame, "Message", width, height);
        message.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h, tone));
        Ui.Label(message, it.Text, style: style).In(width - 56, height, wrap: true).At(0, 2);
        if (IsWide)
            message.At(-SideEdge - SideWidth / 2, 23 + height / 2, 1, 0);
        else
            message.At(Engine.View.Width / 2 - 24 - width / 2, DockHeight - 89 + height / 2, 0.5f, 0);
    }

    void MakeBarAndDock(SceneObject edges)
    {
        Stretch(edges, "Bar", BarHeight, 1, WidgetPictures.ToolBar);
        Ui.Button(edges, Icon.Back, Tone.Blue, Leave, 104).At(-472, -68, 0.5f, 1).Owner.Name = "Leave";
        MakeName(edges, $"{Id}", 210).At(-300, -68, 0.5f, 1);
        MakeViews(edges);
        Ui.Button(edges, "Save", Tone.Orange, Save, Views.Count > 0 ? 210 : 230, 112).At(150, -68, 0.5f, 1);
        PlayButton(edges, "Play", Icon.Play, Play);

        var dock = Stretch(edges, "Dock", DockHeight, 0, WidgetPictures.ToolDock);
        var panel = new ToolPanel(Ui.Element(dock, "Tools", Engine.View.Width, DockHeight).At(0, 0), false);
        if (HasSelection)
            FillSelectionTools(panel);
        else
            FillLevelTools(panel);
    }

    static SceneObject Stretch(SceneObject edges, string name, float height, float anchor, Func<float, float, Picture> make)
    {
        var it = Ui.Element(edges, name, edges.Box!.Size.X, height).At(0, height / 2 * (1 - 2 * anchor), 0.5f, anchor);
        it.Add<Plate>(plate => plate.Make = make);
        it.Add<TouchBlocker>();
        return it;
    }

    /// <summary>
    /// Creates the button with the number of the level. A tap changes the number, and a dot shows that the level isn't saved.
    /// </summary>
    SceneObject MakeName(SceneObject parent, string text, float width)
    {
        var it = Ui.Element(parent, "Name", width, 84);
        it.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h));
        it.Add<Button>().Tapped = Rename;
        Ui.Label(it, text, style: TextStyles.On(Tone.Navy, 46)).In(width - 80, 70).At(-14, 3);
        Ui.Element(it, "Not saved", 26, 26).At(-34, 3, 1).ShowWhile(() => !IsSaved)
            .Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, Tone.Orange));
        return it;
    }

    void MakeViews(SceneObject edges)
    {
        const float size = 88;
        foreach (var (i, (name, face)) in Views.Index())
            Ui.Tool(edges, name, face, () => Choose(i), size, isChosen: i == View).At(-132 + i * (size + 8), -68, 0.5f, 1);
    }

    void MakeSides(SceneObject edges)
    {
        MakeSide(edges, "Work", 0, FillWork);
        MakeSide(edges, "Choice", 1, FillSelectionTools);

        void FillWork(ToolPanel panel)
        {
            panel.Place(Ui.Button(panel.Body, Icon.Back, Tone.Blue, Leave, 104).Owner, 0, 104, 104);
            panel.Body.Child(Icon.Back.ToString())!.Name = "Leave";
            panel.Place(MakeName(panel.Body, $"{Kind} {Id}", 420), 130, 420, 104);
            panel.AddGap(114);
            PlayButton(edges, "Play", Icon.Play, Play);
            panel.AddGap(166);
            panel.AddRow(124, (body, width) => Ui.Button(body, "Save", Tone.Orange, Save, width, 124).Owner);
            panel.Place(Ui.Picture(panel.Body, WidgetPictures.KeyCap("S")).Owner, panel.Width - 70, 42, 42, -76);
            if (Views.Count > 0)
                panel.AddRow(110, (body, width) =>
                {
                    var tabs = Ui.Tabs(body, Choose, width, [.. Views.Select(view => view.Name)]);
                    tabs.Chosen = View;
                    return tabs.Owner;
                });
            FillLevelTools(panel);
        }
    }

    /// <summary>Creates the panel on one side of a wide window, fills it, and makes it as high as its contents.</summary>
    static void MakeSide(SceneObject edges, string name, float anchor, Action<ToolPanel> fill)
    {
        var it = Ui.Element(edges, name, SideWidth, 100);
        it.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Panel(w, h));
        it.Add<TouchBlocker>();
        var panel = new ToolPanel(it, true);
        fill(panel);
        var height = panel.FilledHeight + 40;
        it.Box!.Size = new(SideWidth, height);
        it.At((SideEdge + SideWidth / 2) * (1 - 2 * anchor), -SideEdge - height / 2, anchor, 1);
        // The Play button isn't part of the first panel, but has to be drawn in front of it.
        it.SiblingIndex = 0;
    }
}
