/*
 * Builds tweens that read a property once, when the delay has passed, and then write blends of
 * that value and the goal. Single numbers go through Change, while the tint and the scroll
 * position keep their start in a captured variable.
 */
using System.Numerics;
using SkiaSharp;
using static CoachHop.Engine.ObjectTweens;

namespace CoachHop.Engine;

/// <summary>Ready-made tweens for drawable components and for elements of the interface.</summary>
public static class InterfaceTweens
{
    extension(Drawable it)
    {
        public Tween FadeTo(float alpha, double seconds) => Change(it, seconds, d => d.Alpha, (d, v) => d.Alpha = v, alpha);

        /// <summary>Makes a drawing vanish grain by grain, or reappear.</summary>
        public Tween DissolveTo(float part, double seconds) =>
            Change(it, seconds, d => d.DissolveAmount, (d, v) => d.DissolveAmount = v, part);

        public Tween TintTo(SKColor to, double seconds)
        {
            // White is replaced by the current tint before the first blend. Repeats don't read it
            // again, so they start from the same tint.
            var start = SKColors.White;
            return new(it, seconds, () => start = it.Tint, t => it.Tint = Mix(start, to, t));
        }
    }

    extension(Group it)
    {
        public Tween FadeTo(float alpha, double seconds) => Change(it, seconds, g => g.Alpha, (g, v) => g.Alpha = v, alpha);
    }

    extension(Image it)
    {
        public Tween FillTo(float part, double seconds) => Change(it, seconds, i => i.FillAmount, (i, v) => i.FillAmount = v, part);
    }

    extension(Slider it)
    {
        public Tween SlideTo(float value, double seconds) => Change(it, seconds, s => s.Value, (s, v) => s.Value = v, value);
    }

    extension(ScrollView it)
    {
        /// <summary>Scrolls to a position from 0 to 1; see <see cref="ScrollView.Position"/>.</summary>
        public Tween ScrollTo(Vector2 position, double seconds)
        {
            var start = Vector2.Zero;
            // Lerp doesn't limit t, so an ease like OutBack briefly sets positions beyond the
            // goal.
            return new(it, seconds, () => start = it.Position, t => it.Position = Vector2.Lerp(start, position, t));
        }
    }

    static SKColor Mix(SKColor a, SKColor b, float t)
    {
        return new(Part(a.Red, b.Red), Part(a.Green, b.Green), Part(a.Blue, b.Blue), Part(a.Alpha, b.Alpha));

        // With such an ease, t can exceed 1: from 200 to 250 at 1.2 gives 260, which a byte can't
        // hold, so it becomes 255. The cast drops fractions.
        byte Part(byte from, byte to) => (byte)Math.Clamp(from + (to - from) * t, 0, 255);
    }
}
