/*
 * Checks that Shelf leaves out a level file without a number as its name, and that it names a
 * broken file in its error. Each test changes a small temporary folder before it creates the
 * shelf, which reads the files at once.
 */
namespace CoachHop.Levels.Tests;

public sealed class ShelfTests : IDisposable
{
    readonly string content = Directory.CreateTempSubdirectory("coach-hop-shelf").FullName;

    public ShelfTests()
    {
        Directory.CreateDirectory(Path.Combine(content, "Levels"));
        foreach (var file in (string[])["vehicles.json", "Levels/7.json", "Levels/7.moves"])
            File.Copy(Path.Combine(Shelf.FindContent()!, file), Path.Combine(content, file));
    }

    public void Dispose() => Directory.Delete(content, recursive: true);

    [Fact]
    public void A_copy_beside_the_levels_is_named_and_left_out()
    {
        File.Copy(Path.Combine(content, "Levels", "7.json"), Path.Combine(content, "Levels", "7 copy.json"));
        var shelf = new Shelf(content);
        Assert.Equal([7], shelf.Levels.Keys);
        Assert.Equal(["7 copy.json"], shelf.Strangers);
        // The copy doesn't count, so the number after 7 is free.
        Assert.Equal(8, Shelf.NextId(content));
    }

    [Theory]
    [InlineData("vehicles.json")]
    [InlineData("Levels/7.json")]
    [InlineData("Levels/7.moves")]
    public void A_file_that_a_merge_has_broken_is_named(string file)
    {
        // Text after the end of the valid content is enough to make loading fail.
        File.AppendAllText(Path.Combine(content, file), "<<<<<<< HEAD");
        Assert.Contains(Path.GetFileName(file), Assert.Throws<FormatException>(() => new Shelf(content)).Message);
    }
}
