using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Board;

/// <summary>
/// Makes the seats and people in the short films that explain the game. They have the same colours and symbols as in levels.
/// </summary>
static class Actors
{
    public static bool HasSymbols => StoredPreferencesManager.HasSymbols;

    public static StageSeat SeatIn(SeatColorEnum color, SeatShape shape = SeatShape.Single, SeatKind kind = SeatKind.Plain, int look = 0) =>
        new(shape, Tone.Of(color), kind, look, HasSymbols);

    public static Picture PersonIn(int look, SeatColorEnum color, int facing = 2, Pose pose = Pose.Stand, Mood mood = Mood.Calm) =>
        People.Of(Look.Of(look), Tone.Of(color), facing, pose, HasSymbols, mood);
}
