using System.Numerics;
using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>The kind of objects in a pool: the seats of a vehicle, or passengers.</summary>
public enum ObjectPoolType
{
    NONE = 0,
    DefaultSeat = 1,
    CadillacSeat = 2,
    FireCarSeat = 3,
    LimoSeat = 4,
    PartySeat = 5,
    PlaneSeat = 6,
    TrainSeat = 7,
    MetroSeat = 8,
    ProgressiveSeat = 9,
    DefaultCustomer = 10,
    FireCarCustomer = 11
}

/// <summary>Implemented by components on pooled objects that need to know when the object is created, handed out or given back.</summary>
public interface IObjectPoolItem
{
    void OnCreated();
    void OnSpawned();
    void OnDespawned();
}

/// <summary>
/// Copies templates, and keeps unused copies for later. The caller gets a copy at its original position and switched off, switches it on,
/// and gives it back after use.
/// </summary>
public sealed class SimpleSceneObjectPool : Component
{
    const int _newPoolInitialSize = 5;

    readonly List<Pool> _allPools = [];
    readonly Dictionary<SceneObject, Pool> _objectPoolsDictionary = [];

    /// <summary>Makes copies in advance. Later they can be found by their template or by their type.</summary>
    public void CreateNewPool(Template template, ObjectPoolType type = ObjectPoolType.NONE, int size = _newPoolInitialSize) =>
        AddPool(template, type, size);

    public SceneObject GetObject(Template template) =>
        Take(_allPools.Find(pool => pool.Template == template) ?? AddPool(template, ObjectPoolType.NONE, _newPoolInitialSize));

    /// <summary>Returns a copy of this type, or null if there is no pool for it.</summary>
    public SceneObject? GetObject(ObjectPoolType type) =>
        type != ObjectPoolType.NONE && _allPools.Find(pool => pool.Type == type) is { } pool ? Take(pool) : null;

    /// <summary>Takes a copy back. Objects that didn't come from this pool are ignored.</summary>
    public void ReturnObject(SceneObject clone)
    {
        if (!clone.IsAlive || !_objectPoolsDictionary.TryGetValue(clone, out var pool) || pool.Idle.Contains(clone))
            return;
        clone.IsActive = false;
        clone.SetParent(Owner);
        pool.Idle.Enqueue(clone);
        clone.Get<IObjectPoolItem>()?.OnDespawned();
    }

    /// <summary>Takes back every copy of this template that is switched on.</summary>
    public void ReturnAllClones(Template template)
    {
        foreach (var (clone, pool) in _objectPoolsDictionary.ToList())
            if (pool.Template == template && clone.IsActiveInTree)
                ReturnObject(clone);
    }

    Pool AddPool(Template template, ObjectPoolType type, int size)
    {
        var pool = new Pool(template, type);
        _allPools.Add(pool);
        while (pool.Idle.Count < size)
            pool.Idle.Enqueue(Make(pool));
        return pool;
    }

    SceneObject Take(Pool pool)
    {
        var clone = TakeIdle(pool) ?? Make(pool);
        clone.Get<IObjectPoolItem>()?.OnSpawned();
        return clone;
    }

    static SceneObject? TakeIdle(Pool pool)
    {
        while (pool.Idle.TryDequeue(out var clone))
        {
            if (!clone.IsAlive)
                continue;
            (clone.LocalPosition, clone.LocalAngles, clone.LocalScale) = pool.Place;
            return clone;
        }
        return null;
    }

    SceneObject Make(Pool pool)
    {
        var clone = pool.Template.Copy(Owner);
        clone.IsActive = false;
        pool.Place = (clone.LocalPosition, clone.LocalAngles, clone.LocalScale);
        _objectPoolsDictionary.Add(clone, pool);
        clone.Get<IObjectPoolItem>()?.OnCreated();
        return clone;
    }

    sealed class Pool(Template template, ObjectPoolType type)
    {
        public readonly Template Template = template;
        public readonly ObjectPoolType Type = type;
        public readonly Queue<SceneObject> Idle = [];

        /// <summary>The original position, angles and scale of the copies.</summary>
        public (Vector3, Vector3, Vector3) Place;
    }
}
