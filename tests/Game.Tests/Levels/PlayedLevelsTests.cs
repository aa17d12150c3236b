/*
 * Picks one level for each kind of seat, passenger, obstacle and vehicle and wins it in the real
 * level scene with its stored moves. Samples supplies the names of the kinds, and the test turns
 * each name into a search through the designs. Finger then opens the level found and performs the
 * moves.
 */
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Tests.Board;
using CoachHop.Game.Tests.Play;

namespace CoachHop.Game.Tests.Levels;

/// <summary>Plays the stored solutions in the level scene, where seats are dragged and time passes frame by frame.</summary>
public class PlayedLevelsTests
{
    static readonly Content content = new();

    /// <summary>
    /// Static fields are initialized from top to bottom, so content has to stay above this one.
    /// Levels without stored moves are left out, and the sorting makes Find return the lowest ID
    /// that fits.
    /// </summary>
    static readonly List<LevelDesign> designs = [.. content.ReadFolder("Levels")
        .Where(text => content.ReadText(text.Path, ".moves") is not null)
        .Select(text => RecordJson.Read<LevelDesign>(text.Text)!).OrderBy(design => design.ID)];

    /// <summary>
    /// A key is both the name of a test case and the way to its condition. A new entry becomes a
    /// test case by itself through Samples, but needs a solved level that meets it.
    /// </summary>
    static readonly Dictionary<string, Predicate<LevelDesign>> kinds = new()
    {
        ["double"] = level => level.seatData.Exists(seat => seat.doubleSeat),
        ["triple"] = level => level.seatData.Exists(seat => seat.tripleSeat),
        ["four"] = level => level.seatData.Exists(seat => seat.fourSeater),
        ["first class"] = level => level.seatData.Exists(seat => seat.firstClass),
        ["grey"] = level => level.seatData.Exists(seat => seat.staticSeat),
        ["locked"] = level => level.seatData.Exists(seat => seat.isLocked),
        ["iced"] = level => level.seatData.Exists(seat => seat.iceCount > 0),
        ["rocket"] = level => level.seatData.Exists(seat => seat.vanish),
        ["zipper"] = level => level.seatData.Exists(seat => seat.split),
        ["transparent"] = level => level.seatData.Exists(seat => seat.transparentSeat),
        ["driver"] = level => level.seatData.Exists(seat => seat.colorNumber == CustomerF.Driver),
        ["elderly"] = level => level.seatData.Exists(seat => seat.colorNumber == CustomerF.Elderly),
        ["obstacle"] = level => level.obstacleList.Count > 0,
        ["hatch"] = level => level.holeObstacles.Count > 0,
        ["second door"] = level => level.secondDoor,
        ["covered"] = level => level.customerSiralistesi.Exists(passenger => passenger.id == CustomerF.Covered),
    };

    public static TheoryData<string> Samples => [.. kinds.Keys, .. Vehicles.Shipped.Select(vehicle => vehicle.Kind)];

    [Theory, MemberData(nameof(Samples))]
    public void A_level_of_each_kind_and_vehicle_can_be_won_with_the_finger(string kind)
    {
        // A name that is no key of the dictionary is taken as the kind of a vehicle. A vehicle
        // with the same name as a key would thus never be searched for.
        var level = designs.Find(kinds.GetValueOrDefault(kind, design => Vehicles.Shipped[design.seatPanelNumber].Kind == kind));
        Assert.NotNull(level);
        using var finger = new Finger(30);

        finger.Play(level.ID).Solve(content.ReadText($"Levels/{level.ID}", ".moves")!);

        Assert.True(finger.Board.IsWon, $"Level {level.ID} is not won.");
    }
}
