/*
 * Builds gallery pages from real user interface elements instead of loose pictures. PageOfElements
 * turns a build method into a drawing: it makes a fresh test world with a column, lets the method
 * fill that column, runs the world and copies the resulting picture to the canvas. The build
 * methods only add elements and never touch the canvas. Their handlers mostly do nothing, and
 * their values are fixed, so that the pages show chosen states.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Social;
using SkiaSharp;

namespace CoachHop.Game.Gallery;

// Shows widgets in their different states, built in the same way as on a page.
public static partial class Drawings
{
    /// <summary>Builds elements in a test world, and draws them after a second, by which time they have popped up.</summary>
    static Action<SKCanvas> PageOfElements(Action<SceneObject> build) => canvas =>
    {
        // The world is made anew on each call and disposed of at the end, so no elements carry
        // over from one page to the next.
        using var test = new TestWorld();
        test.World.View.Resize((int)View.Width, (int)View.Height);
        test.World.Screen.Background = navy;
        var column = Ui.Column(Ui.Canvas("Gallery"), 34);
        // Has to come before Run, as the elements need that time to appear before the picture is
        // taken.
        build(column);
        test.Run(1);
        // The test world returns an encoded image, which is decoded here before it can be drawn.
        using var picture = SKImage.FromEncodedData(test.TakePicture());
        canvas.DrawImage(picture, 0, 0, SKSamplingOptions.Default);
    };

    static void Controls(SceneObject column)
    {
        var counters = Ui.Row(column, 24);
        Ui.Counter(counters, Icon.Heart, 5, () => { });
        Ui.Counter(counters, Icon.Coin, 12_450, () => { }, 340);
        Ui.Counter(counters, Icon.Ticket, 7);

        var states = Ui.Row(column, 24);
        Ui.Button(states, "Up", Tone.Green, () => { }, 300);
        // No touch is played on this page, so the pressed look is added as a fixed picture.
        Ui.Picture(states, WidgetPictures.Button(300, 136, Tone.Green, ButtonState.Down));
        Ui.Button(states, "Off", Tone.Green, () => { }, 300).IsInteractable = false;
        var tones = Ui.Row(column, 24);
        // The badge is attached to the button's Owner, so that it belongs to that button and not
        // to the row.
        foreach (var tone in Tone.Passengers)
            Ui.Badge(Ui.Button(tones, Icon.Star, tone, () => { }, 120).Owner, "1", tone);

        var card = Ui.Card(column);
        Ui.Switch(card, "On", Icon.Sound, true, _ => { });
        Ui.Switch(card, "Off", Icon.Vibration, false, _ => { });
        Ui.Slider(card, Icon.Music, 0.6f, _ => { });
        Ui.Tabs(column, _ => { }, 780, "World", "Friends", "Fame");
        Ui.Input(column, "Your name", "", _ => { });
        var bars = Ui.Row(column);
        // Covers both ends of the range, empty and full, and one value between them.
        foreach (var (part, tone) in ((float, Tone)[])[(0, Tone.Green), (0.4f, Tone.Orange), (1, Tone.Blue)])
            Ui.Bar(bars, 280, part, tone);
        Ui.Label(Ui.Tile(column, 780, 150), "A tile for an offer or a row").At(0, 4);
        Ui.Speech(column, "Tap a seat and drag it to a free place.");
    }

    static void Prizes(SceneObject column)
    {
        var cells = Ui.Grid(column, 5, 170);
        // Each state adds five cells, as many as the grid has columns, so each state fills a row
        // of its own. A sixth cell would shift all the later rows.
        foreach (var state in Enum.GetValues<RewardState>())
        {
            Ui.PrizeCell(cells, Icon.Coins, "1,000", state);
            Ui.PrizeCell(cells, Icon.EndlessHeart, "1h 30m", state);
            Ui.PrizeCell(cells, Icon.Jump, "x3", state, plate: Tone.Orange);
            Ui.PrizeCell(cells, Icon.Gift, "", state, Tone.Purple);
            Ui.PrizeCell(cells, state == RewardState.Taken ? Icon.OpenChest : Icon.Chest, "25", state, Tone.Green);
        }
        var chests = Ui.Row(column, 16);
        // Walks the enum by value, so the chest icons must stay next to each other. An icon
        // inserted between them would show up here too.
        for (var icon = Icon.Chest; icon <= Icon.OpenWoodenChest; icon++)
            Ui.Icon(chests, icon, 160);
        var stickers = Ui.Row(column, 40);
        (string, Tone)[] shouts = [("-60%\n<size=70%>OFF</size>", Tone.Red), ("BEST", Tone.Pink), ("NEW", Tone.Green), ("x2", Tone.Blue)];
        // The row arranges the plain 200 by 200 elements, and each sticker is then centred in its
        // own.
        foreach (var (text, tone) in shouts)
            Ui.Sticker(Ui.Element(stickers, text, 200, 200), text, tone).At(0, 0);
        var times = Ui.Row(column, 40);
        // The function returns the same time on each call, so the picture doesn't depend on when
        // it is made. 59 hours are 2 days and 11 hours, and the 95 minutes below are 1 hour and 35
        // minutes.
        Ui.Countdown(times, () => TimeSpan.FromHours(59));
        Ui.Countdown(times, () => TimeSpan.FromMinutes(95));
        Ui.OldPrice(times, () => "$12.99", 170);
        Ui.AddLevelTag(Ui.PrizeCell(times, Icon.Brush, "x2", plate: Tone.Purple), 25);
        var portraits = Ui.Row(column, 16);
        for (var i = 0; i < 8; i++)
            Ui.Portrait(portraits, Look.Of(i), i < 3 ? Tone.Yellow : Tone.Blue);
        Ui.Label(column, "+112", style: TextStyles.Prize(130));
    }

    /// <summary>Shows two podiums, and rows of a leaderboard with their prizes. The row of the eighth place is the player's own.</summary>
    static void Ranks(SceneObject column)
    {
        BoardPlayer[] rows = [.. Enumerable.Range(1, 10).Select(PlayerAt)];
        AddPodium(Tone.Blue, isRace: false);
        AddPodium(Tone.Red, isRace: true);
        // The scores of all ten players are measured, not just those of the four rows shown, and
        // the one row object then fills each element.
        var row = new BoardRow(Icon.Trophy, BoardRow.MeasureScores(rows), Contests.Cup.PrizeOf);
        // Places count from 1 and the array from 0, so place 8 reads rows[7].
        foreach (var place in (int[])[1, 3, 4, 8])
            row.Fill(Ui.Element(column, "Row", BoardRow.Width, BoardRow.Height), place, rows[place - 1], isYou: place == 8);

        void AddPodium(Tone tone, bool isRace)
        {
            var place = Ui.Element(column, tone.Name, 1000, 520);
            // Only the race podium gets a handler for its chests; the other one passes null.
            var podium = Podium.Build(place, tone, isRace, chest: isRace ? (_, _) => { } : null).At(-20, 0, 0.5f, 0);
            podium.Owner.LocalScale = new(0.86f);
            podium.Show(rows.Select(OnPodium));
        }

        // Makes up a player from the place alone, so the page is the same each time. Scores fall
        // from 493 to 430. Badges vary between 0 and 13: place 5 gives 15 % 16 - 2 = 13, and place
        // 6 gives 18 % 16 - 2 = 0. Places 1, 4, 7 and 10 get the laurel frame.
        static BoardPlayer PlayerAt(int place) => new()
        {
            playerName = Portrait.All[place].Name, profilePicture = $"{place}", badge = place * 3 % 16 - 2, score = 500 - place * 7,
            status = place % 3 == 1 ? FramedPortrait.LaurelFrame : 0,
        };

        // The index counts from 0, so index + 1 finds the same portrait from which PlayerAt took
        // the name. The player's own place is the second here.
        static PodiumPlayer OnPodium(BoardPlayer who, int index)
        {
            var portrait = Portrait.All[index + 1];
            return new(who.playerName, Counter.FormatAmount(who.score), portrait.Look, portrait.Clothes, IsYou: index == 1);
        }
    }

    static void Portraits(SceneObject column)
    {
        var all = Ui.Grid(column, 6, 146, 14);
        Ui.Portrait(all, Portrait.You, Tone.Green, 146);
        // Each name is a label on its portrait's Owner, placed below the middle, so that it moves
        // with the portrait in the grid.
        foreach (var portrait in Portrait.All)
            Ui.Label(Ui.Portrait(all, portrait, size: 146).Owner, portrait.Name, style: TextStyles.On(Tone.Navy, 34))
                .In(130, 40).At(0, -52);
    }

    static void Honours(SceneObject column)
    {
        var who = Portrait.All[11];
        var large = Ui.Row(column, 130);
        Ui.Portrait(large, who, 0, 5, 240);
        Ui.Portrait(large, who, FramedPortrait.LaurelFrame, 11, 240);
        Ui.Picture(large, WidgetPictures.Laurel(Tone.Grey, Tone.Grey, 210));
        var small = Ui.Row(column, 60);
        Ui.Portrait(small, who, 0, 1, 112);
        Ui.Portrait(small, who, 0, 1);
        Ui.Portrait(small, who, FramedPortrait.LaurelFrame, 10);
        foreach (var number in (ReadOnlySpan<int>)[9, 33, 34, 57])
            Ui.Portrait(small, Portrait.All[number], 0, -1);
        // Each step covers a whole group of Tiers badges, so Count has to be a multiple of Tiers
        // for the last row to stay in range.
        for (var kind = 0; kind < Badges.Count; kind += Badges.Tiers)
        {
            var row = Ui.Row(column, 40);
            // Goes through the group twice, first in colour and then in grey. With three tiers, i
            // = 4 would give the second badge in grey.
            for (var i = 0; i < 2 * Badges.Tiers; i++)
                Ui.Picture(row, Badges.Of(kind + i % Badges.Tiers, 90, isGrey: i >= Badges.Tiers));
        }
    }

    /// <summary>Shows every colour and every icon of crests, and how small crests look.</summary>
    static void AddCrests(SceneObject column)
    {
        // Four emblems make a row, and the inner loop doesn't check the end, so the number of
        // emblems must be a multiple of four. The colours start again when there are more emblems
        // than tones.
        for (var first = 0; first < Crests.Emblems.Count; first += 4)
        {
            var row = Ui.Row(column, 50);
            for (var emblem = first; emblem < first + 4; emblem++)
                Ui.Picture(row, Crests.Of(Crests.IdOf(emblem % Crests.Tones.Count, emblem), 190));
        }
        var small = Ui.Row(column, 16);
        // Uses the same number for colour and emblem, which needs at least as many emblems as
        // tones.
        for (var tone = 0; tone < Crests.Tones.Count; tone++)
            Ui.Picture(small, Crests.Of(Crests.IdOf(tone, tone), 74));
    }

    /// <summary>
    /// Opens a page of its own instead of filling the column, which is why its caller ignores that
    /// argument. The content is added first and the page opened last.
    /// </summary>
    static void OpenPage()
    {
        var page = Ui.Page("Summer season", Tone.Orange, Tone.Blue);
        Ui.Icon(page.PictureArea, Icon.Chest, 320).At(0, 0);
        Ui.Countdown(page.Body, () => TimeSpan.FromDays(12));
        Ui.Label(Ui.Card(page.Body), "The field of a framed page");
        Ui.Button(page.Body, "Continue", Tone.Green, page.Close, 560, 168);
        page.Open();
    }
}
