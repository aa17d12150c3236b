using CoachHop.Disk;

namespace CoachHop.Services;

/// <summary>Writes files completely or not at all. Only their owner may read them; on Windows, that depends on the folder.</summary>
public static class PrivateFile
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
            // Otherwise the file could be empty after a power cut.
            file.Flush(flushToDisk: true);
        }
        File.Move(made, path, overwrite: true);
    });
}
