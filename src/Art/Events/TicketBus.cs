using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>A bus with tickets flying out of its windows.</summary>
public sealed class TicketBus : Drawable
{
    const float Height = 600, GroundY = Height / 2 - 54, BusX = 70, BusScale = 0.7f, Turn = -3;

    /// <summary>`TicketInterval`: Seconds between two tickets from the same window.</summary>
    const float TicketInterval = 0.9f, FlightSeconds = 0.8f;

    static readonly Picture glint = Pieces.Sparkle(Tone.Yellow);

    Coach coach = null!;
    Picture ticket = null!;

    /// <param name="clothes">The colours of the passengers' clothes. They repeat if there are more passengers than colours.</param>
    public static void Build(Page page, string sign, Tone tone, IReadOnlyList<Tone> clothes, Icon ticket = Icon.Ticket)
    {
        var scene = PageScene.Build(page, PageScene.Street(Height, 96));
        Ui.Element(scene, "Bus", 0, 0).At(0, 0).Add<TicketBus>(bus =>
        {
            bus.coach = Coaches.Full(tone, sign, clothes);
            bus.ticket = Icons.Of(ticket, 128);
        });
    }

    public override void Draw(Painter painter)
    {
        var time = (float)World.Clock.RealTime;
        painter.Draw(coach.Body, BusX, GroundY + MathF.Sin(time * 21) * 1.4f + MathF.Sin(time * 2.1f) * 3,
            BusScale, Turn * 0.3f * MathF.Sin(time * 1.3f));
        coach.DrawWheels(painter, BusX, GroundY, BusScale);
        for (var window = 0; window < 4; window++)
        {
            // The tickets leave the windows at different times, and each one flies a little differently from the one before.
            var since = time + window * TicketInterval * 0.73f;
            var number = (int)(since / TicketInterval);
            var part = since % TicketInterval / FlightSeconds;
            if (part >= 1)
                continue;
            var from = BusX + (-349 + window * 142) * BusScale;
            var side = (window - 1.5f) * 130 + (number * 0.618f % 1 - 0.5f) * 170;
            var x = from + side * part;
            var y = GroundY - 250 * BusScale - MathF.Sin(part * MathF.PI * 0.72f) * (230 + number * 37 % 70);
            painter.Draw(ticket, x, y, 0.45f + 0.5f * Math.Min(1, part * 3), -24 + window * 14 + part * 50, Math.Min(1, (1 - part) * 4));
            if (part > 0.6f && number % 2 == 0)
                painter.Draw(glint, x + 60, y - 40, 0.55f * MathF.Sin((part - 0.6f) / 0.4f * MathF.PI));
        }
    }
}
