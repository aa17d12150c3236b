using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Flow;

/// <summary>Explains a new kind of seat, floor or passenger in the level that was made to introduce it.</summary>
/// <param name="Key">The stored key that marks the introduction as shown. Without a key, it is shown at every attempt.</param>
/// <param name="GetSettings">
/// Finds the introduction's settings: its level design, and the first of the player's levels that shows it.
/// </param>
/// <param name="IsThere">Whether the level really contains the new seat, floor or passenger. Some introductions don't check this.</param>
public sealed record Introduction(
    PanelType Type, string? Key, Func<ObstacleSettings, ObstacleTypeData> GetSettings, Func<LevelDesign, bool> IsThere,
    string Title, string Text)
{
    /// <summary>All introductions. A level shows at most one of them: the first that is due.</summary>
    static readonly IReadOnlyList<Introduction> all =
    [
        new(PanelType.Tutorial_StaticSeat, StoredPreferencesManager.STATIC_SEAT_TUTORIAL_SHOWN, s => s.greySeat, _ => true,
            "Grey seats", "They can't be moved, but the cushion's colour still counts."),
        new(PanelType.Tutorial_Covered, "Covered_Passenger_Tutorial_Showed", s => s.coveredPassenger,
            design => design.customerSiralistesi.Exists(passenger => passenger.id == CustomerF.Covered),
            "Covered passengers", "They show their colour when they're first in line."),
        new(PanelType.Tutorial_LockedSeat, StoredPreferencesManager.LOCKED_SEAT_TUTORIAL_SHOWN, s => s.lockedSeat, Has(s => s.isLocked),
            "Locked seats", "They can't be moved until somebody sits on them."),
        new(PanelType.Tutorial_Rocket, "Vanishing_Seat_Tutorial_Showed", s => s.rocketSeat, Has(s => s.vanish),
            "Rocket seats", "A full rocket seat flies away and makes room."),
        new(PanelType.Tutorial_Split, "Zipper_Seat_Tutorial_Showed", s => s.zipperSeat, Has(s => s.split),
            "Zipper seats", "When both places are taken, the seat comes apart."),
        new(PanelType.Tutorial_VIP_Seat, "VIP_Seat_Tutorial_Showed", s => s.vipSeat, Has(s => s.firstClass),
            "First class", "Each takes up two places but seats only one."),
        new(PanelType.Tutorial_Hole, "Seat_Hatch_Tutorial_Showed", s => s.seatHatch, _ => true,
            "Hatches", "Each number counts down as you seat that colour. The hatch opens at 0."),
        new(PanelType.Tutorial_Ice_Seat, "Ice_Seat_Tutorial_Showed", s => s.iceSeat, _ => true,
            "Frozen seats", "The ice thaws a little with every passenger you seat."),
        new(PanelType.Tutorial_Triple_Seat, "Triple_Seat_Tutorial_Showed", s => s.tripleSeat, _ => true,
            "Triple seats", "Three places in a row,\nall of one colour."),
        new(PanelType.Tutorial_ColorTile, null, s => s.coloredTile, _ => true,
            "Colour tiles", "A glass seat takes on the colour of the tile it stands on."),
    ];

    /// <summary>The introduction that a level has to show, if there is one.</summary>
    /// <param name="number">The number under which the level was queued, which is usually the ID of its design.</param>
    public static Introduction? For(int number, LevelDesign design)
    {
        var due = all.FirstOrDefault(it => it.IsDue(number));
        return due?.IsThere(design) == true ? due : null;
    }

    bool IsDue(int number)
    {
        var stored = World.Current.Preferences;
        var settings = GetSettings(RemoteManager.instance!.obstacleSettings);
        var reached = LevelManager.CurrentLevel;
        if (number != settings.originalID)
            return false;
        if (Key == null)
            return reached == settings.startLevel;
        return reached >= settings.startLevel && stored.GetInt(Key) == 0;
    }

    static Func<LevelDesign, bool> Has(Func<SeatData, bool> kind) => design => design.seatData.Exists(seat => kind(seat));
}
