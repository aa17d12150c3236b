using System.Diagnostics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Keeps the bitmaps of all pictures that were drawn lately. Only what has to be seen at once is drawn on the world's thread; the rest is
/// left to others.
/// </summary>
sealed class Baker : IDisposable
{
    const long Budget = 192L << 20;

    /// <summary>Frames between two looks at the budget.</summary>
    const int CleanEvery = 60;

    /// <summary>What a frame may spend on bringing bitmaps to the graphics card before they are seen.</summary>
    static readonly TimeSpan Ahead = TimeSpan.FromMilliseconds(3);

    /// <summary>So many threads draw ahead. More would take the processor from the frames that are seen meanwhile.</summary>
    const int Threads = 2;

    readonly TaskScheduler others = new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, Threads).ConcurrentScheduler;
    readonly Dictionary<(Picture Picture, float Scale), Entry> all = [];

    /// <summary>One scale of each picture that could be shown while another is drawn.</summary>
    readonly Dictionary<Picture, Entry> latest = [];

    GRContext? card;
    TimeSpan spent;
    long frame, bytes;
    int period;

    /// <param name="card">Where bitmaps are kept, if not in the computer's memory.</param>
    public void BeginFrame(GRContext? card)
    {
        this.card = card;
        frame++;
        spent = default;
        if (bytes > Budget && frame % CleanEvery == 0)
            Clean();
    }

    /// <summary>Lets go of what was not used since the last call: from now on other pictures are needed.</summary>
    public void Forget()
    {
        period++;
        Remove(entry => entry.LastPeriod < period - 1);
    }

    /// <summary>The picture at exactly this scale.</summary>
    public Baked? Now(Picture picture, float scale) => Find(picture, scale) is { } entry ? Use(entry) : null;

    /// <summary>The picture at this scale, or at another one until this is drawn.</summary>
    public Baked? Soon(Picture picture, float scale)
    {
        if (Find(picture, scale) is not { } entry)
            return null;
        if (entry.IsDrawn || !latest.TryGetValue(picture, out var other))
            return Use(entry);
        entry.Order(others);
        return Use(other);
    }

    /// <summary>Lets other threads draw a picture that will soon be seen.</summary>
    /// <returns>Whether it can be shown without a pause; none if nobody has asked for it before.</returns>
    public bool? IsReady(Picture picture, float scale)
    {
        if (Find(picture, scale) is not { } entry)
            return true;
        if (entry.Order(others))
            return null;
        if (!entry.IsDrawn || !entry.IsKept && spent > Ahead)
            return false;
        var begun = Stopwatch.GetTimestamp();
        Use(entry);
        spent += Stopwatch.GetElapsedTime(begun);
        return true;
    }

    public void Dispose() => Remove(_ => true);

    Entry? Find(Picture picture, float scale)
    {
        if (all.TryGetValue((picture, scale), out var entry) || picture.Bounds.Width <= 0 || picture.Bounds.Height <= 0)
            return entry;
        all.Add((picture, scale), entry = new(picture, scale) { LastPeriod = period });
        return entry;
    }

    Baked Use(Entry entry)
    {
        (entry.LastFrame, entry.LastPeriod) = (frame, period);
        var baked = entry.Baked;
        if (entry.IsKept)
            return baked;
        entry.IsKept = true;
        latest[entry.Picture] = entry;
        bytes += baked.Bytes;
        if (card != null)
            baked.MoveTo(card);
        return baked;
    }

    /// <summary>Lets go of what was not seen for the longest time, until a quarter of the room is free.</summary>
    void Clean()
    {
        var room = Budget * 3 / 4;
        var old = all.Values.Where(entry => entry.IsKept).OrderByDescending(entry => entry.LastFrame)
            .SkipWhile(entry => (room -= entry.Baked.Bytes) >= 0 || entry.LastFrame >= frame - 1).ToHashSet();
        Remove(old.Contains);
    }

    void Remove(Predicate<Entry> isOld)
    {
        foreach (var (key, entry) in all)
        {
            if (!isOld(entry))
                continue;
            all.Remove(key);
            if (latest.GetValueOrDefault(key.Picture) == entry)
                latest.Remove(key.Picture);
            if (entry.IsKept)
                bytes -= entry.Baked.Bytes;
            entry.Dispose();
        }
    }

    /// <summary>A picture at one scale. Whichever thread comes first draws it.</summary>
    sealed class Entry(Picture picture, float scale) : IDisposable
    {
        readonly Lazy<Baked> baked = new(() => Baked.Draw(picture, scale));
        bool isOrdered;
        volatile bool isDrawn;

        public Picture Picture => picture;
        public long LastFrame { get; set; }
        public int LastPeriod { get; set; }

        /// <summary>It was used: its bitmap counts, and lies where the window is drawn from.</summary>
        public bool IsKept { get; set; }

        /// <summary>Another thread has drawn it, or nobody has to any more.</summary>
        public bool IsDrawn => isDrawn || IsKept;

        public Baked Baked => baked.Value;

        /// <summary>Lets another thread draw it.</summary>
        /// <returns>Whether that is new.</returns>
        public bool Order(TaskScheduler others)
        {
            if (isOrdered || IsDrawn)
                return false;
            isOrdered = true;
            Task.Factory.StartNew(Draw, CancellationToken.None, TaskCreationOptions.None, others);
            return true;
        }

        void Draw()
        {
            try
            {
                _ = Baked;
            }
            catch (Exception)
            {
                // Whoever uses it meets the same error and reports it.
            }
            isDrawn = true;
        }

        public void Dispose()
        {
            if (baked.IsValueCreated)
                baked.Value.Dispose();
        }
    }
}
