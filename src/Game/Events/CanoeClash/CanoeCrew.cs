using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Events;

/// <summary>Two people who paddle a canoe in the same rhythm.</summary>
sealed class CanoeCrew
{
    const float StrokeSeconds = 0.8f, RestAngle = 62;

    /// <summary>The part of each paddle stroke in which the blades are in the water, from 0 to 1.</summary>
    const float PullShare = 0.55f;

    readonly Picture hull;
    readonly (Picture Ahead, Picture Left, Picture Right, Picture Back, Picture Cheering)[] people;

    /// <summary>Seconds by which the crew's movements are shifted, so that crews don't all move alike.</summary>
    readonly float timeShift;

    public CanoeCrew(Tone tone, Look bow, Look stern, int number)
    {
        hull = Canoes.Hull(tone);
        timeShift = number * 1.37f;
        people = [PicturesOf(bow), PicturesOf(stern)];

        (Picture, Picture, Picture, Picture, Picture) PicturesOf(Look look) =>
            (Canoes.CrewMember(look, tone, 0), Canoes.CrewMember(look, tone, 3), Canoes.CrewMember(look, tone, 1),
                Canoes.CrewMember(look, tone, 2), Canoes.CrewMember(look, tone, 2, cheers: true));
    }

    /// <summary>How hard the crew paddles, from 0 to 1.</summary>
    public float Power { get; set; }

    /// <summary>Whether the crew cheers while it isn't paddling. Otherwise it waits and looks around.</summary>
    public bool Cheers { get; set; }

    /// <summary>Whether the crew has dipped its paddles into the water between these two times.</summary>
    public bool HasDipped(float before, float now) => Power > 0.3f && StrokeAt(before) != StrokeAt(now);

    int StrokeAt(float time) => (int)((time + timeShift) / StrokeSeconds);

    /// <summary>
    /// Draws the waves that the canoe makes. Call this for all canoes before <see cref="Draw"/>, as waves are below every canoe.
    /// </summary>
    public void DrawWake(Painter painter, float x, float y, float size, float time)
    {
        if (Power <= 0.02f)
        {
            // A canoe that isn't paddled still bobs, which makes rings in the water.
            var ring = (time * 0.35f + timeShift) % 1;
            painter.Draw(Scenery.Ring, x, y + 20 * size, size * (0.55f + ring * 0.75f), alpha: 0.4f * (1 - ring));
            return;
        }
        var swell = 1 + 0.05f * MathF.Sin((time + timeShift) * MathF.Tau / StrokeSeconds);
        painter.Draw(Canoes.Wake, x, y, size * swell, alpha: Power);
        painter.Draw(Canoes.BowWave, x, y, size * swell, alpha: Power);
    }

    public void Draw(Painter painter, float x, float y, float size, float time)
    {
        var own = time + timeShift;
        // The hull shoots forward with each stroke.
        var surge = MathF.Sin(own * MathF.Tau / StrokeSeconds) * 5 * Power;
        var sway = MathF.Sin(own * 1.7f) * 5 * (1 - Power);
        var place = new Vector2(x, y + (sway - surge) * size);
        painter.Draw(hull, place.X, place.Y, size);
        for (var i = 0; i < people.Length; i++)
        {
            var seat = place + new Vector2(0, Canoes.BenchPositions[i] * size);
            if (Cheers && Power < 0.3f)
            {
                var hop = MathF.Abs(MathF.Sin((own + i * 0.3f) * 5)) * 16 * size;
                painter.Draw(people[i].Cheering, seat.X, seat.Y + 16 * size - hop, Canoes.PersonScale * size);
                continue;
            }
            DrawPaddle(painter, seat, i == 0 ? 1 : -1, size, own);
            painter.Draw(FacingOf(i, own), seat.X, seat.Y - 6 * size, Canoes.PersonScale * size);
        }
    }

    void DrawPaddle(Painter painter, Vector2 seat, int side, float size, float own)
    {
        var part = own / StrokeSeconds % 1;
        var isIn = part < PullShare;
        // The paddle moves evenly through the water and swings back above it.
        var angle = isIn ? -42 + 96 * part / PullShare : 54 - 96 * Ease.InOutSine((part - PullShare) / (1 - PullShare));
        angle = RestAngle + (angle - RestAngle) * Power;
        var hand = seat + new Vector2(side * 12, isIn ? -4 : -4 - 7 * Power) * size;
        var turn = side > 0 ? angle : 180 - angle;
        if (isIn && Power > 0.1f)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(turn));
            var alpha = Power * (1 - part / PullShare);
            painter.Draw(Canoes.Splash, hand.X + cos * 78 * size, hand.Y + sin * 78 * size, size * (0.45f + part), alpha: alpha);
        }
        painter.Draw(Canoes.Paddle, hand.X, hand.Y, size, turn);
    }

    Picture FacingOf(int seat, float own)
    {
        var (ahead, left, right, back, _) = people[seat];
        if (Power > 0.1f)
            return ahead;
        return ((own + seat * 2.3f) % 7) switch { < 0.9f => left, > 2.6f and < 3.5f => right, > 5 and < 6.2f => back, _ => ahead };
    }
}
