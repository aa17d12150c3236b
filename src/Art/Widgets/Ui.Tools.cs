using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>What the finger can use in editors.</summary>
public static partial class Ui
{
    /// <summary>A tool on its plate, drawn as large as fits.</summary>
    /// <param name="key">What is printed on the key that does the same.</param>
    /// <param name="isChosen">It is in use now.</param>
    /// <param name="isOff">It doesn't go with what is chosen.</param>
    public static Button Tool(SceneObject parent, string name, Picture face, Action tapped, float size = 116, string? key = null,
        bool isChosen = false, bool isOff = false)
    {
        const float margin = 0.76f;
        var it = Element(parent, name, size, size);
        it.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.ToolPlate(w, h, isChosen));
        var scale = Math.Min(1, size * margin / Math.Max(face.Solid.Width, face.Solid.Height));
        var image = Element(it, "Face", face.Solid.Width * scale, face.Solid.Height * scale).At(0, 0).Add<Image>(i => i.Picture = face);
        image.Alpha = isOff ? 0.3f : 1;
        if (key != null)
            Picture(it, WidgetPictures.KeyCap(key)).At(-12, 12, 1, 0);
        return it.Add<Button>(button => (button.Tapped, button.Interactable) = (tapped, !isOff));
    }
}
