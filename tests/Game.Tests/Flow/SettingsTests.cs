/*
 * Changes settings and writes to support with the taps of a player, and then reads the effects
 * from the sound, the stored values, the running level and the link that would be opened.
 */
using CoachHop.Art;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tests.Flow;

public sealed class SettingsTests : IDisposable
{
    readonly MenuWorld game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Taps the switch inside the named row, not the row itself.
    /// </summary>
    void Switch(string name) => game.Test.Tap(game.Test.Find(name).Child("Switch")!);

    [Fact]
    public void Changed_settings_apply_immediately_and_in_the_next_level()
    {
        game.OpenMenu();
        game.WaitForTouch();
        game.Test.Run(1);
        game.Test.Tap("Settings");
        game.Test.Run(0.6);
        // All three settings are at their defaults here, so one tap turns sound and vibration off
        // and the symbols on.
        Switch("Sound");
        Switch("Vibration");
        Switch("Colour symbols");
        var sound = game.Test.World.Sound;
        Assert.Equal((0f, false), (sound.Volume, sound.Haptics.IsEnabled));

        game.Test.Tap("Close");
        game.Test.Run(0.6);
        game.Test.Tap("Play");
        game.Test.Run(1);
        Assert.True(Manager.instance!.BlindMode());
        game.Test.Tap("Pause");
        game.Test.Run(0.6);
        game.Test.Tap("Sound");
        // The pause page changes the same stored setting as the menu: sound is back on, while
        // vibration stays off.
        Assert.Equal((1f, 1, 0), (sound.Volume, game.Stored.GetInt("Sound"), game.Stored.GetInt("Vibration")));
    }

    [Fact]
    public void A_mail_to_support_contains_the_level_of_the_player()
    {
        game.OpenMenu(level: 12);
        game.WaitForTouch();
        var link = "";
        // The link doesn't open, as on a computer without a mail program.
        game.Test.World.OpenLink = opened => (link = opened) == "";
        game.Test.Tap("Settings");
        game.Test.Run(0.6);
        game.Test.Tap("Contact us");
        Assert.StartsWith("mailto:", link);
        // In a mailto link, spaces have to be written as %20, because mail programs may show a
        // plus sign literally.
        Assert.DoesNotContain(' ', link);
        Assert.DoesNotContain('+', link);
        Assert.Contains("Level: 12\n", Uri.UnescapeDataString(link).ReplaceLineEndings("\n"));
        Assert.Equal("That didn't open", Ui.TopPage!.Title!.Text);
    }
}
