/*
 * Files each component under its own class and each base class below Component, so finding
 * components by a base class takes one dictionary lookup.
 */
namespace CoachHop.Engine;

/// <summary>Finds components by type, in the order in which they were added to this index. Destroyed components aren't found.</summary>
sealed class ComponentIndex
{
    static readonly List<Component> None = [];

    readonly Dictionary<Type, List<Component>> byType = [];

    public void Add(Component component)
    {
        // Stops before Component itself, so looking up Component or an interface finds nothing.
        for (var type = component.GetType(); type != typeof(Component); type = type.BaseType!)
        {
            if (!byType.TryGetValue(type, out var list))
                byType[type] = list = [];
            list.Add(component);
        }
    }

    public void Remove(Component component)
    {
        for (var type = component.GetType(); type != typeof(Component); type = type.BaseType!)
            byType.GetValueOrDefault(type)?.Remove(component);
    }

    /// <summary>
    /// Returns the index's own list, which later changes alter, or the shared None, so callers must
    /// only read it.
    /// </summary>
    public List<Component> Of<T>() => byType.GetValueOrDefault(typeof(T), None);

    public T? First<T>() where T : Component => (T?)First(typeof(T));

    public Component? First(Type type) => byType.GetValueOrDefault(type, None) is [var first, ..] ? first : null;
}
