/*
 * Two clients share this process, a test world for the friend and a hidden window for the player,
 * while the chat server runs as a process of its own. Run starts the server, lets the friend
 * create a team and the player join it, then hands both clients to Measure. There, Say sends a
 * line as the friend and calls RunBoth, which advances both games in real time, until the player's
 * game has the line. The data folders of the server and both clients lie in one temporary folder.
 */
using System.Diagnostics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Scenes;
using CoachHop.Game.Social;

namespace CoachHop.Desktop;

/// <summary>
/// Starts a real friends' server. Measures how soon the player sees a friend's chat message, and how long a frame of a level takes when a
/// message arrives.
/// </summary>
static class FriendsBenchmark
{
    const int Lines = 9, Frames = 150;

    static readonly TimeSpan frameTime = TimeSpan.FromSeconds(1 / 60.0);

    public static void Run()
    {
        var folder = Directory.CreateTempSubdirectory("benchmark").FullName;
        using var server = StartServer(folder, out var invitation);
        try
        {
            using var home = new HomeServices(Directory.CreateDirectory(Path.Combine(folder, "friend")).FullName);
            using var friend = new TestWorld { StartTime = DateTime.UtcNow };
            AllScenes.Register(friend.World);
            Open(friend, home, invitation);
            friend.Await(Teams.Create(new("Back Row", 0, "", TeamType.Open, 0)));

            using var ownHome = new HomeServices(Directory.CreateDirectory(Path.Combine(folder, "game")).FullName);
            using var game = new HiddenGame(540, 960);
            game.Test.StartTime = DateTime.UtcNow;
            Open(game.Test, ownHome, invitation);
            // Run has created just one team on this new server, so the first suggestion is taken
            // to be that one.
            game.Test.Await(Teams.Join(game.Test.Await(Teams.FetchSuggestions()).Data![0]));
            Measure(game, friend);
        }
        finally
        {
            // The clients declared in the try block are disposed by now. "dotnet run" starts the
            // server as a child process, so the whole tree has to end, and the folder is deleted
            // only after that because a running server could still use its files.
            server.Kill(entireProcessTree: true);
            server.WaitForExit();
            Directory.Delete(folder, recursive: true);
        }
    }

    static Process StartServer(string folder, out string invitation)
    {
        var project = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../../../../Server"));
        if (!Directory.Exists(project))
            throw new NotSupportedException("Friends can't be measured: there is no server beside the game.");
        var server = Process.Start(new ProcessStartInfo(
            "dotnet", ["run", "-c", "Release", "--project", project, "--", "--port", "0", "--folder", Path.Combine(folder, "server")])
        {
            RedirectStandardOutput = true
        })!;
        // "dotnet run" may print other lines first, so this reads on until a line can be
        // understood as an invitation. ReadLine returns null once the output has ended, and then
        // no invitation can come.
        do
            invitation = server.StandardOutput.ReadLine() ?? throw new NotSupportedException("Friends can't be measured: the server doesn't start.");
        while (ServerInvitation.Read(invitation) == null);
        return server;
    }

    static void Open(TestWorld test, HomeServices home, string invitation)
    {
        home.Connect(test.World);
        test.World.Preferences.SetInt("LEVEL", 12);
        Lessons.SkipAll();
        test.Open("Launch");
        test.Run(4);
        test.WaitUntil(() => SocialPlayer.Me.socialId != "", "The player's name");
        test.Await(FriendServerClient.Join(invitation));
    }

    static void Measure(HiddenGame game, TestWorld friend)
    {
        game.Test.Open("Main");
        RunBoth(120);
        MenuTabs.instance!.GoTo(MenuTab.Teams);
        game.Test.WaitUntil(() => TeamChat.IsConnected, "The chat");
        RunBoth(60);
        // Select is lazy: each line is sent only when the median asks for its time, one after the
        // other. The same holds for both queries over frames below, so moving a call of Median
        // also moves the measurement.
        var times = Enumerable.Range(0, Lines).Select(i => Say($"Line {i}", () => IsSeen($"Line {i}")).Seconds);
        BenchmarkTable.PrintRow("a friend's line is seen after", BenchmarkTable.Median(times) * 1000, "ms", 200);

        StagedLevelControl.instance!.SetGameData([Assets.LevelTable.timerDataList[0].orjinalLevelID], 600);
        game.World.Scenes.Load("Game");
        RunBoth(600);
        var frames = Enumerable.Range(0, Frames).Select(_ => RunBoth(1));
        BenchmarkTable.PrintRow("frame of a level", BenchmarkTable.Median(frames), "ms", 16.7);
        var framesWithLine = Enumerable.Range(0, Lines).Select(MeasureArrival);
        BenchmarkTable.PrintRow("one in which a friend's line arrives", BenchmarkTable.Median(framesWithLine), "ms", 16.7);

        bool IsSeen(string text) => game.World.FindAll<Label>().Any(label => label.Text == text && label.IsActiveInTree)
            && !game.World.Any<WhenDrawn>(_ => true);

        // Returns the milliseconds of the frame in which the number of lines grew. The count is
        // read before the friend speaks, so that the new line can't be included in it.
        double MeasureArrival(int i)
        {
            var count = TeamChat.Lines.Count;
            return Say($"And {i}", () => TeamChat.Lines.Count > count).Frame;
        }

        (double Seconds, double Frame) Say(string text, Func<bool> isThere)
        {
            // The seconds run from before the sending and include the friend's frames and the
            // pauses in RunBoth. The second result is only the player's last frame, the one after
            // which the condition held.
            var begun = Stopwatch.GetTimestamp();
            var last = 0.0;
            using (friend.World.Enter())
                TeamChat.Say(text);
            while (!isThere())
                last = RunBoth(1);
            return (Stopwatch.GetElapsedTime(begun).TotalSeconds, last);
        }

        // Runs the player's game and the friend's game at their normal speed of 60 frames a second.
        double RunBoth(int frames)
        {
            var last = 0.0;
            for (var i = 0; i < frames; i++)
            {
                var begun = Stopwatch.GetTimestamp();
                friend.RunFrame();
                last = game.RunFrame();
                // If the friend's frame takes 2 ms and the player's 5 ms, about 9.7 of the 16.7 ms
                // are left to sleep, and 5 is returned. After a slower pair there is no pause, as
                // Thread.Sleep doesn't accept negative times as a duration.
                if (frameTime - Stopwatch.GetElapsedTime(begun) is { Ticks: > 0 } rest)
                    Thread.Sleep(rest);
            }
            return last;
        }
    }
}
