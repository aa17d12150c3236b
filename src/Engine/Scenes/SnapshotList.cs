using System.Collections;
using System.Collections.Immutable;

namespace CoachHop.Engine;

/// <summary>
/// An ordered list of objects or components that may be changed during a loop over it. The loop still goes through the members that the
/// list had when the loop began.
/// </summary>
public sealed class SnapshotList<T> : IReadOnlyList<T> where T : class
{
    ImmutableArray<T> items = [];

    public int Count => items.Length;
    public T this[int index] => items[index];

    public int IndexOf(T item) => items.IndexOf(item);
    public ImmutableArray<T>.Enumerator GetEnumerator() => items.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => ((IEnumerable<T>)items).GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => ((IEnumerable)items).GetEnumerator();

    internal void Add(T item) => items = items.Add(item);
    internal void Insert(int index, T item) => items = items.Insert(index, item);
    internal void Remove(T item) => items = items.Remove(item);
}
