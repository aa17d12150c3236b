using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>The time of day in the street.</summary>
public enum Hour
{
    Noon,

    /// <summary>Before sunset.</summary>
    Evening,
    Night,
}

// What changes with the time of day: the sky with the sun, the moon and the stars, and the lights.
public static partial class Town
{
    static readonly SKColor lamp = new(0xFFFFC94A), lampLow = new(0xFFFFE9A6);

    /// <summary>The colours of the sky for each time of day, from its top down to the roofs.</summary>
    static readonly SKColor[][] skies =
    [
        [new(0xFF3F9CFF), new(0xFF7CC7FF), new(0xFFC8EEFF), new(0xFFFFF3D6)],
        [new(0xFF4C7FF0), new(0xFFB49BF2), new(0xFFFFB59A), new(0xFFFFE0A0)],
        [new(0xFF1C2270), new(0xFF4A38A8), new(0xFF9A55BE), new(0xFFE88AA8)],
    ];

    /// <summary>The sky as a narrow picture, which is stretched to the size that is needed.</summary>
    public static Picture Sky(Hour hour = Hour.Noon) => new($"sky/{hour}", new(-8, -512, 8, 512), canvas =>
    {
        using var shader = SKShader.CreateLinearGradient(new(0, -512), new(0, 512), skies[(int)hour], [0, 0.35f, 0.72f, 1],
            SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(-8, -512, 16, 1024, paint);
    }) { StretchArea = new(-4, -508, 4, 508) };

    public static Picture Sun { get; } = new("sun", new(-340, -340, 340, 340), canvas =>
    {
        canvas.Glow(Shape.Disc(0, 0, 330), default, 330, new SKColor(0xFFFFF6C8).Fade(0.85f), new SKColor(0xFFFFF6C8).Fade(0));
        canvas.Fill(Shape.Disc(0, 0, 92), SKColors.White, new SKColor(0xFFFFEFA0));
    });

    /// <summary>The sun before it sets, large and orange.</summary>
    public static Picture LowSun { get; } = new("low-sun", new(-420, -420, 420, 420), canvas =>
    {
        canvas.Glow(Shape.Disc(0, 0, 410), default, 410, new SKColor(0xFFFFB44A).Fade(0.9f), new SKColor(0xFFFF9A5A).Fade(0));
        canvas.Fill(Shape.Disc(0, 0, 122), new SKColor(0xFFFFE27A), new SKColor(0xFFFF8A3C));
    });

    public static Picture Moon { get; } = new("moon", new(-300, -300, 300, 300), canvas =>
    {
        canvas.Glow(Shape.Disc(0, 0, 290), default, 290, new SKColor(0xFFD8D4FF).Fade(0.5f), new SKColor(0xFFD8D4FF).Fade(0));
        canvas.Fill(Shape.Disc(0, 0, 92).Without(Shape.Disc(44, -34, 80)), new SKColor(0xFFFFFBE0), new SKColor(0xFFFFE7A0));
    });

    /// <summary>
    /// A field of stars that can be repeated side by side over the sky. The two kinds have their stars at different positions, and are
    /// drawn over each other.
    /// </summary>
    public static Picture Stars(int kind) => new($"stars/{kind % 2}", new(-StripWidth / 2, -480, StripWidth / 2, 480), canvas =>
    {
        for (var i = 0; i < 34; i++)
        {
            var x = (i * 0.618f + kind * 0.31f) % 1;
            var y = (i * 0.377f + kind * 0.53f) % 1;
            canvas.Fill(Shape.Disc((x - 0.5f) * StripWidth, (y - 0.5f) * 940, 2 + i * 7 % 5 * 0.8f),
                SKColors.White.Fade(0.55f + i % 3 * 0.2f));
        }
    });

    /// <summary>The lit windows of the <see cref="Skyline"/>, which are laid over it at night.</summary>
    public static Picture SkylineLights { get; } = StripOf("skyline-lights", 460, canvas =>
    {
        foreach (var (i, window) in FarWindows().Index())
            if (i % 3 != 1)
                canvas.Fill(window, lamp.Fade(0.85f));
    });

    /// <summary>The lit windows of the <see cref="Shops"/>, which are laid over them at night.</summary>
    public static Picture ShopLights { get; } = StripOf("shop-lights", 440, canvas =>
    {
        foreach (var (x, width, height, _, _) in shops)
        {
            foreach (var (i, window) in Windows(x, width, height).Index())
            {
                var isDark = (i * 5 + (int)width) % 4 == 0;
                if (window.Bottom < AwningTop && !isDark)
                    DrawLight(canvas, window, 9);
            }
            // The light ends at the awning and the door, which cover parts of the shop window.
            var shopWindow = ShopWindow(x, width);
            DrawLight(canvas, new(shopWindow.Left, -98, shopWindow.Right - 68, shopWindow.Bottom), 6);
        }
    });

    /// <summary>The light of a headlight, which falls from its lamp to the right.</summary>
    public static Picture Beam { get; } = new("headlight-beam", new(-20, -90, 560, 190), canvas =>
    {
        var cone = Shape.Of("M0 -16L540 -70Q560 60 540 180L0 22Z");
        canvas.Inside(cone, () => canvas.Glow(Shape.Disc(0, 0, 545), default, 545, lampLow.Fade(0.75f), lampLow.Fade(0)));
    });

    public static void DrawLight(SKCanvas canvas, SKRect window, float radius)
    {
        var pane = Shape.Box(window, radius);
        canvas.Shadow(pane, 26, 0, 0.6f, lamp);
        canvas.Fill(pane, lamp, lampLow);
    }
}
