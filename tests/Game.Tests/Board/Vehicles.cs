using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Game.Tests.Board;

/// <summary>The vehicles that the game ships with, and small ones that a test draws with characters.</summary>
static class Vehicles
{
    public static readonly List<Vehicle> Shipped = Vehicle.ReadAll(new Content().ReadText("vehicles"));

    public static Vehicle Draw(params string[] floor) => new(0, new VehicleData { Kind = "test", Floor = floor });
}
