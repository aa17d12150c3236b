using System.Collections.Concurrent;
using System.Reflection;

namespace CoachHop.Engine;

public sealed partial class World
{
    static readonly ConcurrentDictionary<Type, PropertyOrField[]> References = new();

    readonly List<Component> made = [];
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
        AwakenAll(all);
    }

    internal void Awaken(Component component)
    {
        if (making > 0)
        {
            made.Add(component);
            return;
        }
        if (!component.Owner.IsOnInTree)
            return;
        component.Create();
        component.RefreshSwitch();
    }

    /// <summary>After a switch or a move in the tree: creates what is on for the first time and runs the switch steps that follow.</summary>
    internal void Awaken(SceneObject changed)
    {
        var all = new List<Component>();
        changed.CollectComponents(all, onlyOn: false);
        if (making > 0)
        {
            made.AddRange(all);
            return;
        }
        if (all.Count > 1)
            all.Sort((a, b) => a.Order.CompareTo(b.Order));
        AwakenAll(all);
    }

    static void AwakenAll(IReadOnlyList<Component> components)
    {
        for (var i = 0; i < components.Count; i++)
            if (components[i].Owner.IsOnInTree)
                components[i].Create();
        for (var i = 0; i < components.Count; i++)
            components[i].RefreshSwitch();
    }

    static void CheckReferences(Component[] components)
    {
        List<string>? empty = null;
        foreach (var component in components)
            foreach (var reference in References.GetOrAdd(component.GetType(), FindReferences))
                if (reference.Read(component) == null)
                    (empty ??= []).Add($"{component}: {reference.Name}");
        if (empty != null)
            throw new InvalidOperationException("Nothing was put into " + string.Join(", ", empty));
    }

    /// <summary>The public references of a component type that may not be empty.</summary>
    static PropertyOrField[] FindReferences(Type type)
    {
        var nullability = new NullabilityInfoContext();
        const BindingFlags all = BindingFlags.Instance | BindingFlags.Public;
        var fields = type.GetFields(all)
            .Where(f => !f.FieldType.IsValueType && nullability.Create(f).ReadState == NullabilityState.NotNull)
            .Select(f => new PropertyOrField(f.Name, f.GetValue));
        var properties = type.GetProperties(all)
            .Where(p => p is { CanRead: true, CanWrite: true, SetMethod.IsPublic: true } && p.GetIndexParameters().Length == 0
                && !p.PropertyType.IsValueType && p.DeclaringType != typeof(Component)
                && nullability.Create(p).ReadState == NullabilityState.NotNull)
            .Select(p => new PropertyOrField(p.Name, p.GetValue));
        return [.. fields, .. properties];
    }

    sealed record PropertyOrField(string Name, Func<object?, object?> Read);
}
