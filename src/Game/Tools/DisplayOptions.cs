using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tools;

/// <summary>
/// Shows the frame rate and how long the level's clock has run, and hides parts of the interface. These choices are stored and apply in
/// every scene.
/// </summary>
sealed class DisplayOptions : Component
{
    const string FrameRateKey = "special_fps_counter", TimeSpentKey = "special_time_spent";

    /// <summary>
    /// The parts of the interface that can be made invisible, and the paths of their objects. Invisible buttons can still be tapped.
    /// </summary>
    static readonly (string Name, string[] Places)[] pieces =
    [
        ("upper edge", ["Upper panel", "Counters"]),
        ("lower edge", ["Boosters", "Signs/Play place", "Edges/Tabs"]),
        ("debug button", ["Edge/Open debug"]),
    ];

    readonly List<Group> hidden = [];
    SceneObject figures = null!;
    long lastFrame;
    double lastTime;

    Preferences Stored => World.Preferences;

    public static void Fill(DebugPage page)
    {
        page.AddSwitch("Frame rate", Icon.Eye, FrameRateKey);
        page.AddSwitch("Time played", Icon.Clock, TimeSpentKey);
        foreach (var (i, piece) in pieces.Index())
            page.AddSwitch($"Hide the {piece.Name}", Icon.Close, $"UIToggle_{i}", () => page.Panel.Get<DisplayOptions>()!.HidePieces());
    }

    protected override void OnCreate()
    {
        figures = Ui.Label(Owner, " ", style: TextStyles.On(Tone.Navy, 34)).In(800, 44).At(0, 24, 0.5f, 0).BindText(Figures).Owner;
        World.Scenes.Loaded += HidePieces;
    }

    protected override void OnDestroy() => World.Scenes.Loaded -= HidePieces;

    protected override void OnFrame() => figures.IsActive = Stored.GetFlag(FrameRateKey) || Stored.GetFlag(TimeSpentKey);

    string Figures()
    {
        var frame = World.Clock.FrameCount;
        var time = World.Clock.RealTime;
        var rate = (frame - lastFrame) / Math.Max(0.001, time - lastTime);
        lastFrame = frame;
        lastTime = time;
        var spent = TimeSpan.FromSeconds(UIManager.instance?.timerTimeSpent ?? 0);
        return (Stored.GetFlag(FrameRateKey) ? $"{rate:0} frames a second  " : "")
            + (Stored.GetFlag(TimeSpentKey) ? GameExtensions.ConvertTimeSpanAsHoursToText(spent) : "");
    }

    void HidePieces(Scene? scene = null)
    {
        foreach (var group in hidden)
            group.Destroy();
        hidden.Clear();
        foreach (var (i, piece) in pieces.Index())
            if (Stored.GetFlag($"UIToggle_{i}"))
                Hide(piece.Places);
    }

    void Hide(string[] places)
    {
        foreach (var canvas in World.FindAll<Canvas>())
            foreach (var place in places)
                if (canvas.Owner.Child(place) is { } part)
                    hidden.Add(part.Add<Group>(group => group.Alpha = 0));
    }
}
