using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tools;

/// <summary>
/// The debug panel. It is there in every scene, for those who may see it, and pauses the level while it is open. Each feature has its
/// page in <see cref="DebugPages"/>.
/// </summary>
public sealed class SpecialBuild : Component
{
    readonly List<(string Name, SceneObject Body)> pages = [];
    int open;

    public static SpecialBuild? instance => World.Current.Instance<SpecialBuild>();

    public Page Panel { get; set; } = null!;
    public Label Title { get; set; } = null!;

    /// <summary>Makes it if this run may have one.</summary>
    public static void Build()
    {
        if (!RemoteValues.IsDebugActive)
            return;
        var canvas = Ui.Canvas("Debug", Layer.Debug);
        var panel = Ui.Panel(canvas, "Debug", Tone.Purple, width: 900).Holding(PauseReason.Debug);
        var head = Ui.Row(panel.Body, 24);
        var build = canvas.Add<SpecialBuild>(it =>
        {
            Ui.Button(head, Icon.Back, Tone.Purple, () => it.Turn(-1), 110);
            (it.Panel, it.Title) = (panel, Ui.Label(head, "", 60).In(500, 90));
            Ui.Button(head, Icon.Next, Tone.Purple, () => it.Turn(1), 110);
        });
        Ui.Button(canvas, Icon.Edit, Tone.Purple, build.__MainOpen, 96).At(52, 0, 0, 0.5f).Owner.Name = "Open debug";
        canvas.Add<DisplayOptions>();
        canvas.Add<FilmOptions>();
        foreach (var (name, fill) in DebugPages.All)
            build.AddPage(name, fill);
        build.Turn(0);
    }

    public void __MainOpen() => Panel.Open();

    public void Close() => Panel.Close();

    void AddPage(string name, Action<DebugPage> fill)
    {
        var body = Ui.Column(Panel.Body, 20);
        body.Name = name;
        fill(new(this, body));
        pages.Add((name, body));
    }

    void Turn(int by)
    {
        open = (open + by + pages.Count) % pages.Count;
        Title.Text = pages[open].Name;
        foreach (var (i, page) in pages.Index())
            page.Body.On = i == open;
    }

    protected override void OnCreate() => StayAlone();
}
