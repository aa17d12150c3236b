using System.Numerics;

namespace CoachHop.Engine;

/// <summary>
/// An element that reacts to touches. It stops touches from reaching the elements behind it, even while it can't be used itself.
/// </summary>
public abstract class Touchable : Component
{
    /// <summary>Whether the element itself allows touches. A <see cref="Group"/> above it can still forbid them.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>
    /// Whether the element takes touches even while <see cref="Touch.IsEnabled"/> is off, since it can carry out an early tap later.
    /// </summary>
    public virtual bool TakesEarlyTaps => false;

    /// <summary>Whether the scene behind the interface also receives a press on this element.</summary>
    public bool LetsThrough { get; set; }

    public bool CanBeUsed
    {
        get
        {
            if (!IsInteractable || !IsActiveInTree)
                return false;
            for (var at = Owner; at != null; at = at.Parent)
                if (at.Get<Group>() is { IsEnabled: true, IsInteractable: false })
                    return false;
            return true;
        }
    }

    /// <summary>Whether the element has been pressed and the finger is still over it.</summary>
    public bool IsPressed { get; internal set; }

    protected internal virtual void OnPress(Vector2 at) { }

    /// <summary>Called in every frame between press and release, wherever the finger is.</summary>
    protected internal virtual void OnMove(Vector2 at) { }

    /// <summary>Called when the press ends. It's a tap if the player has lifted the finger over the element.</summary>
    protected internal virtual void OnRelease(Vector2 at, bool isTap) { }

    /// <summary>Whether the element takes over a drag that began on it or on an element below it in the tree.</summary>
    protected internal virtual bool WantsDrag(Vector2 moved) => false;

    /// <summary>
    /// Called when the player turns the mouse wheel over the element. Returns whether the element reacts. If not, the next element above it
    /// in the tree may react.
    /// </summary>
    protected internal virtual bool OnWheel(float up) => false;

    /// <summary>Called when the element begins or stops receiving what the player types.</summary>
    protected internal virtual void OnFocusChanged(bool isFocused) { }

    /// <summary>Calls all actions. If one of them fails, the others are still called.</summary>
    private protected void Run(Action? actions)
    {
        foreach (var action in Delegate.EnumerateInvocationList(actions))
            World.Guard(action, this);
    }

    private protected void Run<T>(Action<T>? actions, T value)
    {
        foreach (var action in Delegate.EnumerateInvocationList(actions))
            World.Guard(() => action(value), this);
    }
}
