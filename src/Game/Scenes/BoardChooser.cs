/*
 * Builds a test scene from a table of boards, starts the chosen one and lays buttons over it that
 * act directly on the running level. The choice is kept in the preferences, not in the component:
 * a button stores a new index and reloads the scene, and `OnCreate` then reads that index again.
 * The seat tools look for the first seat that fits and do nothing if there is none.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Play;

namespace CoachHop.Game.Scenes;

/// <summary>Lets testers play one board after the other, with buttons that do what boosters do.</summary>
public sealed class BoardChooser : Component
{
    const string ChosenKey = "Boards_Chosen";

    /// <summary>The boards to choose from, each with its name and the ID of its design.</summary>
    public List<Entry> boards = [];

    bool hasLeft;

    int Index
    {
        // Clamping keeps a stored index usable when the table has become shorter: with 3 boards, a
        // stored 7 gives 2. An empty list would make `Math.Clamp` throw, so `OnCreate` returns
        // before it reads this.
        get => Math.Clamp(World.Preferences.GetInt(ChosenKey), 0, boards.Count - 1);
        // Wraps around at both ends: with 3 boards, -1 becomes 2 and 3 becomes 0. This holds for
        // steps of one, which is as far as `Go` moves.
        set => World.Preferences.SetInt(ChosenKey, (value + boards.Count) % boards.Count);
    }

    protected override void OnCreate()
    {
        boards = ObjectJson.Read<List<Entry>>(World.Content.ReadText("tables/Boards") ?? "[]")!;
        if (boards.Count == 0)
            return;
        StagedLevelControl.instance!.SetGameData([boards[Index].Id], 600);
        MakeDisplay();
    }

    /// <summary>Makes a full vehicle drive off.</summary>
    protected override void OnFrame()
    {
        if (hasLeft || !Level.gameEnd)
            return;
        // `gameEnd` can stay true for many frames, so this flag limits the departure to one call.
        hasLeft = true;
        Level.seatPanel!.BusMove();
    }

    void MakeDisplay()
    {
        var display = Ui.Canvas("Display");
        if (boards[Index].Bonus)
        {
            var bonus = Owner.Add<BonusLevelManager>();
            AddButton("Let in", Icon.People, 0, 260, 0, bonus.LetCustomersIn);
        }
        var name = Ui.Element(display, "Name", 620, 100).At(0, -90, 0.5f, 1);
        name.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h));
        Ui.Label(name, boards[Index].Name, style: TextStyles.On(Tone.Navy, 54)).In(560, 90).At(0, 2);
        AddButton("Before", Icon.Back, -430, -90, 1, () => Go(-1));
        AddButton("Next", Icon.Next, 430, -90, 1, () => Go(1));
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
        // The seven tools stand 150 apart, from -450 to 450, so the row is centred. An eighth
        // would need a new start value.
        foreach (var (i, (tool, icon, action)) in tools.Index())
            AddButton(tool, icon, -450 + i * 150, 100, 0, action);

        void AddButton(string name, Icon icon, float x, float y, float edge, Action action) =>
            Ui.Button(display, icon, Tone.Blue, action, 140).At(x, y, 0.5f, edge).Owner.Name = name;
    }

    static Manager Level => Manager.instance!;

    static Seat? First(Func<Seat, bool> which) => Level.sceneSeatList.FirstOrDefault(which);

    /// <summary>
    /// Lets a method that needs a seat be used with a search that may find none.
    /// </summary>
    static void With(Seat? seat, Action<Seat> action)
    {
        if (seat != null)
            action(seat);
    }

    /// <summary>Takes back the last move.</summary>
    static void Undo()
    {
        Level.SaveUndo();
        Level.SetUndo();
    }

    /// <summary>Makes the first passenger in line jump onto a free seat of their colour.</summary>
    static void Jump()
    {
        var panel = Level.seatPanel!;
        if (Level.customerControl.FirstInLine(0) is not { } head)
            return;
        var targetCells = panel.State.JumpTargetCells(head.colorNumber);
        if (targetCells == 0)
            return;
        // Each set bit stands for a cell that can be jumped to, and the lowest one wins: 0b10100
        // gives cell 2. Without the check for 0 above, the result would be the mask's full width,
        // not a cell.
        var cell = BitOperations.TrailingZeroCount(targetCells);
        Level.customerControl.JumpCustomer(0, panel.seatAreaList[cell]);
    }

    void Go(int by)
    {
        // A step of 0 stores the same index, so the reload restarts the current board.
        Index += by;
        World.Scenes.Reload();
    }

    public sealed record Entry(string Name, int Id, bool Bonus = false);
}
