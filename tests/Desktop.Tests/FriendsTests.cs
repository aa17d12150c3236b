using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Server.Tests;
using SkiaSharp;

namespace CoachHop.Desktop.Tests;

/// <summary>
/// Plays two real games with a real server, each in a process of its own. The test taps and types as players do, and checks the games'
/// windows and stored progress.
/// </summary>
public sealed class FriendsTests : IDisposable
{
    const string Greeting = "שלום Ben 👋";

    readonly RunningServer server = new();

    public static bool HasScreen => VirtualScreen.IsAvailable;

    public void Dispose() => server.Dispose();

    [Fact(SkipUnless = nameof(HasScreen), Skip = "Needs Xvfb and xdotool")]
    public void Two_friends_can_chat_and_give_lives_even_if_a_game_and_the_server_are_killed()
    {
        using Player anna = new(Prepare), ben = new(stored =>
        {
            Prepare(stored);
            stored.SetFlag("firstHeartStart", true);
            stored.SetInt("Heart", 0);
            stored.SetMoment("heartTime", DateTime.UtcNow.AddMinutes(30));
        });
        anna.Start();
        ben.Start();
        Parallel.Invoke(() => Join(anna, "Anna"), () => Join(ben, "Ben"));

        anna.Tap(372, 273, () => IsLight(anna, 55, 860), "the page for a new team");
        WriteAt(anna, 270, 545, "Back Row");
        anna.Tap(270, 817, () => HasTeam(anna), "Anna's team");
        WriteAt(ben, 140, 273, "back");
        ben.Tap(433, 354, () => HasTeam(ben), "Ben in Anna's team");

        ben.Tap(50, 807, () => Sees(ben, chat => chat.OwnPleas.Count == 1), "Ben's request");
        SKRectI plea = default;
        anna.WaitUntil(() => Sees(anna, chat => (plea = chat.TheirPleas.FirstOrDefault()) != default), "Ben's request in Anna's window");
        anna.Tap(423, plea.MidY, () => ben.Stored("Heart") == 1, "Anna's life");
        anna.Tap(270, 807);
        anna.Repeat(() =>
        {
            anna.Write("", "ctrl+a");
            anna.Write(Greeting);
        }, () => Sees(anna, chat => chat.Writes("שלום Ben")), "the greeting");
        anna.Write("", "Return");
        ben.WaitUntil(() => Sees(ben, ReadsGreeting), "Anna's line");

        ben.Start();
        OpenTab(ben, 470, () => Sees(ben, ReadsGreeting), "the chat after a new start");
        Assert.Equal(1, ben.Stored("Heart"));

        server.Kill();
        anna.Write("Are you there?", "Return");
        anna.WaitUntil(() => Sees(anna, chat => chat.OnTheirWay.Count == 1), "a line on its way");
        server.Start();
        anna.WaitUntil(() => Sees(anna, chat => (chat.Own.Count, chat.OnTheirWay.Count) == (2, 0)), "a line that has arrived");
        ben.WaitUntil(() => Sees(ben, chat => chat.Theirs.Count == 2 && chat.Reads("Are you there?", chat.Theirs[1])), "the same in Ben's window");
        // If the server had received Anna's message twice, the second copy would appear before Ben's answer.
        WriteAt(ben, 270, 807, "Yes", "Return");
        anna.WaitUntil(() => Sees(anna, chat => (chat.Theirs.Count, chat.Own.Count) == (1, 2)), "Ben's answer below two lines");
        ben.WaitUntil(() => Sees(ben, chat => (chat.Theirs.Count, chat.Own.Count) == (2, 1)), "the same three lines in Ben's window");
        Assert.Equal(1, ben.Stored("Heart"));
    }

    /// <summary>Sets the player's level so low that no event has begun yet.</summary>
    static void Prepare(Preferences stored) => stored.SetInt("LEVEL", 12);

    void Join(Player player, string name)
    {
        OpenTab(player, 270, () => IsBlue(player, 215, 945), "the boards");
        // On a busy computer, an earlier tap on the menu's tab may take effect late, and show the leaderboard of players again. So the taps
        // on "Teams" and on the text field are both repeated.
        player.Repeat(() =>
        {
            player.Tap(425, 104);
            player.Tap(195, 686);
        }, () => IsLight(player, 40, 600) && HasCaret(player, 686), "the field for an invitation");
        player.Write(server.Invitation);
        player.Tap(432, 684, () => player.StoredText("Friends_Invitation") != "", "the server");
        WriteAt(player, 270, 464, name);
        player.Repeat(() => player.Write("", "Return"), () => IsBlue(player, 420, 945), "the tab for teams");
    }

    static void OpenTab(Player player, int x, Func<bool> effect, string what) => player.Repeat(() => player.TapTab(x), effect, what);

    /// <summary>Taps a text field until its caret appears, and then types into it.</summary>
    static void WriteAt(Player player, int x, int y, string text, string key = "")
    {
        player.Tap(x, y, () => HasCaret(player, y), $"the field for \"{text}\"");
        player.Write(text, key);
    }

    static bool ReadsGreeting(ChatWindow chat) => chat.Theirs is [var line] && chat.Reads("שלום Ben", line);

    static bool HasTeam(Player player) => player.StoredText("Team_Mine").Contains("Back Row");

    static bool Sees(Player player, Func<ChatWindow, bool> holds)
    {
        using var chat = new ChatWindow(player);
        return holds(chat);
    }

    static bool IsLight(Player player, int x, int y) => ColorAt(player, x, y) is { Red: > 240, Green: > 220, Blue: > 180 };

    /// <summary>Whether a pixel has the blue of the open tab.</summary>
    static bool IsBlue(Player player, int x, int y) => ColorAt(player, x, y) is { Red: < 60, Green: > 130 and < 170, Blue: > 235 };

    /// <summary>Whether the caret can be seen at this height, near the beginning of a text field.</summary>
    static bool HasCaret(Player player, int y)
    {
        using var window = player.See();
        return Enumerable.Range(40, 100).Any(x => Player.IsCaret(window.GetPixel(x, y)));
    }

    static SKColor ColorAt(Player player, int x, int y)
    {
        using var window = player.See();
        return window.GetPixel(x, y);
    }
}
