using CoachHop.Disk;

namespace CoachHop.Services;

/// <summary>Files that only their owner may read. Each is there as a whole or not at all.</summary>
public static class OwnFile
{
    public static void Write(string path, byte[] bytes) => FileRetry.Run(() =>
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        var made = path + ".new";
        File.Delete(made);
        using (var file = new FileStream(made, options))
        {
            file.Write(bytes);
            // After a power cut, the name could else be there without the bytes.
            file.Flush(flushToDisk: true);
        }
        File.Move(made, path, overwrite: true);
    });
}
