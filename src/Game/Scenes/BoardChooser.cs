using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.Board;
using CoachHop.Game.Play;
using SkiaSharp;

namespace CoachHop.Game.Scenes;

/// <summary>Lets one board after the other be played, with buttons for what boosters do.</summary>
public sealed class BoardChooser : Component
{
    const string Chosen = "Boards_Chosen";

    /// <summary>What there is to choose: a table that names each board and its design.</summary>
    public List<Entry> boards = [];

    bool hasLeft;

    int Index
    {
        get => Math.Clamp(World.Preferences.GetInt(Chosen), 0, boards.Count - 1);
        set => World.Preferences.SetInt(Chosen, (value + boards.Count) % boards.Count);
    }

    protected override void OnCreate()
    {
        boards = ObjectJson.Read<List<Entry>>(World.Content.Text("tables/Boards") ?? "[]")!;
        if (boards.Count == 0)
            return;
        StagedLevelControl.instance!.SetGameData([boards[Index].Id], 600);
        MakeDisplay();
    }

    /// <summary>A full vehicle drives off.</summary>
    protected override void OnFrame()
    {
        if (hasLeft || !Level.gameEnd)
            return;
        hasLeft = true;
        Level.seatPanel!.BusMove();
    }

    void MakeDisplay()
    {
        if (boards[Index].Bonus)
        {
            var bonus = Owner.Add<BonusLevelManager>();
            Tap("Let in", Icon.People, new(0.5f, 0), new(0, 260), bonus.LetCustomersIn);
        }
        Owner.Add<Canvas>();
        Vector2 top = new(0.5f, 1), bottom = new(0.5f, 0);
        Show("Name", Widgets.Pill(620, 100), top, new(0, -90), new(620, 100), boards[Index].Name);
        Tap("Before", Icon.Back, top, new(-430, -90), () => Go(-1));
        Tap("Next", Icon.Next, top, new(430, -90), () => Go(1));
        (string, Icon, Action)[] tools =
        [
            ("Again", Icon.Reload, () => Go(0)),
            ("Undo", Icon.Back, Undo),
            ("Expander", Icon.Area, () => Level.seatPanel!.OpenExtraArea()),
            ("Brush", Icon.Brush, () => First(seat => seat.isGrey && !seat.changedColor)?.ColorChange()),
            ("Jump", Icon.Jump, Jump),
            ("Split", Icon.Split, () => With(First(seat => seat.doubleSeat), Level.SplitObje)),
            ("Rocket", Icon.Rocket, () => First(seat => !seat.vanishSeat && !seat.tripleSeat && !seat.fourSeater)?.SetRocketSeat()),
        ];
        foreach (var (i, (name, icon, action)) in tools.Index())
            Tap(name, icon, bottom, new(-450 + i * 150, 100), action);
    }

    static Manager Level => Manager.instance!;

    static Seat? First(Func<Seat, bool> which) => Level.sceneSeatList.FirstOrDefault(which);

    static void With(Seat? seat, Action<Seat> action)
    {
        if (seat != null)
            action(seat);
    }

    /// <summary>Takes back the last drop.</summary>
    static void Undo()
    {
        Level.SaveUndo();
        Level.SetUndo();
    }

    /// <summary>Throws the first passenger of the line onto the first seat of his colour.</summary>
    static void Jump()
    {
        var board = Level.seatPanel!.State;
        if (Level.customerControl.Head(0) is { } head && board.JumpPlaces(head.colorNumber) is not 0 and var places)
            Level.customerControl.JumpCustomer(0, Level.seatPanel.seatAreaList[BitOperations.TrailingZeroCount(places)]);
    }

    void Go(int by)
    {
        Index += by;
        World.Scenes.Reload();
    }

    void Tap(string name, Icon icon, Vector2 anchor, Vector2 at, Action action)
    {
        var button = Show(name, Widgets.Button(150, 140, Tone.Blue), anchor, at, new(140, 134));
        button.Add<Button>(it => it.Tapped = action);
        var sign = new SceneObject("Icon", button);
        sign.Add<Box>(box => box.At(new(0.5f), new(0, 6), new(92)));
        sign.Add<Image>(image => image.Picture = Icons.Of(icon, 92));
    }

    SceneObject Show(string name, Picture picture, Vector2 anchor, Vector2 at, Vector2 size, string? text = null)
    {
        var it = new SceneObject(name, Owner);
        it.Add<Box>(box => box.At(anchor, at, size));
        it.Add<Image>(image => image.Picture = picture);
        if (text != null)
            it.Add<Label>(label => (label.Text, label.Style) = (text, new(54, SKColors.White) { Outline = Tone.Navy.Deep }));
        return it;
    }

    public sealed record Entry(string Name, int Id, bool Bonus = false);
}
