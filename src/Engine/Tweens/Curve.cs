namespace CoachHop.Engine;

/// <summary>A smooth curve through given points. <see cref="At"/> can serve as the ease of a tween.</summary>
public sealed class Curve(params (float Time, float Value)[] keys)
{
    /// <summary>The points in order of time. They may be changed while the curve is in use.</summary>
    public (float Time, float Value)[] Keys { get; } = keys;

    public float At(float time)
    {
        if (Keys.Length == 0)
            return 0;
        if (time <= Keys[0].Time)
            return Keys[0].Value;
        for (var i = 1; i < Keys.Length; i++)
        {
            if (time > Keys[i].Time)
                continue;
            var (from, to) = (Keys[i - 1], Keys[i]);
            var length = to.Time - from.Time;
            if (length <= 0)
                return to.Value;
            var t = (time - from.Time) / length;
            var (slopeFrom, slopeTo) = (Slope(i - 1) * length, Slope(i) * length);
            // A cubic curve through both points, with these slopes there.
            return ((2 * t - 3) * t * t + 1) * from.Value + ((t - 2) * t + 1) * t * slopeFrom
                + (3 - 2 * t) * t * t * to.Value + (t - 1) * t * t * slopeTo;
        }
        return Keys[^1].Value;
    }

    /// <summary>The slope of the curve at a point. It's 0 at peaks and valleys, because the curve would otherwise go beyond them.</summary>
    float Slope(int i)
    {
        if (i == 0 || i == Keys.Length - 1)
            return 0;
        var before = Rise(i - 1);
        var after = Rise(i);
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }

    float Rise(int i)
    {
        var length = Keys[i + 1].Time - Keys[i].Time;
        return length <= 0 ? 0 : (Keys[i + 1].Value - Keys[i].Value) / length;
    }
}
