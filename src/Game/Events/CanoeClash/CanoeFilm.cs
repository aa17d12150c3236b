using CoachHop.Art;
using CoachHop.Engine;
using static CoachHop.Art.ShortScene;

namespace CoachHop.Game.Events;

/// <summary>
/// The film that explains the canoe clash event: every won level moves the player's canoe ahead on the river, and a chest waits at the
/// finish.
/// </summary>
sealed class CanoeFilm(int stage)
{
    const float LoopSeconds = 7, Height = 470, Scale = 0.56f;

    /// <summary>Distance from the player's lane to the lane of each rival.</summary>
    const float LaneDistance = 250;

    /// <summary>Y position of the bow of the player's canoe before the first win.</summary>
    const float StartY = 130;

    /// <summary>Y position of the buoy that marks the third win.</summary>
    const float FinishY = -120;

    /// <summary>Y position of the bow of the player's canoe after the third win, beyond the bridge.</summary>
    const float ArrivedY = -546;

    /// <summary>Seconds from the start of the film until each win of the player.</summary>
    static readonly float[] winTimes = [0.8f, 2.4f, 4];

    const float AdvanceSeconds = 1.3f;

    readonly CanoeCrew own = new(Tone.Green, Look.Driver, Look.Of(5), 0), left = new(Tone.Red, Look.Of(1 + stage), Look.Of(7 + stage), 1),
        right = new(Tone.Purple, Look.Of(3 + stage), Look.Of(11 + stage), 2);

    readonly Picture water = Scenery.Water(stage), bridge = Finish.Bridge(760), badge = WidgetPictures.Badge(120, Tone.Green);
    readonly Picture tick = Icons.Of(Icon.Check, 90), chest = Icons.Of(Icon.Chest, 170), openChest = Icons.Of(Icon.OpenChest, 170);
    readonly PlacedPicture[] ripples = Scenery.Ripples(stage);
    readonly Picture[] buoys = Buoys(Tone.Red), passedBuoys = Buoys(Tone.Green);

    public static void Build(SceneObject parent, int stage)
    {
        var film = ShortScene.Build(parent, Height, Scale, LoopSeconds, new CanoeFilm(stage).Draw);
        film.Owner.Parent!.Add<Mask>(mask => mask.Radius = 44);
    }

    void Draw(Painter painter, float time)
    {
        // At the end, the view follows the canoe under the bridge.
        var pan = 260 * Ease.InOutSine(ProgressBetween(time, winTimes[^1], winTimes[^1] + AdvanceSeconds));
        var won = winTimes.Sum(at => Ease.InOutSine(ProgressBetween(time, at, at + AdvanceSeconds)));
        DrawRiver(painter, time, pan);
        for (var i = 0; i < winTimes.Length; i++)
            painter.Draw(won > i + 0.9f ? passedBuoys[i] : buoys[i], LaneDistance / 2, pan + BowAt(i + 1) + 3 * MathF.Sin(time * 2 + i));

        var rivals = ProgressBetween(time, 0.4f, 6);
        DrawCrew(painter, time, left, -LaneDistance, pan + BowAt(0.5f + rivals * 1.4f), 0.6f);
        DrawCrew(painter, time, right, LaneDistance, pan + BowAt(0.8f + rivals * 0.9f), 0.5f);
        var bow = pan + (won > 2 ? BowAt(2) + (ArrivedY - BowAt(2)) * (won - 2) : BowAt(won));
        own.Cheers = won >= 2.99f;
        DrawCrew(painter, time, own, 0, bow, winTimes.Max(at => PowerAt(ProgressBetween(time, at, at + AdvanceSeconds))));
        DrawTicks(painter, time, bow + Canoes.HalfLength - 60);

        painter.Draw(bridge, 0, pan - 310);
        var chestHop = own.Cheers ? MathF.Abs(MathF.Sin(time * 6)) * 22 : 0;
        painter.Draw(own.Cheers ? openChest : chest, -230, pan - 338 - chestHop);
    }

    void DrawRiver(Painter painter, float time, float pan)
    {
        for (var x = -720; x < 720; x += 480)
            for (var y = (time / LoopSeconds * 480 + pan) % 480 - 880; y < 440; y += 480)
            {
                painter.Draw(water, x, y);
                foreach (var ripple in ripples)
                    painter.Draw(ripple.Picture, x + ripple.X, y + ripple.Y);
            }
    }

    static void DrawCrew(Painter painter, float time, CanoeCrew crew, float x, float bowY, float power)
    {
        crew.Power = power;
        crew.DrawWake(painter, x, bowY + Canoes.HalfLength, 1, time);
        crew.Draw(painter, x, bowY + Canoes.HalfLength, 1, time);
    }

    /// <summary>Draws a tick beside the canoe for a moment at each win.</summary>
    void DrawTicks(Painter painter, float time, float y)
    {
        foreach (var won in winTimes)
        {
            var pop = ProgressBetween(time, won - 0.5f, won - 0.2f) - ProgressBetween(time, won + 0.5f, won + 0.8f);
            if (pop <= 0)
                continue;
            painter.Draw(badge, -120, y, Ease.OutBack(pop));
            painter.Draw(tick, -120, y, Ease.OutBack(pop));
        }
    }

    static Picture[] Buoys(Tone tone) => [.. winTimes.Select((_, i) => Canoes.Buoy(i + 1, tone))];

    static float BowAt(float wins) => StartY + (FinishY - StartY) * wins / 3;

    /// <summary>How hard the crew paddles while the canoe moves ahead: less at the beginning and at the end.</summary>
    static float PowerAt(float part) => MathF.Min(1, MathF.Min(part, 1 - part) * 6);
}
