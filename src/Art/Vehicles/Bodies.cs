using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// Draws the bodies of all vehicles from above, without a roof, so that the seats are visible. Most pictures are drawn around the vehicle's
/// origin and go to the same position, one over the other: <see cref="Underlay"/>, the waiting area, <see cref="Hull"/> with the floor,
/// <see cref="SlideOut"/> with the extra column, the doors, and finally what is on the floor.
/// </summary>
public static partial class Bodies
{
    /// <summary>Usual height of the near side of a body, which is visible below its top.</summary>
    internal const float SideHeight = 26;

    const float CellSize = Seats.CellSize, WallWidth = BodyPlan.WallWidth;

    /// <summary>How far the extra column still reaches over the ordinary floor after sliding out. The sill covers this edge.</summary>
    const float SlideEndWidth = 4;

    /// <summary>The colours of the vehicles in levels of the Champions League that have several vehicles.</summary>
    public static readonly IReadOnlyList<Tone> RacingTones = [Tone.Red, Tone.Blue, Tone.Green, Tone.Purple];

    static readonly Dictionary<string, Kind> kinds = new()
    {
        ["minivan"] = new(Tone.Orange, Outfit.Hoodie, DrawMinivan),
        ["minibus"] = new(Tone.Blue, Outfit.Cardigan, DrawMinibus),
        ["school bus"] = new(Tone.Yellow, Outfit.Satchel, DrawSchoolBus),
        ["camper van"] = new(Tone.Teal, Outfit.Checks, DrawCamper),
        ["country bus"] = new(Tone.Green, Outfit.Dungarees, DrawCountryBus),
        ["convertible"] = new(Tone.Pink, Outfit.Kerchief, DrawConvertible) { Trim = SeatTrim.Studs },
        ["fire engine"] = new(Tone.Red, Outfit.Reflector, DrawFireEngine) { Trim = SeatTrim.Hazard },
        ["limousine"] = new(Tone.Navy, Outfit.BowTie, DrawLimousine) { Trim = SeatTrim.Piping },
        ["party bus"] = new(Tone.Purple, Outfit.Garland, DrawPartyBus) { Trim = SeatTrim.Star },
        ["aeroplane"] = new(Tone.Pearl, Outfit.Wings, DrawAeroplane, DrawWings) { Trim = SeatTrim.Cloth },
        ["train carriage"] = new(Tone.Green, Outfit.Tie, DrawCarriage) { Trim = SeatTrim.TwinStripes },
        ["city bus"] = new(Tone.Teal, Outfit.ShoulderBag, DrawCityBus),
        ["metro"] = new(Tone.Steel, Outfit.Headphones, DrawMetro) { Trim = SeatTrim.Slot },
        ["tram"] = new(Tone.Red, Outfit.Ticket, DrawTram),
        ["ferry"] = new(Tone.Pearl, Outfit.SailorCollar, DrawFerry, DrawFerryWater),
        ["cable car"] = new(Tone.Red, Outfit.Muffler, DrawCableCar),
        ["coach"] = new(Tone.Blue, Outfit.Camera, DrawCoach),
        ["submarine"] = new(Tone.Yellow, Outfit.Stripes, DrawSubmarine, DrawFins),
        ["airship"] = new(Tone.Orange, Outfit.FurCollar, DrawAirship, DrawRudders),
        ["carnival bus"] = new(Tone.Pink, Outfit.Ruff, DrawCarnivalBus) { Trim = SeatTrim.Diamonds },
    };

    /// <summary>The usual colour of a vehicle.</summary>
    public static Tone ToneOf(Vehicle vehicle) => Of(vehicle).Tone;

    /// <summary>What a vehicle's ordinary passengers wear.</summary>
    public static Outfit OutfitOf(Vehicle vehicle) => Of(vehicle).Outfit;

    /// <summary>The decoration on the backrests of a vehicle's seats.</summary>
    public static SeatTrim TrimOf(Vehicle vehicle) => Of(vehicle).Trim;

    /// <summary>The picture that is drawn under the waiting area: the vehicle's shadow, and for some kinds wings, fins or foam.</summary>
    public static Picture Underlay(Vehicle vehicle, Tone? paint = null)
    {
        var plan = new BodyPlan(vehicle);
        var kind = Of(vehicle);
        var tone = paint ?? kind.Tone;
        var draw = kind.DrawBelow ?? DrawShadow;
        var spread = kind.DrawBelow == null ? 120 : 710;
        return Piece("below", plan, tone, spread, canvas => draw(canvas, plan, tone));
    }

    /// <summary>The body with its floor, and whatever is on cells that are closed for the whole level.</summary>
    public static Picture Hull(Vehicle vehicle, Tone? paint = null)
    {
        var plan = new BodyPlan(vehicle);
        var kind = Of(vehicle);
        var tone = paint ?? kind.Tone;
        return Piece("hull", plan, tone, 150, canvas => kind.DrawHull(canvas, plan, tone));
    }

    /// <summary>
    /// The inner walls, each drawn around its near end. They are drawn over the seats beside them. Otherwise, they would hardly be visible
    /// in the gap between two seats.
    /// </summary>
    public static IEnumerable<PlacedPicture> Partitions(Vehicle vehicle)
    {
        var plan = new BodyPlan(vehicle);
        var walledInNextRow = vehicle.WalledCells >> vehicle.Columns;
        foreach (var nearest in plan.Cells(vehicle.WalledCells & ~walledInNextRow))
        {
            var rows = 1;
            while (IsWalled(nearest - rows * vehicle.Columns))
                rows++;
            var cell = plan.CellBounds(nearest);
            yield return new(Floors.Barrier(rows), cell.Right, cell.Bottom);
        }

        bool IsWalled(int cell) => cell >= 0 && (vehicle.WalledCells & Vehicle.Bit(cell)) != 0;
    }

    /// <summary>
    /// The part of the left side that slides out like a drawer and carries the expander's cells. It's drawn in its open position. The
    /// caller hides it at first, and lets it slide to that position from one cell further right.
    /// </summary>
    public static Picture SlideOut(Vehicle vehicle, Tone? paint = null)
    {
        var plan = new BodyPlan(vehicle);
        var tone = paint ?? Of(vehicle).Tone;
        var bounds = new SKRect(plan.Floor.Left - CellSize - 130, plan.Floor.Top - 80,
            plan.Floor.Left + SlideEndWidth, plan.Floor.Bottom + 130);
        return new(Name("slide", vehicle, tone), bounds, canvas =>
        {
            foreach (var area in plan.SlideOutAreas())
                DrawSlideOut(canvas, plan, area, tone);
        });
    }

    /// <summary>
    /// The picture that is drawn over the extra column: the fixed parts of the body's left wall, from under which the column slides out,
    /// and the sill that seats cross.
    /// </summary>
    public static Picture Sill(Vehicle vehicle, Tone? paint = null)
    {
        const float lip = 9;
        var plan = new BodyPlan(vehicle);
        var kind = Of(vehicle);
        var tone = paint ?? kind.Tone;
        var edge = plan.Floor.Left;
        var bounds = new SKRect(edge - 60, plan.Floor.Top - 60, edge + 20, plan.Floor.Bottom + 100);
        return new(Name("sill", vehicle, tone), bounds, canvas =>
        {
            canvas.Save();
            // The clipping areas have hard edges. With soft edges, each layer of the body would leave a line there.
            canvas.ClipRect(new(edge - WallWidth, bounds.Top, edge + SlideEndWidth, bounds.Bottom));
            foreach (var slide in plan.SlideOutAreas())
                canvas.ClipRect(SKRect.Inflate(slide, SlideEndWidth, lip), SKClipOperation.Difference);
            kind.DrawHull(canvas, plan, tone);
            canvas.Restore();
            foreach (var slide in plan.SlideOutAreas())
                DrawSill(canvas, edge, slide.Top - lip, slide.Bottom + lip);
        });
    }

    /// <summary>
    /// One of the doors, from shut (0) to open (1) in ten steps. The caller moves the second door along with the extra column, and doesn't
    /// draw this door if the level doesn't use it.
    /// </summary>
    public static Picture Door(Vehicle vehicle, int door, float open, Tone? paint = null)
    {
        var plan = new BodyPlan(vehicle);
        var tone = paint ?? Of(vehicle).Tone;
        var step = MathF.Round(Math.Clamp(open, 0, 1) * 10);
        var middle = plan.Middle(vehicle.Doors[door]);
        var edge = door == 0 ? plan.Floor.Right : plan.Floor.Left;
        return new(Name($"door-{door}/{step}", vehicle, tone), new(edge - 130, middle.Y - 110, edge + 130, middle.Y + 120), canvas =>
            {
                canvas.Save();
                canvas.Translate(edge, middle.Y);
                canvas.Scale(door == 0 ? 1 : -1, 1);
                DrawDoor(canvas, tone, step / 10);
                canvas.Restore();
            });
    }

    static string Name(string part, Vehicle vehicle, Tone tone) => $"body/{part}/{vehicle.Number}/{vehicle.Kind}/{tone.Name}";

    static Kind Of(Vehicle vehicle) => kinds.GetValueOrDefault(vehicle.Kind) ?? kinds["city bus"];

    static Picture Piece(string name, BodyPlan plan, Tone tone, float spread, Action<SKCanvas> draw)
    {
        var area = new SKRect(plan.Floor.Left, plan.Front, plan.Floor.Right, plan.Back);
        return new(Name(name, plan.Vehicle, tone), SKRect.Inflate(area, spread, 150), draw);
    }

    /// <summary>How a kind of vehicle is drawn, and what its passengers wear.</summary>
    sealed record Kind(Tone Tone, Outfit Outfit, Action<SKCanvas, BodyPlan, Tone> DrawHull,
        Action<SKCanvas, BodyPlan, Tone>? DrawBelow = null)
    {
        public SeatTrim Trim { get; init; }
    }
}
