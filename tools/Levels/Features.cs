/*
 * Turns the flags, counts and lists of a design into plain names, lazily and in a fixed order; Of
 * puts the vehicle's kind ahead of what Kinds finds.
 */
using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>
/// Lists everything in a design that the game must have introduced to players before: its vehicle, its kinds of seats and so on.
/// </summary>
public static class Features
{
    public static IEnumerable<string> Of(LevelDesign design, IReadOnlyList<Vehicle> vehicles)
    {
        // Exchange takes the first thing of a design for its vehicle, so this name must come
        // before the others.
        yield return vehicles[design.seatPanelNumber].Kind;
        foreach (var kind in Kinds(design))
            yield return kind;
    }

    /// <summary>
    /// A name comes at most once per design, so when Figures groups these names, its counts are
    /// numbers of designs, not of seats.
    /// </summary>
    public static IEnumerable<string> Kinds(LevelDesign design)
    {
        (string Name, Predicate<SeatData> Test)[] seats =
        [
            ("double seats", seat => seat.doubleSeat), ("triple seats", seat => seat.tripleSeat),
            ("four-seat pieces", seat => seat.fourSeater), ("first class", seat => seat.firstClass),
            ("grey seats", seat => seat.staticSeat), ("locks", seat => seat.isLocked),
            ("ice", seat => seat.iceCount > 0), ("rockets", seat => seat.vanish), ("zippers", seat => seat.split),
            ("transparent seats", seat => seat.transparentSeat), ("drivers", seat => seat.colorNumber == CustomerF.Driver),
            ("elderly passengers", seat => seat.colorNumber == CustomerF.Elderly),
        ];
        // One seat can pass several tests: a locked double seat with an iceCount of 2 gives
        // "double seats", "locks" and "ice".
        foreach (var (name, test) in seats)
            if (design.seatData.Exists(test))
                yield return name;
        if (design.obstacleList.Count > 0)
            yield return "obstacles";
        if (design.holeObstacles.Count > 0)
            yield return "hatches";
        if (design.secondDoor)
            yield return "second door";
        if (design.customerSiralistesi.Exists(passenger => passenger.id == CustomerF.Covered))
            yield return "covered passengers";
    }
}
