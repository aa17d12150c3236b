using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Board;

namespace CoachHop.Game.Scenes;

/// <summary>
/// Every widget at work above a crowd of moving seats: to look at, to try with the finger, and to copy from when writing a new panel.
/// </summary>
public sealed class Showcase
{
    const int Columns = 9, Rows = 14;

    readonly SceneObject canvas = Ui.Canvas("Interface");
    readonly Counter hearts, coins;
    readonly Page settings, players, reward;

    Showcase()
    {
        BuildFloor();
        hearts = Ui.Counter(canvas, Icon.Heart, 3, () => hearts!.CountTo(hearts.Value + 1)).At(-350, -80, 0.5f, 1);
        coins = Ui.Counter(canvas, Icon.Coin, 12_450, () => reward!.Open(), 340).At(0, -80, 0.5f, 1);
        Ui.Button(canvas, Icon.Gear, Tone.Blue, () => settings!.Open()).At(-90, -100, 1, 1);

        var buttons = Ui.Row(canvas).At(0, 120, 0.5f, 0);
        Ui.Button(buttons, "Players", Tone.Orange, () => players!.Open(), 460, icon: Icon.People);
        Ui.Badge(Ui.Button(buttons, "Reward", Tone.Green, () => reward!.Open(), 460, icon: Icon.Star).Owner, "1");

        settings = BuildSettings();
        players = BuildPlayers();
        reward = BuildReward();
    }

    public static void Build() => _ = new Showcase();

    Page BuildSettings()
    {
        var panel = Ui.Panel(canvas, "Settings");
        var card = Ui.Card(panel.Body);
        Ui.Switch(card, "Sound", Icon.Sound, true, _ => { });
        Ui.Switch(card, "Vibration", Icon.Vibration, false, _ => { });
        Ui.Slider(card, Icon.Music, 0.6f, _ => { });
        Ui.Input(panel.Body, "Your name", "", name => panel.Title!.Text = name == "" ? "Settings" : $"Hi, {name}!", 12);
        Ui.Button(panel.Body, "Continue", Tone.Green, panel.Close, 560);
        return panel;
    }

    Page BuildPlayers()
    {
        var panel = Ui.Panel(canvas, "Players", Tone.Blue);
        RowList list = null!;
        var page = 0;
        var tabs = Ui.Tabs(panel.Body, open =>
        {
            page = open;
            list.Count = open == 0 ? 1200 : 5;
            list.JumpTo(0);
            list.Refresh();
        }, 780, "World", "Friends");
        list = Ui.List(panel.Body, 780, 860, 120, 1200, BuildRow, (row, index) =>
        {
            row.Child("Rank")!.Get<Label>()!.Text = $"{index + 1}";
            row.Child("Name")!.Get<Label>()!.Text = (page == 0 ? "Player " : "Friend ") + (index + 1);
            row.Child("Score")!.Get<Label>()!.Text = $"{5000 - index * 4}";
        });
        Ui.Button(panel.Body, "To the top", Tone.Blue, () => list.ScrollTo(0, 0.6, 0), icon: Icon.Up);
        return panel;
    }

    static void BuildRow(SceneObject row)
    {
        Ui.Tile(row, 708, 112).At(0, 0);
        Ui.Label(row, "", 46).In(110, 80).At(84, 0, 0).Owner.Name = "Rank";
        Ui.Label(row, "", style: Letters.Plain(44) with { Across = TextAlign.Start }).In(340, 80).At(330, 0, 0).Owner.Name = "Name";
        Ui.Icon(row, Icon.Trophy, 64).At(-190, 2, 1);
        Ui.Label(row, "", 44).In(120, 80).At(-90, 0, 1).Owner.Name = "Score";
    }

    Page BuildReward()
    {
        var panel = Ui.Panel(canvas, "Level complete!", Tone.Red, closes: false).Shine();
        var card = Ui.Card(panel.Body);
        Ui.Label(card, "Everyone has a seat", 46);
        var row = Ui.Row(card);
        var coin = Ui.Icon(row, Icon.Coin, 150);
        Ui.Label(row, "+45", style: Letters.On(Tone.Orange, 120));
        var bar = Ui.Bar(panel.Body, 700, 0.35f);
        Ui.Button(panel.Body, "Collect", Tone.Green, () =>
        {
            panel.Close();
            Ui.Fly(canvas, Icon.Coin, coin.Owner.Position, coins.Icon!.Position, 9, () => coins.CountTo(coins.Value + 5, 0.1));
            bar.GoTo(bar.Value + 0.2f);
        }, 560);
        return panel;
    }

    static void BuildFloor()
    {
        World.Current.Screen.Background = new(0xFFC6D0EC);
        new SceneObject("Camera").Add<Camera>(c => c.Size = 8);
        for (var row = 0; row < Rows; row++)
            for (var column = 0; column < Columns; column++)
                Put("Floor", Floors.Plate((row + column) % 2 == 0), Place(column, row)).DrawLayer = -1;
        for (var i = 0; i < 100; i++)
        {
            var (facing, tone) = (1 + i % 3, Tone.Passengers[i % 7]);
            var seat = Put($"Seat {i}", Seats.Body(SeatShape.Single, facing, tone), Place(i % Columns, i / Columns + 1));
            seat.Shadow = Seats.Shadow(SeatShape.Single, facing);
            seat.Owner.Add<Hopper>(h => h.Turn = i);
        }
    }

    static Vector3 Place(int column, int row) => new((column - (Columns - 1) / 2f) * 1.2f, 0, ((Rows - 1) / 2f - row) * 1.2f);

    static Image Put(string name, Picture picture, Vector3 at)
    {
        var it = new SceneObject(name);
        it.Position = at;
        return it.Add<Image>(i => i.Picture = picture);
    }

    /// <summary>Rises and sinks in its turn, so that a wave runs through the crowd.</summary>
    sealed class Hopper : Component
    {
        public int Turn { get; set; }

        protected override void OnFrame()
        {
            var height = MathF.Max(0, MathF.Sin((float)World.Clock.Time * 3 - Turn * 0.35f));
            Owner.Position = Owner.Position with { Y = height * 0.45f };
        }
    }
}
