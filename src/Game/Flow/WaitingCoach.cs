using CoachHop.Engine;
using CoachHop.Game.Art;

namespace CoachHop.Game.Flow;

/// <summary>The next vehicle: it drives up when the menu opens, and its engine keeps it trembling.</summary>
public sealed class WaitingCoach : Drawn
{
    const double Arrival = 1.25;
    const int Puffs = 4;

    double since;

    public Coach Coach { get; set; } = null!;

    /// <summary>It is dark.</summary>
    public bool HasLights { get; set; }

    public override void Draw(Painter painter)
    {
        var time = (float)(World.Clock.RealTime - since);
        var part = Math.Min(1, time / (float)Arrival);
        var x = -(World.View.Size.X / 2 + 600) * (1 - Ease.OutCubic(part));
        if (Coach.Floats)
        {
            painter.Draw(Coach.Body, x, 8 + MathF.Sin(time * 1.7f) * 8, turn: MathF.Sin(time * 1.1f) * 0.9f);
            return;
        }
        // Braking makes it nod, and it swings back when it stands.
        var nod = part < 1 ? 1.6f * part * part : 1.6f * MathF.Exp(-(time - (float)Arrival) * 4) * MathF.Cos((time - (float)Arrival) * 14);
        for (var i = 0; i < Puffs; i++)
        {
            var age = (time * 0.9f + i / (float)Puffs) % 1;
            painter.Draw(Coaches.Puff, x - 470 - age * 120, -70 - age * 60, 0.5f + age, alpha: 0.5f * (1 - age));
        }
        if (HasLights)
            painter.Draw(Town.Beam, x + 400, -140, turn: nod);
        painter.Draw(Coach.Body, x, MathF.Sin(time * 21) * 1.6f + MathF.Sin(time * 2.1f) * 2, turn: nod);
        Coach.DrawWheels(painter, x);
    }

    // The loading screen has shown it on its way already.
    protected override void OnCreate() =>
        since = World.Clock.RealTime - (LoadingControl.instance is { IsOnInTree: true } ? Arrival : 0);
}
