using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.InteropServices;

namespace CoachHop.Engine;

public sealed partial class World
{
    static readonly ConcurrentDictionary<Type, Reference[]> References = new();

    readonly List<Component> made = [];

    /// <summary>
    /// Lists that are used again and again, for components that are switched on or off together. A single list isn't enough, because a
    /// component that is being switched may itself switch others.
    /// </summary>
    readonly Stack<List<Component>> spareLists = new();
    int makingDepth;

    /// <summary>
    /// Runs code that makes objects. Then runs the creation steps of all their components, in the order in which the components were added,
    /// and after these the switched-on steps. If the code has left a required reference empty, no steps run, and an exception names the
    /// reference.
    /// </summary>
    internal void Make(Action build)
    {
        makingDepth++;
        try
        {
            build();
        }
        catch
        {
            if (makingDepth == 1)
                made.Clear();
            throw;
        }
        finally
        {
            makingDepth--;
        }
        if (makingDepth > 0 || made.Count == 0)
            return;
        var all = made.ToArray();
        made.Clear();
        CheckReferences(all);
        Awaken(all);
    }

    /// <summary>
    /// Runs the first steps of a new component. While a group of objects is being made, these steps wait until the whole group is complete.
    /// </summary>
    internal void Awaken(Component component)
    {
        if (makingDepth > 0)
        {
            made.Add(component);
            return;
        }
        component.Create();
        component.RefreshIsRunning();
    }

    /// <summary>
    /// Runs the steps that are due after an object was switched on or off, or moved in the tree. These are the creation, switched-on and
    /// switched-off steps of the components on and below the object.
    /// </summary>
    internal void Awaken(SceneObject changed)
    {
        if (makingDepth > 0)
        {
            changed.CollectBelow(made);
            return;
        }
        var all = spareLists.TryPop(out var unused) ? unused : [];
        changed.CollectBelow(all);
        all.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        Awaken(CollectionsMarshal.AsSpan(all));
        all.Clear();
        spareLists.Push(all);
    }

    static void Awaken(ReadOnlySpan<Component> components)
    {
        foreach (var component in components)
            component.Create();
        foreach (var component in components)
            component.RefreshIsRunning();
    }

    static void CheckReferences(Component[] components)
    {
        List<string>? empty = null;
        foreach (var component in components.Where(c => c.IsAlive))
            foreach (var reference in References.GetOrAdd(component.GetType(), FindReferences))
                if (reference.Read(component) == null && reference.IsNeeded.Value)
                    (empty ??= []).Add($"{component}: {reference.Name}");
        if (empty != null)
            throw new InvalidOperationException("Nothing was put into " + string.Join(", ", empty));
    }

    /// <summary>
    /// Finds the public references of a component type. Whether a reference is required takes long to find out, so this is checked only for
    /// empty ones.
    /// </summary>
    static Reference[] FindReferences(Type type)
    {
        const BindingFlags all = BindingFlags.Instance | BindingFlags.Public;
        var fields = type.GetFields(all)
            .Where(f => !f.FieldType.IsValueType)
            .Select(f => new Reference(f.Name, f.GetValue, new(() => IsNeeded(new NullabilityInfoContext().Create(f)))));
        var properties = type.GetProperties(all)
            .Where(p => p is { CanRead: true, SetMethod.IsPublic: true, PropertyType.IsValueType: false })
            .Where(p => p.GetIndexParameters().Length == 0)
            .Select(p => new Reference(p.Name, p.GetValue, new(() => IsNeeded(new NullabilityInfoContext().Create(p)))));
        return [.. fields, .. properties];

        static bool IsNeeded(NullabilityInfo info) => info.ReadState == NullabilityState.NotNull;
    }

    sealed record Reference(string Name, Func<object?, object?> Read, Lazy<bool> IsNeeded);
}
