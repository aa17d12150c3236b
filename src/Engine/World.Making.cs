using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.InteropServices;

namespace CoachHop.Engine;

public sealed partial class World
{
    static readonly ConcurrentDictionary<Type, Reference[]> References = new();

    readonly List<Component> made = [];

    /// <summary>Lists for those that are switched together. One step may switch others, so a single list wouldn't do.</summary>
    readonly Stack<List<Component>> switched = new();
    int making;

    /// <summary>
    /// Runs code that makes objects. Their creation steps wait until it has ended and then run in the order in which the components were
    /// added; after them the switched-on steps. References that were to be filled and are still empty end it with their names.
    /// </summary>
    internal void Make(Action build)
    {
        making++;
        try
        {
            build();
        }
        catch
        {
            if (making == 1)
                made.Clear();
            throw;
        }
        finally
        {
            making--;
        }
        if (making > 0 || made.Count == 0)
            return;
        var all = made.ToArray();
        made.Clear();
        CheckReferences(all);
        Awaken(all);
    }

    /// <summary>Brings a new component to life, at once or together with everything that is being made.</summary>
    internal void Awaken(Component component)
    {
        if (making > 0)
        {
            made.Add(component);
            return;
        }
        component.Create();
        component.RefreshSwitch();
    }

    /// <summary>The same for all that lies on and below an object that was switched on or off or moved in the tree.</summary>
    internal void Awaken(SceneObject changed)
    {
        if (making > 0)
        {
            changed.CollectBelow(made);
            return;
        }
        var all = switched.TryPop(out var unused) ? unused : [];
        changed.CollectBelow(all);
        all.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        Awaken(CollectionsMarshal.AsSpan(all));
        all.Clear();
        switched.Push(all);
    }

    static void Awaken(ReadOnlySpan<Component> components)
    {
        foreach (var component in components)
            component.Create();
        foreach (var component in components)
            component.RefreshSwitch();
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
    /// The public references of a component type. Whether one may be empty is slow to find out and only asked for an empty one.
    /// </summary>
    static Reference[] FindReferences(Type type)
    {
        const BindingFlags all = BindingFlags.Instance | BindingFlags.Public;
        var fields = type.GetFields(all)
            .Where(f => !f.FieldType.IsValueType)
            .Select(f => new Reference(f.Name, f.GetValue, new(() => IsNeeded(new NullabilityInfoContext().Create(f)))));
        var properties = type.GetProperties(all)
            .Where(p => p is { CanRead: true, SetMethod.IsPublic: true, PropertyType.IsValueType: false } && p.GetIndexParameters().Length == 0)
            .Select(p => new Reference(p.Name, p.GetValue, new(() => IsNeeded(new NullabilityInfoContext().Create(p)))));
        return [.. fields, .. properties];

        static bool IsNeeded(NullabilityInfo info) => info.ReadState == NullabilityState.NotNull;
    }

    sealed record Reference(string Name, Func<object?, object?> Read, Lazy<bool> IsNeeded);
}
