using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tools;

/// <summary>
/// What all editors have in common: panels with tools for the whole level, and with tools for what is chosen in it, such as a cell. A small
/// window has a bar at the top and one panel at the bottom. A wide window has a panel on each side, so that both kinds of tools are visible
/// together. The panels are rebuilt after each change.
/// </summary>
public abstract partial class Workbench : Component
{
    /// <summary>
    /// `SideWidth`: Width of each panel in a wide window. `BarHeight`: Height of the bar in a small window. `DockHeight`: Height of the
    /// panel there.
    /// </summary>
    public const float SideWidth = 620, BarHeight = 137, DockHeight = 512;

    const float SideEdge = 30, WideFrom = 2400;

    SceneObject canvas = null!;
    SceneObject? frame;
    Vector2 window;
    bool isStale = true;

    /// <summary>The number of the level that is being edited.</summary>
    protected abstract int Id { get; }

    /// <summary>The kind of thing that is being edited, such as "Level". It appears in messages.</summary>
    protected abstract string Kind { get; }

    protected abstract bool IsSaved { get; }

    /// <summary>Whether something is chosen. A small window then shows the tools for it, instead of those for the whole level.</summary>
    protected abstract bool HasSelection { get; }

    /// <summary>The views between which the designer can switch. Empty if there is only one.</summary>
    protected virtual IReadOnlyList<(string Name, Picture Face)> Views => [];

    protected int View { get; private set; }

    protected static bool IsWide => World.Current.View.Size.X >= WideFrom;

    protected abstract void FillLevelTools(ToolPanel panel);

    /// <summary>
    /// Fills a panel with the tools for what is chosen. In a wide window, this panel is also there while nothing is chosen.
    /// </summary>
    protected abstract void FillSelectionTools(ToolPanel panel);

    /// <summary>
    /// Makes the level fit into <see cref="Room"/>, the part of the window without panels. Called at the start, and when the size of the
    /// window has changed.
    /// </summary>
    protected abstract void FitView();

    /// <summary>Called when the designer has chosen another view.</summary>
    protected virtual void ShowView() { }

    /// <summary>Handles the mouse and the keys. Called in each frame, but not while a page is open.</summary>
    /// <param name="hasKeys">Whether keys can be used as commands, because nothing is being typed and the Command key isn't held.</param>
    protected abstract void UseMouseAndKeys(bool hasKeys);

    protected abstract void Rename();
    protected abstract void Save();
    protected abstract void Play();

    /// <summary>Goes back to the menu, without a question, since every change is stored.</summary>
    protected virtual void Leave()
    {
        EventBus.Instance.Fire(new ReturnPoolObjects());
        World.Scenes.Load("Main");
    }

    /// <summary>The part of the canvas that no panel covers, as its lower left and upper right corner.</summary>
    protected (Vector2 Low, Vector2 High) Room
    {
        get
        {
            var half = World.View.Size / 2;
            var side = SideWidth + 2 * SideEdge;
            return IsWide ? (new(side - half.X, -half.Y), new(half.X - side, half.Y))
                : (new(-half.X, DockHeight - half.Y), new(half.X, half.Y - BarHeight));
        }
    }

    /// <summary>Moves and zooms the camera so that a part of the floor is in the middle of <see cref="Room"/>.</summary>
    /// <param name="low">The corner of that part with the lowest x and z.</param>
    /// <param name="high">The opposite corner.</param>
    /// <param name="most">The largest scale at which pictures of the world may be shown.</param>
    protected void Fit(Vector2 low, Vector2 high, float most)
    {
        var camera = World.Find<Camera>()!;
        var room = Room.High - Room.Low;
        var scale = Math.Min(most * Camera.PictureUnit, Math.Min(room.X / (high.X - low.X), room.Y / (high.Y - low.Y)));
        camera.HalfHeight = Engine.View.Height / 2 / scale;
        var at = (low + high) / 2 - (Room.Low + Room.High) / 2 / scale;
        camera.Owner.Position = new(at.X, 0, at.Y);
    }

    /// <summary>Marks the panels as outdated, so that they are rebuilt.</summary>
    protected void Refresh() => isStale = true;

    protected override void OnCreate()
    {
        canvas = Ui.Canvas("Editor");
        SpecialBuild.instance?.ShowButton(false);
    }

    protected override void OnDestroy() => SpecialBuild.instance?.ShowButton(true);

    protected override void OnFrame()
    {
        if (Ui.IsAnyPageOpen)
            return;
        if (World.Input.PointerWentDown || World.Input.RightButtonWentDown)
            SetMessage(null);
        var hasKeys = World.Touch.Focused == null && !World.Input.IsKeyHeld(Key.Command);
        if (hasKeys && World.Input.KeyWentDown(Key.S))
            Save();
        UseMouseAndKeys(hasKeys);
    }

    protected override void OnLateFrame()
    {
        // Panels aren't rebuilt while a finger holds a tool or the designer types in a field, because the tool or field would be destroyed.
        // After a change of the window's size, they are rebuilt anyway.
        var isBusy = World.Touch.Focused != null || (World.Input.IsPointerHeld && World.Touch.IsTaken);
        var isResized = window != World.View.Size;
        if (!isResized && (!isStale || isBusy))
            return;
        isStale = false;
        frame?.Destroy();
        frame = Ui.Edges(canvas, "Edges", isWide: true);
        if (IsWide)
            MakeSides(frame);
        else
            MakeBarAndDock(frame);
        ShowMessage();
        if (!isResized)
            return;
        window = World.View.Size;
        FitView();
    }

    void Choose(int view)
    {
        View = view;
        ShowView();
        Refresh();
    }
}
