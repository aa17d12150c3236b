using System.Runtime.InteropServices;

namespace CoachHop.Desktop;

static partial class LinuxHeap
{
    const int TrimThresholdOption = -1, MapThresholdOption = -3, MaxHeapsOption = -8;
    const int Kept = 64 << 20, Largest = 32 << 20;

    /// <summary>
    /// Makes the program keep freed memory on Linux, so that it can use the memory again. By default, large blocks and the end of the heap
    /// go back to the system immediately, and threads have separate heaps. Bitmaps need the same megabytes again and again, and so does a
    /// driver that draws without a graphics card. They would have to get that memory from the system each time, page by page.
    /// </summary>
    public static void KeepFreed()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = SetOption(TrimThresholdOption, Kept);
            _ = SetOption(MapThresholdOption, Largest);
            _ = SetOption(MaxHeapsOption, 1);
        }
        catch (EntryPointNotFoundException)
        {
            // Some Linux systems have another kind of heap, without this function.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
