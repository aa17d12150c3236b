namespace CoachHop.Engine;

/// <summary>Finds living components by type, in the order in which they were added.</summary>
sealed class ComponentIndex
{
    readonly Dictionary<Type, List<Component>> byType = [];

    public void Add(Component component)
    {
        for (var type = component.GetType(); type != typeof(Component); type = type!.BaseType)
        {
            if (!byType.TryGetValue(type!, out var list))
                byType[type!] = list = [];
            list.Add(component);
        }
    }

    public void Remove(Component component)
    {
        for (var type = component.GetType(); type != typeof(Component); type = type!.BaseType)
            byType[type!].Remove(component);
    }

    public List<Component>? Of(Type type) => byType.GetValueOrDefault(type);
}
