using System.Runtime.InteropServices;

namespace CoachHop.Desktop;

static partial class LinuxHeap
{
    const int TrimThreshold = -1, MapThreshold = -3, MostHeaps = -8;
    const int Kept = 64 << 20, Largest = 32 << 20;

    /// <summary>
    /// On Linux, freed memory goes back to the system at once if it was large or lies at the end of the heap, and each thread has a heap of
    /// its own. Pictures, and a driver that draws without a graphics card, need the same megabytes again and again, and would get them page
    /// by page each time.
    /// </summary>
    public static void KeepFreed()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = SetOption(TrimThreshold, Kept);
            _ = SetOption(MapThreshold, Largest);
            _ = SetOption(MostHeaps, 1);
        }
        catch (EntryPointNotFoundException)
        {
            // Not every Linux has this kind of heap.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
