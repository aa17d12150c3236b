using System.Numerics;

namespace CoachHop.Engine;

/// <summary>
/// Ready-made tweens for scene objects and their boxes. Those for a single axis change only that axis, so several of them can run at the
/// same time.
/// </summary>
public static class ObjectTweens
{
    extension(SceneObject it)
    {
        public Tween MoveTo(Vector3 to, double seconds) => Change(it, seconds, o => o.Position, (o, v) => o.Position = v, to);

        public Tween MoveXTo(float to, double seconds) =>
            Change(it, seconds, o => o.Position.X, (o, v) => o.Position = o.Position with { X = v }, to);

        public Tween MoveYTo(float to, double seconds) =>
            Change(it, seconds, o => o.Position.Y, (o, v) => o.Position = o.Position with { Y = v }, to);

        public Tween MoveZTo(float to, double seconds) =>
            Change(it, seconds, o => o.Position.Z, (o, v) => o.Position = o.Position with { Z = v }, to);

        public Tween MoveLocalTo(Vector3 to, double seconds) =>
            Change(it, seconds, o => o.LocalPosition, (o, v) => o.LocalPosition = v, to);

        public Tween MoveLocalXTo(float to, double seconds) =>
            Change(it, seconds, o => o.LocalPosition.X, (o, v) => o.LocalPosition = o.LocalPosition with { X = v }, to);

        public Tween MoveLocalYTo(float to, double seconds) =>
            Change(it, seconds, o => o.LocalPosition.Y, (o, v) => o.LocalPosition = o.LocalPosition with { Y = v }, to);

        public Tween MoveLocalZTo(float to, double seconds) =>
            Change(it, seconds, o => o.LocalPosition.Z, (o, v) => o.LocalPosition = o.LocalPosition with { Z = v }, to);

        /// <summary>
        /// Turns the object to these angles, relative to its parent. It doesn't take the shortest way: from 0 to 270 degrees, it makes
        /// three quarters of a turn.
        /// </summary>
        public Tween TurnTo(Vector3 angles, double seconds) => Change(it, seconds, o => o.LocalAngles, (o, v) => o.LocalAngles = v, angles);

        public Tween ScaleTo(Vector3 to, double seconds) => Change(it, seconds, o => o.LocalScale, (o, v) => o.LocalScale = v, to);
        public Tween ScaleTo(float to, double seconds) => it.ScaleTo(new Vector3(to), seconds);

        public Tween ScaleXTo(float to, double seconds) =>
            Change(it, seconds, o => o.LocalScale.X, (o, v) => o.LocalScale = o.LocalScale with { X = v }, to);

        public Tween ScaleYTo(float to, double seconds) =>
            Change(it, seconds, o => o.LocalScale.Y, (o, v) => o.LocalScale = o.LocalScale with { Y = v }, to);

        /// <summary>Moves the object to a position in several leaps. Each leap rises by the given height along the y axis.</summary>
        public Tween JumpTo(Vector3 to, float height, int leaps, double seconds) =>
            Leap(it, to, height, leaps, seconds, o => o.Position, (o, v) => o.Position = v);

        public Tween JumpLocalTo(Vector3 to, float height, int leaps, double seconds) =>
            Leap(it, to, height, leaps, seconds, o => o.LocalPosition, (o, v) => o.LocalPosition = v);

        /// <summary>Moves the object along a smooth path through the points.</summary>
        public Tween MoveAlong(IReadOnlyList<Vector3> points, double seconds)
        {
            var path = new List<Vector3>();
            return new(it, seconds, () => path.AddRange([it.Position, .. points]), t => it.Position = OnPath(path, t));
        }

        /// <summary>Makes the object swell and then swing back to its size, as if it had been hit.</summary>
        public Tween PunchScale(float by, double seconds, int swings = 3) => Swing(it, seconds, nameof(PunchScale), o => o.LocalScale,
            (o, rest, t) => o.LocalScale = rest * (1 + by * (1 - t) * MathF.Sin(t * swings * MathF.PI)));

        /// <summary>Makes the object tremble. It ends where it was before.</summary>
        public Tween Shake(float by, double seconds) => Swing(it, seconds, nameof(Shake), o => o.LocalPosition,
            (o, rest, t) => o.LocalPosition = rest + by * (1 - t) * new Vector3(MathF.Sin(t * 71), MathF.Cos(t * 83) - (1 - t), 0));

        /// <summary>
        /// Turns the object back and forth, by up to the given angle at first and then less and less, until it's where it was before.
        /// </summary>
        public Tween ShakeTurn(float degrees, double seconds, int swings = 10) => Swing(it, seconds, nameof(ShakeTurn), o => o.LocalAngles,
            (o, rest, t) => o.LocalAngles = rest + new Vector3(0, 0, degrees * (1 - t) * MathF.Sin(t * swings * MathF.PI)));
    }

    extension(Box it)
    {
        public Tween MoveTo(Vector2 anchored, double seconds)
        {
            var start = Vector2.Zero;
            return new(it.Owner, seconds, () => start = it.Offset, t => it.Offset = Vector2.Lerp(start, anchored, t));
        }

        public Tween SizeTo(Vector2 size, double seconds)
        {
            var start = Vector2.Zero;
            return new(it.Owner, seconds, () => start = it.Size, t => it.Size = Vector2.Lerp(start, size, t));
        }

        public Tween MoveXTo(float to, double seconds) =>
            Change(it.Owner, seconds, _ => it.Offset.X, (_, v) => it.Offset = it.Offset with { X = v }, to);

        public Tween MoveYTo(float to, double seconds) =>
            Change(it.Owner, seconds, _ => it.Offset.Y, (_, v) => it.Offset = it.Offset with { Y = v }, to);
    }

    internal static Tween Change<T>(T it, double seconds, Func<T, float> get, Action<T, float> set, float to) where T : class
    {
        var start = 0f;
        return new(it, seconds, () => start = get(it), t => set(it, start + (to - start) * t));
    }

    static Tween Change<T>(T it, double seconds, Func<T, Vector3> get, Action<T, Vector3> set, Vector3 to) where T : class
    {
        var start = Vector3.Zero;
        return new(it, seconds, () => start = get(it), t => set(it, Vector3.Lerp(start, to, t)));
    }

    /// <summary>
    /// Makes a property swing around its current value and return to it. If an earlier swing of the same kind is still running, it's
    /// completed first. Otherwise the object would keep a value from the middle of that swing.
    /// </summary>
    static Tween Swing(SceneObject it, double seconds, string kind, Func<SceneObject, Vector3> get,
        Action<SceneObject, Vector3, float> show)
    {
        var rest = Vector3.Zero;
        var swing = (Tween?)null;
        swing = new(it, seconds, Begin, t => show(it, rest, t));
        return swing.Ease(Ease.Linear).Tagged(kind);

        void Begin()
        {
            it.World.Tweens.CompleteBefore(swing!);
            rest = get(it);
        }
    }

    static Tween Leap(SceneObject it, Vector3 to, float height, int leaps, double seconds,
        Func<SceneObject, Vector3> get, Action<SceneObject, Vector3> set)
    {
        var start = Vector3.Zero;
        return new(it, seconds, () => start = get(it), t =>
        {
            var leap = t * leaps % 1;
            var rise = t >= 1 ? 0 : 4 * height * leap * (1 - leap);
            set(it, Vector3.Lerp(start, to, t) + new Vector3(0, rise, 0));
        });
    }

    static Vector3 OnPath(List<Vector3> points, float t)
    {
        var at = t * (points.Count - 1);
        var i = Math.Clamp((int)at, 0, points.Count - 2);
        var part = at - i;
        var before = points[Math.Max(i - 1, 0)];
        var from = points[i];
        var to = points[i + 1];
        var after = points[Math.Min(i + 2, points.Count - 1)];
        // A cubic curve. At each inner point, it runs parallel to the line between the two neighbouring points.
        return 0.5f * (2 * from + (to - before) * part + (2 * before - 5 * from + 4 * to - after) * part * part
            + (3 * from - 3 * to + after - before) * part * part * part);
    }
}
