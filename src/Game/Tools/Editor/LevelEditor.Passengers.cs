/*
 * Builds the tools for the passengers who wait at the doors. FillLines serves a wide window and
 * FillLine a small one; both lead to FillQueue, which adds the tools of FillPassenger if a
 * passenger of that line is chosen. The choice lives in the fields door and passenger, where -1
 * stands for none, while editedLine only says which line a wide window shows. The tools change the
 * line in level and then call Apply.
 */
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tools;

// The tools for the lines of passengers at the doors.
partial class LevelEditor
{
    /// <summary>The index of the door whose line of passengers can be changed with the tools in a wide window.</summary>
    int editedLine;

    string PlacesTakenText => $"{level.Waiting.Count()} of {level.PlaceCount} places";

    void FillLine(ToolPanel panel, int at)
    {
        panel.AddHeading($"Line at door {at + 1}", PlacesTakenText);
        FillQueue(panel, at);
    }

    void FillLines(ToolPanel panel)
    {
        if (!level.Design.secondDoor)
            editedLine = 0;
        else if (door >= 0)
            editedLine = door;
        panel.AddGap(14);
        panel.AddHeading("Passengers", PlacesTakenText);
        if (level.Design.secondDoor)
            panel.AddRow(104, (body, width) =>
            {
                var tabs = Ui.Tabs(body, EditLine, width, "Door 1", "Door 2");
                tabs.Chosen = editedLine;
                return tabs.Owner;
            });
        FillQueue(panel, editedLine);
    }

    void EditLine(int at)
    {
        editedLine = at;
        // The chosen door has to go, because FillLines copies it into editedLine and would switch
        // back to the old tab.
        door = -1;
        passenger = -1;
        MarkCells();
        Refresh();
    }

    void FillQueue(ToolPanel panel, int at)
    {
        panel.AddPlates([.. Blueprint.PassengerKinds.Select(JoinTool)]);
        panel.AddRow(112, (body, width) => Ui.Button(body, "Fill up", Tone.Green, FillUp, width, 112).Owner,
            (body, width) => Ui.Button(body, "Empty", Tone.Grey, EmptyLine, width, 112).Owner);
        // FillPassenger reads line[passenger] without a check of its own, so the index is checked
        // here, in case the line has become shorter.
        if (door == at && passenger >= 0 && passenger < level.Line(at).Count)
            FillPassenger(panel, level.Line(at));

        Tool JoinTool(int kind)
        {
            var freePlaces = level.FreePlaces(kind);
            return new($"Let {NameOf(kind)} join", FaceOf(kind), () => AddPassenger(kind))
            {
                IsDisabled = freePlaces <= 0, Count = freePlaces,
            };
        }

        void AddPassenger(int kind)
        {
            // If the passenger can't be added, Apply is skipped.
            if (level.Add(at, kind))
                Apply();
        }

        void FillUp()
        {
            level.Fill(at, World.Random);
            Apply();
        }

        void EmptyLine()
        {
            level.Line(at).Clear();
            // The index would point to nobody in the empty line.
            passenger = -1;
            Apply();
        }
    }

    void FillPassenger(ToolPanel panel, List<CustomerF> line)
    {
        var who = line[passenger];
        // The driver and elderly passengers are numbered after the colours. They can't be covered,
        // so their Cover tool is disabled.
        var isPerson = who.customerSiralistesi >= CustomerF.Driver;
        var text = $"Passenger {passenger + 1}: {NameOf(who.customerSiralistesi)}";
        if (panel.IsWide)
            panel.AddHeading(text);
        else
        {
            var label = Ui.Label(panel.Body, text, style: TextStyles.Plain(40) with { HorizontalAlign = TextAlign.Start }).In(480, 60);
            panel.Place(label.Owner, 0, 480, 60, 28);
        }
        Tool[] tools =
        [
            new("Cover", People.Hidden(2) with { SolidArea = figure },
                () => Change(() => who.id = who.id == CustomerF.Covered ? 0 : CustomerF.Covered))
            {
                IsChosen = who.IsCovered, IsDisabled = isPerson,
            },
            Tool.Button("Forward", Icon.Up, Tone.Blue, () => Move(-1)) with { IsDisabled = passenger == 0 },
            Tool.Button("Backward", Icon.Down, Tone.Blue, () => Move(1)) with { IsDisabled = passenger == line.Count - 1 },
            Tool.Button("Send away", Icon.Close, Tone.Red, () => Change(() => line.RemoveAt(passenger))),
        ];
        if (panel.IsWide)
            panel.AddPlates(tools);
        else
            panel.AddPlatesFrom(500, tools);

        // Runs a change, then corrects the choice. In a line of three, sending away passenger 2
        // leaves two, so the choice becomes -1; sending away passenger 1 keeps the index, which
        // now points to the one behind.
        void Change(Action how)
        {
            how();
            if (passenger >= line.Count)
                passenger = -1;
            Apply();
        }

        // Expects a neighbour on that side; Forward and Backward are disabled at the ends of the
        // line. The swap needs the old index, so passenger changes only afterwards and the choice
        // follows the person.
        void Move(int by) => Change(() =>
        {
            (line[passenger], line[passenger + by]) = (line[passenger + by], line[passenger]);
            passenger += by;
        });
    }

    static string NameOf(int kind) => kind switch
    {
        CustomerF.Driver => "the driver",
        CustomerF.Elderly => "elderly",
        _ => $"{(SeatColorEnum)kind}".ToLowerInvariant(),
    };

    /// <summary>The part of a passenger's picture that is shown on a tool of the editor.</summary>
    static readonly SkiaSharp.SKRect figure = new(-56, -108, 56, 14);

    /// <summary>
    /// Not static, because the outfit depends on the level's vehicle.
    /// </summary>
    Picture FaceOf(int kind)
    {
        var look = kind switch
        {
            CustomerF.Driver => Look.Driver,
            CustomerF.Elderly => Look.Elderly,
            _ => Look.Of(kind),
        };
        return People.Of(look, SeatLook.ToneOf(kind), 2, outfit: CustomerLook.OutfitOf(kind, level.Vehicle)) with { SolidArea = figure };
    }
}
