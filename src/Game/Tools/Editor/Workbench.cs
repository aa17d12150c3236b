using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tools;

/// <summary>
/// The frame of every editor: what is done most, and tools for what is chosen. In a small window there is a bar above the work and one
/// panel below; a wide one has a panel on either side, so that all of the work stays in sight beside what is chosen. The panels are made
/// anew after each change.
/// </summary>
public abstract partial class Workbench : Component
{
    /// <summary>What the panels take of the window.</summary>
    public const float SideWidth = 620, BarHeight = 137, DockHeight = 512;

    const float SideEdge = 30, WideFrom = 2400;

    SceneObject canvas = null!;
    SceneObject? frame;
    Vector2 window;
    bool isStale = true;

    /// <summary>The number of what is in work.</summary>
    protected abstract int Id { get; }

    /// <summary>What is in work, such as "Level".</summary>
    protected abstract string Kind { get; }

    protected abstract bool IsSaved { get; }

    /// <summary>Whether tools for something chosen are to be shown.</summary>
    protected abstract bool HasChoice { get; }

    /// <summary>The ways to look at the work, if there are several.</summary>
    protected virtual IReadOnlyList<(string Name, Picture Face)> Views => [];

    protected int View { get; private set; }

    protected static bool IsWide => World.Current.View.Size.X >= WideFrom;

    /// <summary>What belongs to all of the work.</summary>
    protected abstract void FillWork(ToolPanel panel);

    /// <summary>The tools for what is chosen; in a wide window also what is to be at hand while nothing is.</summary>
    protected abstract void FillChoice(ToolPanel panel);

    /// <summary>Fits the picture of the work into <see cref="Room"/>, after the window has changed.</summary>
    protected abstract void FitView();

    /// <summary>Shows the work in another way.</summary>
    protected virtual void ShowView() { }

    /// <summary>What the mouse and the keys do to the work. Isn't called while a page lies over it.</summary>
    /// <param name="hasKeys">Whether the keys are free, because nothing is being typed.</param>
    protected abstract void UseMouseAndKeys(bool hasKeys);

    protected abstract void Rename();
    protected abstract void Save();
    protected abstract void Play();

    /// <summary>Everything is stored, so nobody has to be asked.</summary>
    protected virtual void Leave()
    {
        EventBus.Instance.Fire(new ReturnPoolObjects());
        World.Scenes.Load("Main");
    }

    /// <summary>The part of the canvas that no tool covers, as its lower left and upper right corner.</summary>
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

    /// <summary>Points the camera so that a part of the floor lies in the middle of <see cref="Room"/>.</summary>
    /// <param name="low">Its corner with the lowest x and z.</param>
    /// <param name="high">Its other corner.</param>
    /// <param name="most">The largest scale, of pictures of the world.</param>
    protected void Fit(Vector2 low, Vector2 high, float most)
    {
        var camera = World.Find<Camera>()!;
        var room = Room.High - Room.Low;
        var scale = Math.Min(most * Camera.PictureUnit, Math.Min(room.X / (high.X - low.X), room.Y / (high.Y - low.Y)));
        camera.Size = Engine.View.Height / 2 / scale;
        var at = (low + high) / 2 - (Room.Low + Room.High) / 2 / scale;
        camera.Owner.Position = new(at.X, 0, at.Y);
    }

    /// <summary>The panels no longer tell the truth.</summary>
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
        if (World.Input.WentDown || World.Input.RightWentDown)
            Say(null);
        var hasKeys = World.Touch.Focused == null && !World.Input.IsKeyHeld(Key.Command);
        if (hasKeys && World.Input.KeyWentDown(Key.S))
            Save();
        UseMouseAndKeys(hasKeys);
    }

    protected override void OnLateFrame()
    {
        // A finger that holds a tool, and a field that is being typed in, keep theirs.
        var isBusy = World.Touch.Focused != null || World.Input.IsHeld && World.Touch.IsTaken;
        if (window == World.View.Size && (!isStale || isBusy))
            return;
        isStale = false;
        frame?.Destroy();
        frame = Ui.Edges(canvas, "Edges", isWide: true);
        if (IsWide)
            MakeSides(frame);
        else
            MakeBarAndDock(frame);
        ShowMessage();
        if (window == World.View.Size)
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
