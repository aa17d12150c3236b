namespace CoachHop.Engine.Tests.Data;

public class ContentTests
{
    [Fact]
    public void Texts_are_found_by_path_and_listed_by_folder_in_a_fixed_order()
    {
        var folder = Directory.CreateTempSubdirectory("coachhop-");
        var levels = folder.CreateSubdirectory("Levels").FullName;
        foreach (var name in (string[])["7", "10", "b", "A"])
            File.WriteAllText(Path.Combine(levels, name + ".json"), $"text {name}");
        var content = new Content(folder.FullName);

        Assert.Equal("text 7", content.Text("Levels/7"));
        Assert.Null(content.Text("Levels/8"));
        Assert.Equal([new("Levels/10", "text 10"), new("Levels/7", "text 7"), new("Levels/A", "text A"), new("Levels/b", "text b")],
            content.Texts("Levels"));
        Assert.Empty(content.Texts("Nowhere"));

        folder.Delete(recursive: true);
    }
}
