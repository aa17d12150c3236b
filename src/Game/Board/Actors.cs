using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Board;

/// <summary>Who and what plays in the little films of lessons, in the colours and with the signs of levels.</summary>
static class Actors
{
    public static bool HasSigns => StoredPreferencesManager.HasSigns;

    public static StageSeat SeatIn(SeatColorEnum color, SeatShape shape = SeatShape.Single, SeatKind kind = SeatKind.Plain, int look = 0) =>
        new(shape, Tone.Of(color), kind, look, HasSigns);

    public static Picture PersonIn(int look, SeatColorEnum color, int facing = 2, Pose pose = Pose.Stand, Mood mood = Mood.Calm) =>
        People.Of(Look.Of(look), Tone.Of(color), facing, pose, HasSigns, mood);
}
