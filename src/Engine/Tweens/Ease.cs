namespace CoachHop.Engine;

/// <summary>
/// Ways in which a change can speed up and slow down. Each method takes the part of the time that has passed, from 0 to 1, and returns the
/// part of the change that is done by then.
/// </summary>
public static class Ease
{
    const float Swing = 1.70158f;

    /// <summary>The ease of tweens that aren't given another one.</summary>
    public static float Default(float t) => OutQuad(t);

    public static float Linear(float t) => t;

    public static float InSine(float t) => 1 - MathF.Cos(t * MathF.PI / 2);
    public static float OutSine(float t) => MathF.Sin(t * MathF.PI / 2);
    public static float InOutSine(float t) => (1 - MathF.Cos(t * MathF.PI)) / 2;

    public static float InQuad(float t) => t * t;
    public static float OutQuad(float t) => 1 - InQuad(1 - t);
    public static float InOutQuad(float t) => Both(InQuad, t);

    public static float InCubic(float t) => t * t * t;
    public static float OutCubic(float t) => 1 - InCubic(1 - t);
    public static float InOutCubic(float t) => Both(InCubic, t);

    public static float InQuart(float t) => t * t * t * t;
    public static float OutQuart(float t) => 1 - InQuart(1 - t);
    public static float InOutQuart(float t) => Both(InQuart, t);

    public static float InQuint(float t) => t * t * t * t * t;
    public static float OutQuint(float t) => 1 - InQuint(1 - t);
    public static float InOutQuint(float t) => Both(InQuint, t);

    public static float InExpo(float t) => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1));
    public static float OutExpo(float t) => 1 - InExpo(1 - t);

    /// <summary>Goes a little in the opposite direction first.</summary>
    public static float InBack(float t) => t * t * ((Swing + 1) * t - Swing);

    /// <summary>Goes a little beyond the end and then returns to it.</summary>
    public static float OutBack(float t) => 1 - InBack(1 - t);
    public static float InOutBack(float t) => Both(InBack, t);

    public static float OutElastic(float t) =>
        t is <= 0 or >= 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((t - 0.075f) * MathF.Tau / 0.3f) + 1;

    public static float InElastic(float t) => 1 - OutElastic(1 - t);

    public static float OutBounce(float t) => t switch
    {
        < 1 / 2.75f => 7.5625f * t * t,
        < 2 / 2.75f => 7.5625f * (t - 1.5f / 2.75f) * (t - 1.5f / 2.75f) + 0.75f,
        < 2.5f / 2.75f => 7.5625f * (t - 2.25f / 2.75f) * (t - 2.25f / 2.75f) + 0.9375f,
        _ => 7.5625f * (t - 2.625f / 2.75f) * (t - 2.625f / 2.75f) + 0.984375f,
    };

    public static float InBounce(float t) => 1 - OutBounce(1 - t);

    /// <summary>Goes to the end and back to the beginning, like a flash of light.</summary>
    public static float Flash(float t) => 1 - MathF.Abs(2 * t - 1);

    static float Both(Func<float, float> into, float t) => t < 0.5f ? into(2 * t) / 2 : 1 - into(2 - 2 * t) / 2;
}
