using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>Draws the part of a dissolving bitmap that is left.</summary>
static class Grains
{
    /// <summary>
    /// Approximate size of the largest holes in a dissolving bitmap before the holes meet, in the units of <see cref="Picture.Bounds"/>.
    /// </summary>
    const float Size = 22;

    // The bitmap gets holes where a random pattern of clouds is thin. The holes grow until they meet.
    const string Source = """
        uniform shader picture;
        uniform float gone;
        uniform float size;

        float chance(float2 cell) {
            return fract(52.9829189 * fract(dot(mod(cell, 512), float2(0.06711056, 0.00583715))));
        }

        float cloud(float2 at) {
            float2 cell = floor(at);
            float2 part = smoothstep(0, 1, fract(at));
            return mix(mix(chance(cell), chance(cell + float2(1, 0)), part.x),
                mix(chance(cell + float2(0, 1)), chance(cell + float2(1, 1)), part.x), part.y);
        }

        half4 main(float2 at) {
            float thick = 0.65 * cloud(at / size) + 0.35 * cloud(at / size * 2.7 + 19);
            return picture.eval(at) * half(smoothstep(gone - 0.06, gone, thick * 0.94));
        }
        """;

    static readonly Lazy<SKRuntimeEffect> effect = new(() =>
        SKRuntimeEffect.CreateShader(Source, out var errors) ?? throw new InvalidOperationException(errors));

    public static void Draw(SKCanvas canvas, BakedPicture baked, float gone, SKPaint paint)
    {
        var (left, top) = (baked.Left, baked.Top);
        const SKShaderTileMode alone = SKShaderTileMode.Decal;
        using var picture = baked.Image.ToShader(
            alone, alone, new SKSamplingOptions(SKFilterMode.Linear), SKMatrix.CreateTranslation(left, top));
        using var uniforms = new SKRuntimeEffectUniforms(effect.Value) { ["gone"] = Math.Min(gone, 1), ["size"] = Size * baked.Scale };
        using var children = new SKRuntimeEffectChildren(effect.Value) { ["picture"] = picture };
        using var shader = effect.Value.ToShader(uniforms, children);
        paint.Shader = shader;
        canvas.DrawRect(left, top, baked.Image.Width, baked.Image.Height, paint);
        paint.Shader = null;
    }
}
