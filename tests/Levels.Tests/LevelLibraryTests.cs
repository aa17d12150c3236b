/*
 * Checks which files LevelLibrary loads, which it only lists and which make it fail. Each test
 * gets a temporary folder with the vehicles, one level and one board for testers, adds or damages
 * a file and then creates the library, whose constructor does the loading.
 */
namespace CoachHop.Levels.Tests;

public sealed class LevelLibraryTests : IDisposable
{
    readonly string content = Directory.CreateTempSubdirectory("coach-hop-shelf").FullName;

    public LevelLibraryTests()
    {
        // File.Copy doesn't create folders, so this one must exist first.
        Directory.CreateDirectory(Path.Combine(content, "Levels"));
        foreach (var file in (string[])["vehicles.json", "Levels/7.json", "Levels/7.moves", "Levels/3001.json"])
            File.Copy(Path.Combine(LevelLibrary.FindContentFolder()!, file), Path.Combine(content, file));
    }

    public void Dispose() => Directory.Delete(content, recursive: true);

    [Fact]
    public void A_level_file_whose_name_is_not_a_number_is_listed_but_not_loaded()
    {
        File.Copy(Path.Combine(content, "Levels", "7.json"), Path.Combine(content, "Levels", "7 copy.json"));
        var library = new LevelLibrary(content);
        Assert.Equal([7], library.Levels.Keys);
        Assert.Equal(["7 copy.json"], library.IgnoredFiles);
        // The next number follows the highest level, 7. Neither the copy nor the board 3001
        // counts.
        Assert.Equal(8, LevelLibrary.NextId(content));
    }

    [Fact]
    public void A_board_for_testers_is_found_by_its_ID_but_is_not_among_the_levels()
    {
        var library = new LevelLibrary(content);
        // If the board weren't found, the first value would be null and the comparison would fail
        // instead of throwing.
        Assert.Equal((3001, false), (library.Find(3001)?.Design.ID, library.Levels.ContainsKey(3001)));
        Assert.Null(library.Find(3002));
    }

    [Theory]
    [InlineData("vehicles.json")]
    [InlineData("Levels/7.json")]
    [InlineData("Levels/7.moves")]
    public void An_error_names_a_file_that_a_merge_has_broken(string file)
    {
        // The marker is added at the end, so everything before it is still valid and the reader
        // has to notice the rest.
        File.AppendAllText(Path.Combine(content, file), "<<<<<<< HEAD");
        Assert.Contains(Path.GetFileName(file), Assert.Throws<FormatException>(() => new LevelLibrary(content)).Message);
    }

    [Fact]
    public void One_error_names_all_designs_that_cannot_be_built()
    {
        // The two designs have different faults, so loading must go on after the first one for the
        // message to name both.
        File.WriteAllText(Path.Combine(content, "Levels", "8.json"), """{"ID":8,"seatPanelNumber":99}""");
        File.WriteAllText(Path.Combine(content, "Levels", "9.json"), """{"ID":9,"seatData":[{"seatNumber":222}]}""");
        var message = Assert.Throws<FormatException>(() => new LevelLibrary(content)).Message;
        Assert.Contains("8.json can't be used: there is no vehicle 99", message);
        Assert.Contains("9.json can't be used: the seat is on the missing cell 222", message);
    }
}
