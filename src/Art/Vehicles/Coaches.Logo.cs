using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Coaches
{
    /// <summary>A small picture of a whole vehicle, about as wide as <paramref name="width"/>.</summary>
    public static Picture Thumbnail(Vehicle vehicle, float width) =>
        Small($"logo/{vehicle.Number}/{vehicle.Kind}", Of(vehicle), width, null);

    /// <summary>A small picture of an ordinary coach.</summary>
    public static Picture Thumbnail(Tone tone, float width) => Small($"logo/{tone.Name}", Plain(tone, ""), width, null);

    /// <summary>A small picture of a vehicle in one dark colour, for a vehicle that the player hasn't reached yet.</summary>
    public static Picture Silhouette(Vehicle vehicle, float width) =>
        Small($"silhouette/{vehicle.Number}/{vehicle.Kind}", Of(vehicle), width, Tone.Navy.Side);

    static Picture Small(string name, Coach coach, float width, SKColor? color)
    {
        var scale = width / Width;
        var half = width / 2;
        var height = Height * scale;
        var bounds = new SKRect(-half * 1.35f, -height * 0.9f, half * 1.35f, height * 0.9f);
        return new($"coach/{name}/{width:0.#}", bounds, canvas =>
        {
            using var filter = color is { } one ? SKColorFilter.CreateBlendMode(one, SKBlendMode.SrcIn) : null;
            using var paint = new SKPaint { ColorFilter = filter };
            canvas.SaveLayer(bounds, paint);
            canvas.Translate(0, height / 2);
            canvas.Scale(scale);
            coach.Draw(canvas);
            canvas.Restore();
        }) { SolidArea = new(-half, -height / 2, half, height / 2) };
    }
}
