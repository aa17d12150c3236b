/*
 * Builds a floor with 100 hopping seats, then an interface whose buttons each open a sample page.
 * Every page is made anew when its button is pressed: its parts are added first, and Open comes
 * last. The values are samples and nothing is stored. Only the coin counter is shared, because the
 * reward page sends its coins there.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Game.Scenes;

/// <summary>
/// Shows the game's widgets above a crowd of moving seats. Developers can try the widgets out here, and copy them for a new page.
/// </summary>
public static class Showcase
{
    const int Columns = 9, Rows = 14;

    public static void Build()
    {
        BuildFloor();
        var canvas = Ui.Canvas("Interface");
        // The counters' own actions refer to these variables, so they need a value before the
        // counters exist. The actions read them only when pressed.
        Counter hearts = null!, coins = null!;
        hearts = Ui.Counter(canvas, Icon.Heart, 3, () => hearts.CountTo(hearts.Value + 1)).At(-350, -80, 0.5f, 1);
        coins = Ui.Counter(canvas, Icon.Coin, 12_450, () => OpenReward(coins), 340).At(0, -80, 0.5f, 1);
        Ui.Button(canvas, Icon.Gear, Tone.Blue, OpenSettings).At(-90, -100, 1, 1);

        var buttons = Ui.Row(canvas).At(0, 120, 0.5f, 0);
        Ui.Button(buttons, "Players", Tone.Orange, OpenPlayers, 320);
        Ui.Button(buttons, "Offer", Tone.Purple, OpenOffer, 320);
        Ui.Badge(Ui.Button(buttons, "Reward", Tone.Green, () => OpenReward(coins), 320).Owner, "1");
    }

    /// <summary>Opens a page without a coloured frame, which is enough for plain settings and questions.</summary>
    static void OpenSettings()
    {
        var page = Ui.Page("Settings", banner: Tone.Blue);
        var card = Ui.Card(page.Body);
        Ui.Switch(card, "Sound", Icon.Sound, true, _ => { });
        Ui.Switch(card, "Vibration", Icon.Vibration, false, _ => { });
        Ui.Slider(card, Icon.Music, 0.6f, _ => { });
        // The title follows the typed name, and an empty name brings back the first title.
        Ui.Input(page.Body, "Your name", "", name => page.Title!.Text = name == "" ? "Settings" : $"Hi, {name}!", 12);
        Ui.Button(page.Body, "Continue", Tone.Green, page.Close, 560);
        page.Open();
    }

    static void OpenPlayers()
    {
        var page = Ui.Page("Weekly contest", Tone.Blue, Tone.Orange);
        // The tabs stand above the list and are created before it, but ShowTab uses the list, so
        // it mustn't run until the list is assigned.
        RowList list = null!;
        var isWorld = true;
        // Returns the same time at each call, so this countdown stands still.
        Ui.Countdown(page.Body, () => TimeSpan.FromHours(59));
        Ui.Tabs(page.Body, ShowTab, 780, "World", "Friends");
        list = Ui.List(page.Body, 780, 780, 124, 1200, FillRow);
        Ui.Button(page.Body, "To the top", Tone.Blue, () => list.ScrollTo(0, 0.6, 0), icon: Icon.Up);
        page.Open();

        void ShowTab(int tab)
        {
            isWorld = tab == 0;
            list.Count = isWorld ? 1200 : 5;
            // The friends have only 5 rows, so a position far down among the 1200 wouldn't exist
            // there. Refresh is needed as well, because rows with the same index show other names.
            list.JumpTo(0);
            list.Refresh();
        }

        // Fills a row from its index alone, counted from 0, and from the chosen tab.
        void FillRow(SceneObject row, int index)
        {
            Ui.Tile(row, 736, 120).At(0, 0);
            Ui.Label(row, $"{index + 1}").At(64, 4, 0);
            Ui.Portrait(row, Look.Of(index), index < 3 ? Tone.Yellow : Tone.Blue).At(170, 4, 0);
            Ui.Label(row, (isWorld ? "Player " : "Friend ") + (index + 1),
                style: TextStyles.Plain(44) with { HorizontalAlign = TextAlign.Start }).In(290, 80).At(390, 4, 0).Owner.Name = "Name";
            Ui.Icon(row, Icon.Trophy, 64).At(-176, 4, 1);
            // Falls by 4 per place and stays positive to the end: the last of 1200 rows shows 5000
            // - 4796 = 204.
            Ui.Label(row, $"{5000 - index * 4}", 44).At(-84, 4, 1);
        }
    }

    static void OpenOffer()
    {
        var page = Ui.Page("Weekend offer", Tone.Purple, Tone.Orange).AddRays(Tone.Yellow.Light);
        Ui.Icon(page.PictureArea, Icon.Coins, 220).At(-230, -40);
        Ui.Icon(page.PictureArea, Icon.Coins, 220).At(230, -40);
        Ui.Icon(page.PictureArea, Icon.Chest, 340).At(0, -10);
        Ui.Countdown(page.Body, () => TimeSpan.FromHours(2.5));
        var prizes = Ui.Grid(page.Body, 4, 170);
        Ui.PrizeCell(prizes, Icon.Coins, "5,000", tone: Tone.Purple);
        Ui.PrizeCell(prizes, Icon.EndlessHeart, "1h", tone: Tone.Purple);
        Ui.PrizeCell(prizes, Icon.Snowflake, "x3", tone: Tone.Purple, plate: Tone.Blue);
        Ui.PrizeCell(prizes, Icon.Jump, "x3", tone: Tone.Purple, plate: Tone.Orange);
        // The four prizes above fill the first row of the grid; these cells follow with one
        // example of each state.
        foreach (var state in Enum.GetValues<RewardState>())
            Ui.PrizeCell(prizes, Icon.Chest, $"{state}", state);
        Ui.Sticker(page.PictureArea, "-60%").At(-80, 130, 1, 0);
        Ui.OldPrice(page.Body, () => "$12.99", 170);
        Ui.Button(page.Body, "$4.99", Tone.Green, page.Close, 560, 168);
        page.Open();
    }

    static void OpenReward(Counter coins)
    {
        // The page can't be closed in the usual way, so Collect is the way out.
        var page = Ui.Page("Level complete!", Tone.Orange, canClose: false).AddRays();
        var card = Ui.Card(page.Body);
        Ui.Label(card, "Everyone has a seat");
        var row = Ui.Row(card);
        var coin = Ui.Icon(row, Icon.Coin, 150);
        Ui.Label(row, "+45", style: TextStyles.Prize(120));
        var bar = Ui.Bar(page.Body, 700, 0.35f);
        // The text is bound to the bar's value, so it counts along from 35% to 55%.
        Ui.Label(bar).BindText(() => $"{bar.Value:0%}");
        bar.GoTo(0.55f);
        Ui.Button(page.Body, "Collect", Tone.Green, Collect, 560);
        page.Open();

        void Collect()
        {
            page.Close();
            // The coins fly on the counter's parent, because the page is closing. Nine coins worth
            // 5 each make up the +45 on the page, so these numbers must change together.
            Ui.Fly(coins.Owner.Parent!, Icon.Coin, coin.Owner.Position, coins.Icon!, 9, _ => coins.CountTo(coins.Value + 5, 0.1));
        }
    }

    static void BuildFloor()
    {
        World.Current.Screen.Background = new(0xFFC6D0EC);
        new SceneObject("Camera").Add<Camera>(c => c.HalfHeight = 8);
        for (var row = 0; row < Rows; row++)
            for (var column = 0; column < Columns; column++)
                Put("Floor", Floors.Plate((row + column) % 2 == 0), PositionOf(column, row)).DrawLayer = -1;
        for (var i = 0; i < 100; i++)
        {
            var facing = 1 + i % 3;
            var tone = Tone.Passengers[i % 7];
            // Starts one row down: seat 0 is in row 1 and seat 99 in row 12, column 0. The first
            // and last rows of plates stay free.
            var seat = Put($"Seat {i}", Seats.Body(SeatShape.Single, facing, tone), PositionOf(i % Columns, i / Columns + 1));
            seat.Shadow = Seats.Shadow(SeatShape.Single, facing);
            seat.Owner.Add<Hopper>(h => h.Index = i);
        }
    }

    /// <summary>
    /// Centres the grid on the origin, 1.2 apart: column 0 lies at X -4.8, and row 0 at Z 7.8, with
    /// later rows at lower Z.
    /// </summary>
    static Vector3 PositionOf(int column, int row) => new((column - (Columns - 1) / 2f) * 1.2f, 0, ((Rows - 1) / 2f - row) * 1.2f);

    /// <summary>
    /// Returns the image rather than the object, so that callers can set its layer or shadow and
    /// still reach the object through Owner.
    /// </summary>
    static Image Put(string name, Picture picture, Vector3 at)
    {
        var it = new SceneObject(name);
        it.Position = at;
        return it.Add<Image>(i => i.Picture = picture);
    }

    /// <summary>Makes a seat rise and sink a little later than the one before it, so that a wave runs through the crowd of seats.</summary>
    sealed class Hopper : Component
    {
        public int Index { get; set; }

        protected override void OnFrame()
        {
            // Cutting off the negative half keeps a seat on the floor for half of each cycle. A
            // cycle spans about 18 seats (2π / 0.35), which is two rows of the crowd.
            var height = MathF.Max(0, MathF.Sin((float)World.Clock.Time * 3 - Index * 0.35f));
            Owner.Position = Owner.Position with { Y = height * 0.45f };
        }
    }
}
