using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Play;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Shows the publisher's dialogs in front of every scene, one at a time. A dialog stays open when the scene changes, and pauses the level
/// behind it.
/// </summary>
public sealed class HadrixPopupManager : Component
{
    Page? current;

    public static HadrixPopupManager Instance => World.Current.Find<HadrixPopupManager>()
        ?? Ui.Canvas("HadrixPopupManager", Layer.Dialogs).Add<HadrixPopupManager>();

    /// <summary>Creates an empty dialog. When it opens, it replaces the dialog that was open before.</summary>
    /// <param name="canClose">Whether the player may close the dialog without answering.</param>
    public static Page Make(string title, Tone banner, bool canClose = false)
    {
        var page = Ui.Page(title, banner: banner, canClose: canClose, canvas: Instance.Owner);
        page.IsQuestion = !canClose;
        page.Opened += () => Instance.Show(page);
        page.Closed += () => Instance.Release(page);
        return page;
    }

    public static void CloseCurrentPopup() => World.Current.Find<HadrixPopupManager>()?.current.AliveOrNull()?.Close();

    void Show(Page page)
    {
        var before = current;
        current = page;
        before.AliveOrNull()?.Close();
    }

    void Release(Page page)
    {
        if (current != page)
            return;
        current = null;
        Manager.instance?.Resume(PauseReason.Dialog);
    }

    protected override void OnCreate()
    {
        Owner.Persist();
        World.Scenes.Loaded += RefreshBackdrop;
    }

    protected override void OnDestroy() => World.Scenes.Loaded -= RefreshBackdrop;

    protected override void OnFrame()
    {
        if (current != null && Manager.instance is { } level && !level.IsPausedFor(PauseReason.Dialog))
            level.Pause(PauseReason.Dialog);
    }

    /// <summary>Renews the blurred picture behind the dialog, so that it shows the new scene.</summary>
    void RefreshBackdrop(Scene scene)
    {
        if (current.AliveOrNull() is not { } page)
            return;
        page.Backdrop.IsEnabled = false;
        page.Backdrop.IsEnabled = true;
    }
}
