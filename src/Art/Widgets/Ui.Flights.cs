using System.Numerics;
using CoachHop.Engine;

namespace CoachHop.Art;

// Rewards that fly to a counter.
public static partial class Ui
{
    /// <summary>
    /// Rewards fly in an arc, so that they pass beside the title of a page without leaving the window. The arc bends towards a point to the
    /// left or right of the window's middle. The point's distance from the middle is <see cref="Swing"/> minus <see cref="SwingLess"/>
    /// times the target's distance from the middle. It's at least <see cref="Halfway"/> times the target's distance, so that rewards for a
    /// corner of a wide window leave the page below its title.
    /// </summary>
    const float Swing = 700, SwingLess = 0.4f, Halfway = 0.5f;

    /// <summary>Seconds from the start of one icon's flight to the next.</summary>
    const double FlightInterval = 0.035;

    const double FlightSeconds = 0.42;

    /// <summary>Makes icons burst out of one position on the canvas and fly to an element, one after the other.</summary>
    /// <param name="arrived">Called whenever an icon arrives, with the number of icons that have arrived so far.</param>
    public static void Fly(SceneObject canvas, Icon icon, Vector3 from, SceneObject to, int count = 6, Action<int>? arrived = null)
    {
        Burst.ThrowStars(canvas, from);
        for (var i = 0; i < count; i++)
        {
            var it = Icon(canvas, icon, 96).At(0, 0).Owner;
            var number = i + 1;
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var burstTo = from + new Vector3(sin, cos * 0.8f, 0) * 38 * MathF.Sqrt(number);
            it.Position = from;
            it.LocalScale = default;
            new Sequence(it).Append(it.MoveTo(burstTo, 0.15)).Join(it.ScaleTo(1, 0.15).Ease(Ease.OutBack))
                .Wait(i * FlightInterval)
                .Append(it.FlyTo(to, FlightSeconds)).Join(it.ScaleTo(0.7f, FlightSeconds).Ease(Ease.InQuad))
                .Call(Arrive).RealTime();

            void Arrive()
            {
                it.Destroy();
                to.PulseAndSparkle(canvas);
                arrived?.Invoke(number);
            }
        }
    }

    /// <summary>Makes an element fly to another one in an arc and turn on its way.</summary>
    /// <param name="turn">Degrees by which the element turns.</param>
    public static Tween FlyTo(this SceneObject it, SceneObject to, double seconds, float turn = 360)
    {
        Vector3 from = default, aside = default;
        return new Tween(it, seconds, ChooseArc, Move).Ease(Ease.InOutSine);

        void ChooseArc()
        {
            from = it.Position;
            var end = to.Position;
            var endDistance = MathF.Abs(end.X);
            var far = Math.Max(Swing - SwingLess * endDistance, Halfway * endDistance);
            // On the way to a target near the middle, the arc bends to the side where the icon starts.
            var isOnRight = endDistance > 60 ? end.X > 0 : from.X > 0;
            aside = new(isOnRight ? far : -far, from.Y + (end.Y - from.Y) * 0.6f, 0);
        }

        void Move(float t)
        {
            it.Position = Vector3.Lerp(Vector3.Lerp(from, aside, t), Vector3.Lerp(aside, to.Position, t), t);
            it.LocalAngles = new(0, 0, turn * (1 - t));
        }
    }

    /// <summary>Makes an element pulse and sparkle, because something has arrived there.</summary>
    public static void PulseAndSparkle(this SceneObject it, SceneObject canvas)
    {
        Burst.Sparkle(canvas, it.Position);
        if (!World.Current.Tweens.IsChanging(it))
            it.PunchScale(0.25f, 0.25, 1).RealTime();
    }
}
