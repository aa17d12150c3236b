using System.Runtime.InteropServices;

namespace CoachHop.Desktop;

static partial class LinuxHeap
{
    const int TrimThreshold = -1, Kept = 64 << 20;

    /// <summary>
    /// On Linux, freed memory at the end of the heap goes back to the system at once. A driver that draws without a graphics card needs
    /// the same megabytes in every frame, and would get them page by page each time.
    /// </summary>
    public static void KeepFreed()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = SetOption(TrimThreshold, Kept);
        }
        catch (EntryPointNotFoundException)
        {
            // Not every Linux has this kind of heap.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
