using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Play;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Holds what the publisher asks or tells: one dialog at a time, in front of every scene. It stays while scenes change, and a level below
/// it waits.
/// </summary>
public sealed class HadrixPopupManager : Component
{
    Page? current;

    public static HadrixPopupManager Instance => World.Current.Find<HadrixPopupManager>()
        ?? Ui.Canvas("HadrixPopupManager", Layer.Dialogs).Add<HadrixPopupManager>();

    /// <summary>An empty dialog. When it opens, the one that is there goes.</summary>
    /// <param name="closes">Whether the player may leave it without an answer.</param>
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

    /// <summary>Out of focus behind the dialog there's always the scene that runs now.</summary>
    void ShowBehind(Scene scene)
    {
        if (current.Alive() is not { } page)
            return;
        page.Behind.On = false;
        page.Behind.On = true;
    }
}
