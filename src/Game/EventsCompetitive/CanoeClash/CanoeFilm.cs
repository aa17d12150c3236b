/*
 * Draws a short film of three canoes, in which three wins pull the player's own past its rivals to
 * the chest. Build hands ShortScene the painter that Scene makes, and Scene prepares the pictures
 * and crews once per stage. The painter then works out each frame from the time: the wins so far,
 * own, set the canoe's place, the buoys' colour and the chest, while pan moves river, canoes,
 * buoys and bridge together. The crews are shared between frames, so their power and cheers are
 * set anew before each drawing.
 */
using CoachHop.Engine;
using CoachHop.Game.Art;
using static CoachHop.Game.Art.ShortScene;

namespace CoachHop.Game.EventsCompetitive;

/// <summary>Shows on the river of a stage that every won level brings the canoe ahead, and that chests wait at the finish.</summary>
static class CanoeFilm
{
    const float Length = 7, Height = 470, Scale = 0.62f;

    /// <summary>When levels are won, and how long the canoe is pulled ahead then.</summary>
    static readonly float[] wins = [0.8f, 2.4f, 4];

    /// <summary>
    /// Shorter than the 1.6 between two wins, so that one pull ends before the next begins. The
    /// last ends at 4 + 1.3 = 5.3, which leaves 1.7 of the film for the open chest.
    /// </summary>
    const float Pull = 1.3f;

    public static void Build(SceneObject parent, int stage)
    {
        var film = ShortScene.Build(parent, Height, Scale, Length, Scene(stage));
        film.Owner.Parent!.Add<Mask>(mask => mask.Radius = 44);
    }

    static Action<Painter, float> Scene(int stage)
    {
        const float lane = 250, start = 130, line = -120, arrived = -506;
        // The player's crew has to stay at index 0, since the painter gives cheers, badges and the
        // run to the finish to that index.
        CanoeCrew[] crews =
        [
            new(Tone.Green, Look.Driver, Look.Of(5), 0), new(Tone.Red, Look.Of(1 + stage), Look.Of(7 + stage), 1),
            new(Tone.Purple, Look.Of(3 + stage), Look.Of(11 + stage), 2),
        ];
        var (water, ripples, bridge) = (Scenery.Water(stage), Scenery.Ripples(stage), Finish.Bridge(760));
        Picture[] buoys = [Canoes.Buoy(1, Tone.Red), Canoes.Buoy(2, Tone.Red), Canoes.Buoy(3, Tone.Red)];
        Picture[] passed = [Canoes.Buoy(1, Tone.Green), Canoes.Buoy(2, Tone.Green), Canoes.Buoy(3, Tone.Green)];
        var (chest, open, tick) = (Icons.Of(Icon.Chest, 170), Icons.Of(Icon.OpenChest, 170), Icons.Of(Icon.Check, 90));
        var badge = WidgetPictures.Badge(120, Tone.Green);

        return (painter, time) =>
        {
            // At the end the eye follows the canoe under the bridge.
            var pan = 260 * Ease.InOutSine(Between(time, wins[^1], wins[^1] + Pull));
            // The drift covers one tile of 480 over the whole film. The remainder keeps the first
            // row between -880 and -400, so rows that leave at the bottom are replaced at the top.
            for (var x = -720; x < 720; x += 480)
                for (var y = (time / Length * 480 + pan) % 480 - 880; y < 400; y += 480)
                {
                    painter.Draw(water, x, y);
                    foreach (var ripple in ripples)
                        painter.Draw(ripple.Picture, x + ripple.X, y + ripple.Y);
                }
            var own = wins.Sum(at => Ease.InOutSine(Between(time, at, at + Pull)));
            // Buoy i floats where the bow lies after i + 1 wins, and turns green slightly early,
            // at 0.9 of that pull.
            for (var i = 0; i < buoys.Length; i++)
                painter.Draw(own > i + 0.9f ? passed[i] : buoys[i], lane / 2, pan + BowAt(i + 1) + 3 * MathF.Sin(time * 2 + i));

            // A little less than 3, so that rounding in the sum of the eased pulls can't keep the
            // chest shut.
            var isIn = own >= 2.99f;
            // Rivals end at 1.9 and 1.7 wins, short of the finish at 3. The own canoe comes last
            // in the list and so is drawn over them; its power rises and fades within a sixth of
            // each pull.
            var rivals = Between(time, 0.4f, 6);
            (int Crew, float X, float Wins, float Power)[] all =
            [
                (1, -lane, 0.5f + rivals * 1.4f, 0.6f), (2, lane, 0.8f + rivals * 0.9f, 0.5f),
                (0, 0, own, wins.Max(at => MathF.Min(1, MathF.Min(Between(time, at, at + Pull), 1 - Between(time, at, at + Pull)) * 6))),
            ];
            foreach (var (crew, x, at, power) in all)
            {
                crews[crew].Power = power;
                crews[crew].Cheers = crew == 0 && isIn;
                // On its third win the own canoe runs on to arrived, beyond the finish line. Both
                // formulas give BowAt(2) at 2 wins, so it doesn't jump there.
                var y = (at > 2 && crew == 0 ? BowAt(2) + (arrived - BowAt(2)) * (at - 2) : BowAt(at)) + Canoes.Bow + pan;
                crews[crew].DrawWake(painter, x, y, 1, time);
                crews[crew].Draw(painter, x, y, 1, time);
                if (crew != 0)
                    continue;
                foreach (var won in wins)
                {
                    // Grows from 0.5 to 0.2 before the win and shrinks from 0.5 to 0.8 after it.
                    // For the win at 0.8, the badge shows from 0.3 to 1.6.
                    var pop = Between(time, won - 0.5f, won - 0.2f) - Between(time, won + 0.5f, won + 0.8f);
                    if (pop <= 0)
                        continue;
                    painter.Draw(badge, x - 120, y - 60, Ease.OutBack(pop));
                    painter.Draw(tick, x - 120, y - 60, Ease.OutBack(pop));
                }
            }
            painter.Draw(bridge, 0, pan - 270);
            painter.Draw(isIn ? open : chest, -230, pan - 310 - (isIn ? MathF.Abs(MathF.Sin(time * 6)) * 22 : 0));
        };

        static float BowAt(float wins) => start + (line - start) * wins / 3;
    }
}
