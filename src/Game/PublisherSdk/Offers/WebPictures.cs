using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Downloads pictures from the web, and keeps them as files. The game goes on while they are downloaded, read and decoded.
/// </summary>
static class WebPictures
{
    const string Folder = "OfferAssets";

    static Files Files => World.Current.Files;

    public static bool Has(string url) => Files.Exists(NameOf(url));

    /// <summary>Downloads a picture and stores it. Anything that isn't a picture isn't stored.</summary>
    /// <exception cref="IOException">The picture can't be downloaded or stored, or the answer isn't a picture.</exception>
    public static async Task DownloadTexture(string url)
    {
        var reply = await World.Current.Web.Send(new(HttpMethod.Get, url));
        if (!reply.IsSuccess)
            throw new IOException($"{url}: {reply.Status}");
        var name = NameOf(url);
        await Files.WriteLater(name, () =>
        {
            using var picture = Decode(reply.Body) ?? throw new IOException("Failed to download the texture");
            using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
            return data.ToArray();
        });
    }

    /// <summary>Loads a stored picture, ready to be drawn.</summary>
    /// <exception cref="IOException">
    /// The picture is missing or damaged. A damaged file is deleted, so that the picture can be downloaded again.
    /// </exception>
    public static async Task<SKImage> Load(string url)
    {
        var files = Files;
        var name = NameOf(url);
        var picture = await Task.Run(() => files.Read(name) is { } bytes ? Decode(bytes) : null);
        if (picture != null)
            return picture;
        files.Delete(name);
        throw new IOException($"The picture is missing: {url}");
    }

    /// <summary>Deletes all stored pictures except those from these addresses.</summary>
    public static void KeepOnly(IEnumerable<string> urls)
    {
        var wanted = urls.Select(NameOf).ToHashSet();
        foreach (var name in Files.ListNames(Folder).Where(name => !wanted.Contains(name)).ToList())
            Files.Delete(name);
    }

    public static string NameOf(string url) => $"{Folder}/{Utils.GetFileNameFromUrl(url)}";

    /// <summary>Returns null if the bytes aren't a picture.</summary>
    static SKImage? Decode(byte[] bytes)
    {
        using var picture = SKImage.FromEncodedData(bytes);
        return picture?.ToRasterImage(ensurePixelData: true);
    }
}
