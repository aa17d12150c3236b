using System.Numerics;

namespace CoachHop.Engine;

/// <summary>An element that feels the finger on its box. What lies behind it is covered, also while it can't be used.</summary>
public abstract class Touchable : Component
{
    /// <summary>Its own switch; a group above it can take the finger away as well.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>It also feels the finger while <see cref="Touch.On"/> is off, and knows what to do with an early tap.</summary>
    public virtual bool IsPatient => false;

    /// <summary>It floats over the scene, which feels a press on it as well.</summary>
    public bool LetsThrough { get; set; }

    public bool CanBeUsed
    {
        get
        {
            if (!Interactable || !IsOnInTree)
                return false;
            for (var at = Owner; at != null; at = at.Parent)
                if (at.Get<Group>() is { On: true, Interactable: false })
                    return false;
            return true;
        }
    }

    /// <summary>The finger holds it and is still on it.</summary>
    public bool IsPressed { get; internal set; }

    protected internal virtual void OnPress(Vector2 at) { }

    /// <summary>Called in every frame while it has the finger.</summary>
    protected internal virtual void OnMove(Vector2 at) { }

    /// <summary>The finger has left it; a tap ends on the element.</summary>
    protected internal virtual void OnRelease(Vector2 at, bool isTap) { }

    /// <summary>Asked when a finger on it, or on something below it, has begun to move: whether it takes the finger for itself.</summary>
    protected internal virtual bool WantsDrag(Vector2 moved) => false;

    /// <summary>Whether it uses the turn of the wheel; else the next above is asked.</summary>
    protected internal virtual bool OnWheel(float up) => false;

    /// <summary>What is typed goes to it from now on, or no longer.</summary>
    protected internal virtual void OnFocusChanged(bool isFocused) { }

    /// <summary>Calls all actions, each on its own: one that fails does not keep the others from running.</summary>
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
