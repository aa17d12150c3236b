/*
 * Tests reading content and writing files against real temporary folders, which each test creates
 * and deletes at its end. Content gives texts by path without their extension, lists folders, and
 * turns JSON into shared records. Files is tested both with and without a folder, and must behave
 * alike in the two cases.
 */
namespace CoachHop.Engine.Tests.Data;

public class ContentTests
{
    [Fact]
    public void Texts_are_found_by_path_and_listed_by_folder_in_a_fixed_order()
    {
        var folder = Directory.CreateTempSubdirectory("coachhop-");
        var levels = folder.CreateSubdirectory("Levels").FullName;
        // The files are created out of order, so the list below can't just repeat the order of
        // creation. Names are compared as text, which puts "10" before "7".
        foreach (var name in (string[])["7", "10", "b", "A"])
            File.WriteAllText(Path.Combine(levels, name + ".json"), $"text {name}");
        var content = new Content(folder.FullName);

        Assert.Equal("text 7", content.ReadText("Levels/7"));
        // A missing text gives null, but a missing folder gives an empty list.
        Assert.Null(content.ReadText("Levels/8"));
        Assert.Equal([new("Levels/10", "text 10"), new("Levels/7", "text 7"), new("Levels/A", "text A"), new("Levels/b", "text b")],
            content.ReadFolder("Levels"));
        Assert.Empty(content.ReadFolder("Nowhere"));

        folder.Delete(recursive: true);
    }

    [Fact]
    public void A_text_that_another_program_locks_for_a_moment_is_still_read()
    {
        var folder = Directory.CreateTempSubdirectory("coachhop-");
        var file = folder.CreateSubdirectory("Levels").FullName + "/7.json";
        File.WriteAllText(file, "text 7");
        // Both ways of reading get a lock and a Content of their own, so the second can't profit
        // from what the first has read.
        foreach (var read in (Func<Content, string?>[])[content => content.ReadText("Levels/7"),
            content => content.ReadFolder("Levels")[0].Text])
        {
            // FileShare.None makes other attempts to open the file fail until the stream is
            // disposed, about 100 ms later. The read below begins meanwhile and succeeds only if
            // it tries again for long enough.
            var held = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.None);
            // A separate thread releases the file. While many tests are running, a task could do so too late.
            new Thread(() =>
            {
                Thread.Sleep(100);
                held.Dispose();
            }).Start();
            Assert.Equal("text 7", read(new(folder.FullName)));
        }
        folder.Delete(recursive: true);
    }

    public sealed class Offer
    {
        /// <summary>
        /// The default shows whether a value came from the text: "Offer.json" doesn't name this
        /// field, so it stays 20.
        /// </summary>
        public int startLevel = 20;
        public List<int> days = [];
    }

    [Fact]
    public void A_record_is_read_once_and_shared_and_a_broken_one_keeps_its_defaults()
    {
        var folder = Directory.CreateTempSubdirectory("coachhop-");
        File.WriteAllText(Path.Combine(folder.FullName, "Offer.json"), """{"days":[1,5]}""");
        // The text breaks off after a readable startLevel of 7. The record must still have 20, so
        // nothing of a broken text is taken over.
        File.WriteAllText(Path.Combine(folder.FullName, "Broken.json"), """{"startLevel":7,"days":""");
        using var test = new TestWorld(content: new(folder.FullName));
        var content = test.World.Content;

        var offer = content.GetRecord<Offer>("Offer");
        Assert.Equal((20, "1 5"), (offer.startLevel, string.Join(' ', offer.days)));
        // Callers get the same object, so a change that one makes to it is seen by the others.
        Assert.Same(offer, content.GetRecord<Offer>("Offer"));

        test.ExpectError("Broken");
        Assert.Equal(20, content.GetRecord<Offer>("Broken").startLevel);
        test.ExpectError("Missing");
        Assert.Equal(20, content.GetRecord<Offer>("Missing").startLevel);

        folder.Delete(recursive: true);
    }

    [Fact]
    public void Files_can_be_overwritten_and_deleted_but_not_written_outside_their_folder()
    {
        var folder = Directory.CreateTempSubdirectory("coachhop-");
        foreach (var files in (Files[])[new(), new(folder.FullName)])
        {
            Assert.Null(files.ReadText("notes"));
            files.WriteText("notes", "one");
            files.WriteText("notes", "twö");
            // Nobody has created "Pictures" before, so writing must create the folder too.
            files.Write("Pictures/7", [1, 2]);
            Assert.Equal(("twö", 2), (files.ReadText("notes"), files.Read("Pictures/7")!.Length));
            files.Delete("notes");
            Assert.False(files.Exists("notes"));
        }
        Assert.Throws<ArgumentException>(() => new Files(folder.FullName).WriteText("../notes", ""));
        // Besides the deleted notes, this also rules out that writing leaves temporary files
        // behind.
        Assert.Equal(["7"], Directory.GetFiles(folder.FullName, "*", SearchOption.AllDirectories).Select(Path.GetFileName));
        folder.Delete(recursive: true);
    }
}
