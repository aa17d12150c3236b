/*
 * Draws the finish from a list of spectators that is built once and reused from frame to frame.
 * Draw computes the course anew each time, and only when it differs from the stored one does
 * Gather replace the bridge picture and refill the list. Movement comes from the clock alone:
 * CheersUntil makes the whole crowd cheer, while the fleet's Thrill lengthens the usual spells.
 * Fleet must be set before the first Draw.
 */
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Events;

/// <summary>Draws the finish of a canoe race: the bridge with its flags, and the spectators on it and along the banks.</summary>
sealed class CanoeFinish : Drawable
{
    const float PersonScale = 0.72f, FanSpacing = 104;
    const int FansPerRow = 6;

    /// <summary>Rows of spectators along each bank. Narrow windows show fewer.</summary>
    const int Rows = 3;

    readonly List<Fan> fans = [];
    CanoeCourse course;
    Picture bridge = null!;
    readonly Picture[] flags = [Finish.Flag(Tone.Red), Finish.Flag(Tone.Blue)];

    public int Goal { get; set; }
    public CanoeFleet Fleet { get; set; } = null!;

    /// <summary>All spectators cheer until the game's clock reaches this time, in seconds.</summary>
    public double CheersUntil { get; set; }

    readonly record struct Fan(Picture StillPicture, Picture CheeringPicture, float X, float Y, float TimeShift);

    public override void Draw(Painter painter)
    {
        var now = CanoeCourse.Of(World, Goal);
        // Has to come before the drawing below, because the bridge is null until the first Gather.
        if (now != course)
        {
            course = now;
            Gather();
        }
        var time = (float)World.Clock.Time;
        var edge = course.HalfWidth + 44;
        painter.Draw(bridge, 0, course.BridgeY);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = side * edge;
            painter.Draw(Finish.Pole, x, course.BridgeY + 84);
            painter.Draw(flags[side > 0 ? 1 : 0], x, course.BridgeY - 118, 0.95f, side > 0 ? 180 : 0);
        }
        // Otherwise each fan cheers for 1.5 of every 10 seconds (0.6 of a cycle of 4, at 0.4 per
        // second), or 5.5 seconds once Thrill is 1.
        var isWild = World.Clock.Time < CheersUntil;
        foreach (var fan in fans)
        {
            // Spectators cheer now and then, and longer when a canoe is near the finish.
            var cheers = isWild || (time * 0.4f + fan.TimeShift) % 4 < 0.6f + Fleet.Thrill * 1.6f;
            // The absolute value keeps the hop upward; the shadow stays on the ground.
            var hop = cheers ? MathF.Abs(MathF.Sin(time * (isWild ? 9 : 6) + fan.TimeShift * 3)) * 22 : 0;
            painter.Draw(People.Shadow, fan.X, fan.Y, PersonScale);
            painter.Draw(cheers ? fan.CheeringPicture : fan.StillPicture, fan.X, fan.Y - hop, PersonScale);
        }
    }

    void Gather()
    {
        var half = course.HalfWidth;
        var y = course.BridgeY;
        bridge = Finish.Bridge(half + 60);
        fans.Clear();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            for (var row = 0; row < Rows; row++)
                for (var i = 0; i < FansPerRow; i++)
                {
                    var x = half + 48 + row * FanSpacing + i % 2 * 14;
                    // Leaves out fans 0 and 5 in row 0, fan 4 in row 1 and fan 3 in row 2.
                    var isGap = (row * 3 + i * 2) % 5 == row;
                    if (x < course.WindowSize.X / 2 && !isGap)
                        Add(side * x, y + 220 + i * FanSpacing + row * 40, side > 0 ? 3 : 1);
                }
            for (var i = 0; i < 2; i++)
                Add(side * (half - 40 - i * 84), y + 30 - i * 22, 2);
        }
        // Y grows downwards, so nearer fans are drawn later and cover those behind.
        fans.Sort((a, b) => a.Y.CompareTo(b.Y));
    }

    void Add(float x, float y, int facing)
    {
        // Look, tone and rhythm follow from the order of adding, so sorting must wait until all
        // are added. Number 3 gets a time shift of 5.1 % 4 = 1.1.
        var number = fans.Count;
        var look = Look.Of(number + 3);
        var tone = Tone.Passengers[number * 3 % Tone.Passengers.Count];
        fans.Add(new(People.Of(look, tone, facing), People.Of(look, tone, facing, Pose.Cheer), x, y, number * 1.7f % 4));
    }
}
