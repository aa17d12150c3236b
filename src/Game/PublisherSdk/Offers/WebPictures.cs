using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Pictures from the web, kept as files. They are fetched, read and decoded beside the game.</summary>
static class WebPictures
{
    const string Folder = "OfferAssets";

    static Files Files => World.Current.Files;

    public static bool Has(string url) => Files.Exists(NameOf(url));

    /// <summary>Fetches a picture and keeps it. What is none isn't kept.</summary>
    /// <exception cref="IOException">Nobody sends it, it is no picture, or it can't be kept.</exception>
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

    /// <summary>A picture that is ready to be drawn.</summary>
    /// <exception cref="IOException">It isn't there. A damaged one goes, so that it is fetched anew.</exception>
    public static async Task<SKImage> Load(string url)
    {
        var (files, name) = (Files, NameOf(url));
        if (await Task.Run(() => files.Read(name) is { } bytes ? Decode(bytes) : null) is { } picture)
            return picture;
        files.Delete(name);
        throw new IOException($"The picture is missing: {url}");
    }

    /// <summary>Deletes all that nobody needs any more.</summary>
    public static void KeepOnly(IEnumerable<string> urls)
    {
        var wanted = urls.Select(NameOf).ToHashSet();
        foreach (var name in Files.In(Folder).Where(name => !wanted.Contains(name)).ToList())
            Files.Delete(name);
    }

    public static string NameOf(string url) => $"{Folder}/{Utils.GetFileNameFromUrl(url)}";

    /// <summary>None when it is no picture.</summary>
    static SKImage? Decode(byte[] bytes)
    {
        using var picture = SKImage.FromEncodedData(bytes);
        return picture?.ToRasterImage(ensurePixelData: true);
    }
}
