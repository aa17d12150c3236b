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
    /// <param name="closes">Whether the player may close the dialog without answering.</param>
    public static Page Make(string title, Tone banner, bool closes = false)
    {
        var page = Ui.Page(title, banner: banner, closes: closes, canvas: Instance.Owner);
        page.IsQuestion = !closes;
        page.Opened += () => Instance.Show(page);
        page.Closed += () => Instance.Release(page);
        return page;
    }

    public static void CloseCurrentPopup() => World.Current.Find<HadrixPopupManager>()?.current.Alive()?.Close();

    void Show(Page page)
    {
        (var before, current) = (current, page);
        before.Alive()?.Close();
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
        World.Scenes.Loaded += ShowBehind;
    }

    protected override void OnDestroy() => World.Scenes.Loaded -= ShowBehind;

    protected override void OnFrame()
    {
        if (current != null && Manager.instance is { } level && !level.IsPausedFor(PauseReason.Dialog))
            level.Pause(PauseReason.Dialog);
    }

    /// <summary>Renews the blurred picture behind the dialog, so that it shows the new scene.</summary>
    void ShowBehind(Scene scene)
    {
        if (current.Alive() is not { } page)
            return;
        page.Behind.On = false;
        page.Behind.On = true;
    }
}
