using System.Diagnostics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Makes bitmaps of pictures and keeps those that were used lately. The game's own thread draws a picture only if the current frame needs
/// it immediately. Other threads draw the rest.
/// </summary>
sealed class Baker : IDisposable
{
    const long Budget = 192L << 20;

    /// <summary>Frames between two checks of how much memory the bitmaps use.</summary>
    const int CleanEvery = 60;

    /// <summary>
    /// Once a frame has spent this time on moving bitmaps to the graphics card in advance, the others wait for later frames.
    /// </summary>
    static readonly TimeSpan UploadBudget = TimeSpan.FromMilliseconds(3);

    /// <summary>
    /// Number of threads that draw pictures in advance. More threads would slow down the frames that the player sees meanwhile.
    /// </summary>
    const int Threads = 2;

    readonly TaskScheduler backgroundScheduler = new ConcurrentExclusiveSchedulerPair(TaskScheduler.Default, Threads).ConcurrentScheduler;
    readonly Dictionary<(Picture Picture, float Scale), Entry> all = [];

    /// <summary>
    /// For each picture, one of its finished bitmaps. It is shown while the same picture is being drawn at another scale.
    /// </summary>
    readonly Dictionary<Picture, Entry> latest = [];

    GRContext? gpu;
    TimeSpan spent;
    long frame, bytes;
    int period;

    /// <param name="gpu">The graphics card that keeps the bitmaps. If null, they stay in the computer's memory.</param>
    public void BeginFrame(GRContext? gpu)
    {
        this.gpu = gpu;
        frame++;
        spent = default;
        if (bytes > Budget && frame % CleanEvery == 0)
            Clean();
    }

    /// <summary>
    /// Frees bitmaps that haven't been used since the last call. Call this when the game begins to need other pictures, for example in a
    /// new scene.
    /// </summary>
    public void FreeUnused()
    {
        period++;
        Remove(entry => entry.LastPeriod < period - 1);
    }

    /// <summary>Returns the picture's bitmap at this scale, and draws it first if necessary. Null if the picture is empty.</summary>
    public BakedPicture? GetExact(Picture picture, float scale) => Find(picture, scale) is { } entry ? Use(entry) : null;

    /// <summary>
    /// Returns the picture's bitmap at this scale. If that isn't ready, other threads draw it, and a bitmap at another scale is returned
    /// meanwhile. If there is no other bitmap either, this method draws the right one immediately. Null if the picture is empty.
    /// </summary>
    public BakedPicture? GetOrSubstitute(Picture picture, float scale)
    {
        if (Find(picture, scale) is not { } entry)
            return null;
        if (entry.IsDrawn || !latest.TryGetValue(picture, out var other))
            return Use(entry);
        entry.TryOrderDrawing(backgroundScheduler);
        return Use(other);
    }

    /// <summary>Makes other threads draw a picture that will soon be seen.</summary>
    /// <returns>Whether the picture can be shown without a pause. Null if this call was the first to ask for it.</returns>
    public bool? TryPrepare(Picture picture, float scale)
    {
        if (Find(picture, scale) is not { } entry)
            return true;
        if (entry.TryOrderDrawing(backgroundScheduler))
            return null;
        if (!entry.IsDrawn || (!entry.WasUsed && spent > UploadBudget))
            return false;
        var begun = Stopwatch.GetTimestamp();
        Use(entry);
        spent += Stopwatch.GetElapsedTime(begun);
        return true;
    }

    public void Dispose() => Remove(_ => true);

    Entry? Find(Picture picture, float scale)
    {
        if (all.TryGetValue((picture, scale), out var known))
            return known;
        if (picture.Bounds.Width <= 0 || picture.Bounds.Height <= 0)
            return null;
        var entry = new Entry(picture, scale) { LastPeriod = period };
        all.Add((picture, scale), entry);
        return entry;
    }

    BakedPicture Use(Entry entry)
    {
        entry.LastFrame = frame;
        entry.LastPeriod = period;
        var baked = entry.Baked;
        if (entry.WasUsed)
            return baked;
        entry.WasUsed = true;
        latest[entry.Picture] = entry;
        bytes += baked.Bytes;
        if (gpu != null)
            baked.MoveTo(gpu);
        return baked;
    }

    /// <summary>
    /// Frees the bitmaps that have been unused for longest, until a quarter of the bitmaps' memory budget is free. Bitmaps that the last
    /// frame used stay.
    /// </summary>
    void Clean()
    {
        var room = Budget * 3 / 4;
        var old = new HashSet<Entry>();
        foreach (var entry in all.Values.Where(entry => entry.WasUsed).OrderByDescending(entry => entry.LastFrame))
        {
            room -= entry.Baked.Bytes;
            if (room < 0 && entry.LastFrame < frame - 1)
                old.Add(entry);
        }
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
            if (entry.WasUsed)
                bytes -= entry.Baked.Bytes;
            entry.Dispose();
        }
    }

    /// <summary>A picture at one scale. It is drawn by the first thread that needs the bitmap.</summary>
    sealed class Entry(Picture picture, float scale) : IDisposable
    {
        readonly Lazy<BakedPicture> baked = new(() => BakedPicture.Draw(picture, scale));
        bool isOrdered;
        volatile bool isDrawn;

        public Picture Picture => picture;
        public long LastFrame { get; set; }
        public int LastPeriod { get; set; }

        /// <summary>
        /// Whether the bitmap has been used. From then on, it counts towards the memory budget and, if possible, is on the graphics card.
        /// </summary>
        public bool WasUsed { get; set; }

        /// <summary>Whether the bitmap has been drawn, or another thread has tried to draw it and failed.</summary>
        public bool IsDrawn => isDrawn || WasUsed;

        public BakedPicture Baked => baked.Value;

        /// <summary>Makes another thread draw the bitmap, unless that has been ordered or done before.</summary>
        /// <returns>Whether this call has ordered the drawing.</returns>
        public bool TryOrderDrawing(TaskScheduler others)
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
                // The same error appears again when the bitmap is to be used, and is reported then.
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
