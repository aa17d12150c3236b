/*
 * Puts a sign for the daily race into the menu and opens the page that fits the race's state.
 * OnMenuBuilt settles the race, dresses the sign and queues a popup where one is due, while Open
 * reads the state again when it's called. No state is kept here: the pages read Race, and joining
 * or claiming changes it and then asks for a rebuild of the menu, so that the sign follows.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>Shows the daily race in the menu: the sign that opens it, the invitation, the track, and the result with its chest.</summary>
public static class RacePage
{
    const string LessonKey = "RaceTutorial";

    public static void OnMenuBuilt()
    {
        // Must come before the state is read. A race that is over would otherwise still count as
        // running, and the zero delay below would ask for a rebuild at once.
        Race.Settle();
        if (Race.State == RaceState.None)
            return;
        var sign = MenuSigns.Add("race", Icon.Bus, Tone.Blue, Open).WithTitle("Daily race");
        switch (Race.State)
        {
            case RaceState.Offered:
                sign.WithText(() => "Race!").Introduce(LessonKey, "Race against four others!");
                // The invitation doesn't open by itself until the lesson flag is set, which
                // joining a race does. The mark is only looked up here. Invite sets it when its
                // turn comes, so an invitation that was queued twice opens once.
                if (World.Current.Preferences.GetFlag(LessonKey) && !ThisRun.IsMarked("race"))
                    MainAnimation.instance!.AddFunction(Invite, PopupOrder.Invitation);
                break;
            case RaceState.Running:
                // The sign gets the latest possible end, but the rebuild follows the actual one.
                // If a race lasts 8 hours and the third rival arrives after 5, the sign starts at
                // 8 hours and the rebuild comes after 5.
                sign.WithTimeLeft(Race.MaxTimeLeft).WithRank(() => Race.Place);
                // The race ends early when a third rival reaches the goal. The menu is rebuilt then.
                Tween.Call(Math.Max(0, Race.TimeLeft.TotalSeconds), MainAnimation.instance!.RebuildLater, sign).RealTime();
                break;
            case RaceState.Finished:
                sign.WithText(() => "Finished").WithCount(() => 1);
                MainAnimation.instance!.AddFunction(Open, PopupOrder.Result);
                break;
            case RaceState.Waiting:
                sign.WithTimeLeft(Race.WaitTimeLeft);
                break;
        }
    }

    static void Open()
    {
        switch (Race.State)
        {
            case RaceState.Offered: OpenStart(); break;
            case RaceState.Running: OpenRace(); break;
            case RaceState.Finished: OpenResult(); break;
            case RaceState.Waiting: OpenPause(); break;
        }
    }

    static void Invite()
    {
        if (ThisRun.TryMarkFirstTime("race"))
            OpenStart();
    }

    static void OpenStart()
    {
        var page = Ui.Page("Daily race", Tone.Blue, Tone.Orange);
        foreach (var (x, y, tone) in ((float, float, Tone)[])[(-250, 66, Tone.Red), (250, 66, Tone.Purple), (0, 6, Tone.Green)])
            Ui.Picture(page.PictureArea, Coaches.Thumbnail(tone, 430)).At(x, y);
        Ui.Label(page.Body, $"Be one of the first three to win {Race.Goal} levels!", 48, maxWidth: 700);
        ShowChests(page.Body);
        // Race.Join overwrites the stored times and wins without checking the state, so this page
        // belongs to the offered state. It has to run before OpenRace, which reads the new race.
        var join = Ui.Button(page.Body, "Join", Tone.Green, () =>
        {
            page.Close();
            Race.Join();
            World.Current.Preferences.SetFlag(LessonKey, true);
            MainAnimation.instance!.RebuildLater();
            OpenRace();
        }, 560, 168);
        if (Race.GiftMinutes > 0)
            Rewards.ShowGift(join, Race.GiftMinutes);
        page.Open();
    }

    static void OpenRace()
    {
        var page = Ui.Page("Daily race", Tone.Blue, Tone.Orange);
        Ui.Countdown(page.Body, () => Race.MaxTimeLeft);
        RaceTrack.Build(page.Body);
        ShowChests(page.Body);
        Ui.Button(page.Body, Icon.Info, Tone.Blue, Explain, 100).At(-10, -70, 0, 1);
        page.Open();
    }

    static void Explain() => Ui.Explain(Tone.Blue, Tone.Orange,
        (Icon.Bus, $"Every win moves your coach ahead. It takes {Race.Goal} to finish."),
        (Icon.Clock, "The others drive on while you are away."),
        (Icon.Chest, "The first three get a chest, and then the race is over."));

    static void OpenResult()
    {
        // Place and success are read before the claim. After it, Race.Chests follows today's
        // settings instead of those of the day of joining, so HasWon could change once midnight
        // has passed.
        var place = Race.Place;
        var ordinal = Rivals.OrdinalOf(place);
        var hasWon = Race.HasWon;
        var page = Ui.Page(hasWon ? $"{ordinal} place!" : "The race is over", Tone.Blue, Tone.Orange, canClose: false);
        if (hasWon)
            page.AddRays(Tone.Yellow.Light);
        RaceTrack.Build(page.Body);
        // A player who is short of the goal but among the first three can only have run out of
        // time, since three rivals at the goal would push them to fourth. With 9 wins and just one
        // rival ahead, the page says "Time's up."
        var reason = place > 3 ? $"You finished {ordinal}." : "Time's up.";
        var text = hasWon ? $"Congratulations, you finished {ordinal}!" : $"{reason} Better luck next time!";
        Ui.Label(page.Body, text, 42, maxWidth: 800);
        Ui.Button(page.Body, hasWon ? "Open the chest" : "Continue", Tone.Green, () =>
        {
            page.Close();
            var prize = Race.Claim();
            MainAnimation.instance!.RebuildLater();
            if (hasWon)
                RewardPage.Open(prize, KindOf(place));
        }, 620, 168).Owner.PopUp(2);
        page.Open();
    }

    static void OpenPause()
    {
        var page = Ui.Page("Daily race", Tone.Blue, Tone.Orange);
        Ui.Icon(page.PictureArea, Icon.Calendar, 300).At(0, 16);
        Ui.Label(page.Body, "The next race starts tomorrow.", 48);
        Ui.Countdown(page.Body, () => Race.WaitTimeLeft);
        Ui.Button(page.Body, "Continue", Tone.Green, page.Close, 560);
        page.Open();
    }

    /// <summary>Shows the chests for the first three places, with the best one in the middle.</summary>
    static void ShowChests(SceneObject parent)
    {
        var row = Ui.Row(parent, 36);
        var chests = Race.Chests;
        foreach (var place in (int[])[2, 1, 3])
        {
            // The settings may hold fewer than three chests. With two, the row shows the second
            // and the first place only.
            if (chests.ElementAtOrDefault(place - 1) is not { } chest)
                continue;
            var cell = Ui.Grid(row, 1, place == 1 ? 210 : 170);
            Rewards.Chest(cell, chest, RewardState.Plain, Rivals.OrdinalOf(place), () => { }, KindOf(place));
        }
    }

    /// <summary>
    /// A better place gives a higher kind: 2 for the first, 1 for the second, 0 for the third. The
    /// preview and the result share this, so that the opened chest matches the one shown.
    /// </summary>
    static int KindOf(int place) => 3 - place;
}
