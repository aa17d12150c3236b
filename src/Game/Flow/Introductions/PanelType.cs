namespace CoachHop.Game.Flow;

/// <summary>The kinds of seats, floors and passengers that a level can introduce.</summary>
public enum PanelType
{
    Tutorial_LockedSeat = 12,
    Tutorial_StaticSeat = 13,
    Tutorial_Split = 14,
    Tutorial_Rocket = 15,
    Tutorial_Hole = 16,
    Tutorial_ColorTile = 17,
    Tutorial_VIP_Seat = 28,
    Tutorial_Ice_Seat = 29,
    Tutorial_Triple_Seat = 30,
    Tutorial_Covered = 31,
}
