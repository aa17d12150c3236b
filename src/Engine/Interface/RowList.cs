namespace CoachHop.Engine;

/// <summary>
/// Shows any number of rows in the <see cref="ScrollView"/> of its object. Unless <see cref="KeepsAllRows"/> is set, only the visible rows
/// have objects: when a row leaves the view, its object is used again for another row.
/// </summary>
public sealed class RowList : Component
{
    readonly Dictionary<int, SceneObject> shown = [], kept = [];
    readonly Stack<SceneObject> spare = new();
    readonly List<int> gone = [];

    /// <summary>
    /// For each row, the distance from the upper edge of the first row to its own upper edge. One more entry says where a row after the
    /// last one would begin. Only used with <see cref="HeightOf"/>.
    /// </summary>
    readonly List<float> tops = [];

    ScrollView? view;
    int next;
    bool isChanging;

    public Template Row { get; set; } = null!;

    /// <summary>
    /// Called to fill a row's object with the content for an index. <see cref="Refresh"/> calls it again for all visible rows.
    /// </summary>
    public Action<SceneObject, int> Bind { get; set; } = null!;

    public int Count { get; set => Change(ref field, value); }
    public float RowHeight { get; set => Change(ref field, value); } = 100;

    /// <summary>
    /// Returns the height of a row, given its index. Every <see cref="Refresh"/> calls it for all rows. If it's null, all rows have the
    /// same <see cref="RowHeight"/>.
    /// </summary>
    public Func<int, float>? HeightOf { get; set; }

    public float Spacing { get; set => Change(ref field, value); }

    public float PaddingTop { get; set => Change(ref field, value); }

    public float PaddingBottom { get; set => Change(ref field, value); }

    /// <summary>
    /// Whether the list creates its invisible rows in advance, one in each frame, and keeps all rows. Meant for short lists with elaborate
    /// rows, which then scroll without having to create or fill any.
    /// </summary>
    public bool KeepsAllRows { get; set; }

    /// <summary>How many rows have scrolled out of sight at the top. At 2.5, the upper half of the third row is hidden.</summary>
    public float Position
    {
        get
        {
            var y = View.ScrollOffset.Y - PaddingTop;
            if (HeightOf == null || Count == 0)
                return y / Pitch;
            var index = IndexAt(y);
            return index + (y - tops[index]) / (tops[index + 1] - tops[index]);
        }
    }

    /// <summary>
    /// The scrolling speed in rows a second, for rows of the usual <see cref="RowHeight"/>. It's positive towards the last row.
    /// </summary>
    public float Velocity => View.Velocity.Y / Pitch;

    float Pitch => Math.Max(1, RowHeight + Spacing);
    ScrollView View => view ??= Get<ScrollView>() ?? throw new InvalidOperationException($"{this} needs a scroll view on its object.");

    /// <summary>The object of the row with this index, or null while the row can't be seen.</summary>
    public SceneObject? this[int index] => shown.GetValueOrDefault(index);

    /// <summary>The distance from the upper edge of the list's content to the upper edge of a row.</summary>
    public float TopOf(int index) => PaddingTop + (HeightOf == null ? index * Pitch : tops[index]);

    /// <summary>Fills all visible rows again.</summary>
    public void Refresh()
    {
        foreach (var row in kept.Values)
            spare.Push(row);
        kept.Clear();
        next = 0;
        FitContent();
        Show();
        foreach (var (index, row) in shown)
            Fill(row, index);
    }

    /// <summary>Makes several changes to the list and fills the rows only once, after the last change.</summary>
    public void Refresh(Action change)
    {
        isChanging = true;
        change();
        isChanging = false;
        Refresh();
    }

    /// <summary>Brings a row into view immediately.</summary>
    /// <param name="index">The index of the row. If it is too low or too high, the first or the last row is shown.</param>
    /// <param name="align">Where in the view the row is then: 0 is the top, 1 the bottom.</param>
    public void JumpTo(int index, float align = 0.5f)
    {
        View.Stop();
        View.ScrollOffset = new(0, Target(index, align));
        Show();
    }

    /// <summary>Scrolls to a row in the given time, unless the player scrolls meanwhile.</summary>
    public Tween ScrollTo(int index, double seconds, float align = 0.5f)
    {
        var start = 0f;
        var target = Target(index, align);
        View.Stop();
        return new(View, seconds, () => start = View.ScrollOffset.Y, t => View.ScrollOffset = new(0, start + (target - start) * t));
    }

    protected override void OnCreate() => FitContent();

    protected override void OnLateFrame()
    {
        Show();
        if (KeepsAllRows)
            MakeNext();
    }

    float Target(int index, float align)
    {
        FitContent();
        index = Math.Clamp(index, 0, Math.Max(0, Count - 1));
        var freeHeight = Owner.Box!.Size.Y - HeightAt(index);
        return Math.Clamp(TopOf(index) - align * freeHeight, 0, View.Range.Y);
    }

    float HeightAt(int index) => HeightOf == null || Count == 0 ? RowHeight : tops[index + 1] - tops[index] - Spacing;

    /// <summary>The index of the row at this distance below the upper edge of the first one.</summary>
    int IndexAt(float y)
    {
        if (HeightOf == null)
            return (int)MathF.Floor(y / Pitch);
        var index = tops.BinarySearch(y);
        // Unless a row begins exactly there, the search returns the complement of the next row's index.
        if (index < 0)
            index = ~index - 1;
        return Math.Clamp(index, 0, Math.Max(0, Count - 1));
    }

    void Measure()
    {
        tops.Clear();
        var top = 0f;
        for (var i = 0; i < Count; i++)
        {
            tops.Add(top);
            top += Math.Max(1, HeightOf!(i) + Spacing);
        }
        tops.Add(top);
    }

    void FitContent()
    {
        if (HeightOf != null)
            Measure();
        var content = View.Content;
        var rowsHeight = Math.Max(0, TopOf(Count) - PaddingTop - Spacing);
        content.Size = content.Size with { Y = PaddingTop + PaddingBottom + rowsHeight };
        // Setting the offset again places the content, whose size has changed.
        View.ScrollOffset = View.ScrollOffset;
    }

    void Show()
    {
        var y = View.ScrollOffset.Y - PaddingTop;
        var first = Math.Max(0, IndexAt(y));
        var last = Math.Min(Count - 1, IndexAt(y + Owner.Box!.Size.Y));
        foreach (var index in shown.Keys)
            if (index < first || index > last)
                gone.Add(index);
        foreach (var index in gone)
            if (shown.Remove(index, out var row))
                Recycle(row, index);
        gone.Clear();
        for (var index = first; index <= last; index++)
            if (!shown.ContainsKey(index))
                Show(index);
        foreach (var row in spare)
            row.IsActive = false;
    }

    void Show(int index)
    {
        var isMade = kept.Remove(index, out var row);
        row ??= Take();
        shown.Add(index, row);
        row.IsActive = true;
        if (!isMade)
            Fill(row, index);
    }

    SceneObject Take() => spare.Count > 0 ? spare.Pop() : Row.Copy(View.Content.Owner);

    void Recycle(SceneObject row, int index)
    {
        if (!KeepsAllRows)
        {
            spare.Push(row);
            return;
        }
        row.IsActive = false;
        kept.Add(index, row);
    }

    void MakeNext()
    {
        while (next < Count && (shown.ContainsKey(next) || kept.ContainsKey(next)))
            next++;
        if (next == Count)
            return;
        var row = Take();
        Fill(row, next);
        Recycle(row, next);
    }

    void Fill(SceneObject row, int index)
    {
        if (row.Box is { } box)
        {
            box.AnchorMin = new(0, 1);
            box.AnchorMax = new(1, 1);
            box.Pivot = new(0.5f, 1);
            box.ExtraSize = new(0, HeightAt(index));
            box.Offset = new(0, -TopOf(index));
        }
        World.Guard(() => Bind(row, index), this, "filling a row");
    }

    void Change<T>(ref T field, T value)
    {
        if (Equals(field, value))
            return;
        field = value;
        if (IsCreated && !isChanging)
            Refresh();
    }
}
