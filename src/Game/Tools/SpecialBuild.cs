using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tools;

/// <summary>
/// The debug panel. If it's enabled for this run, its button is shown in all scenes except the launch and the editors. The level is paused
/// while the panel is open. <see cref="DebugPages"/> lists the panel's pages.
/// </summary>
public sealed class SpecialBuild : Component
{
    int pageIndex;
    Page? page;
    Label name = null!;
    SceneObject content = null!;

    public static SpecialBuild? instance => World.Current.Instance<SpecialBuild>();

    public bool IsOpen => page is { IsOpen: true, IsAlive: true };

    /// <summary>Creates the panel's button, if the panel is enabled for this run.</summary>
    public static void Build()
    {
        if (!RemoteValues.IsDebugActive)
            return;
        var canvas = Ui.Canvas("Debug", Layer.Debug);
        var build = canvas.Add<SpecialBuild>();
        var edge = Ui.Edges(canvas, "Edge", isWide: true);
        Ui.Button(edge, Icon.Edit, Tone.Purple, build.Open, 96).At(52, 0, 0, 0.5f).Owner.Name = "Open debug";
        canvas.Add<DisplayOptions>();
        canvas.Add<FilmOptions>();
    }

    public void Open()
    {
        if (IsOpen)
            return;
        page = Ui.Page("Debug", banner: Tone.Purple).PauseLevel(PauseReason.Debug);
        var head = Ui.Row(page.Body, 24);
        Ui.Button(head, Icon.Back, Tone.Purple, () => Turn(-1), 110);
        name = Ui.Label(head, " ", 60).In(500, 90);
        Ui.Button(head, Icon.Next, Tone.Purple, () => Turn(1), 110);
        // All pages have the same height. Otherwise the arrows that turn the pages would move away from the finger. A longer page is
        // usually cut off in the middle of an element, which shows that there is more.
        content = Ui.Scroll(page.Body, DebugPage.Width + 56, 1280, 20);
        Turn(0);
        page.Open();
    }

    void Turn(int by)
    {
        pageIndex = (pageIndex + by + DebugPages.All.Count) % DebugPages.All.Count;
        content.DestroyChildren();
        content.Parent!.Get<ScrollView>()!.Position = Vector2.UnitY;
        var (title, fill) = DebugPages.All[pageIndex];
        name.Text = title;
        fill(new(this, content));
    }

    public void Close() => page?.Close();

    /// <summary>Shows the panel's button, or hides it where it would be in the way.</summary>
    public void ShowButton(bool isShown) => Owner.Child("Edge")!.IsActive = isShown;

    protected override void OnCreate() => TryBecomeSingleton();
}
