using CoachHop.Engine;

namespace CoachHop.Art;

// The buttons for the tools of the level editors.
public static partial class Ui
{
    /// <summary>A button for a tool of an editor. The picture of the tool is made smaller if it wouldn't fit.</summary>
    /// <param name="key">The key that does the same as a tap, which is shown on the button. Null if there is no such key.</param>
    /// <param name="isChosen">Whether the tool is in use.</param>
    /// <param name="isOff">Whether the tool can't be used at the moment, for example because no piece is selected.</param>
    public static Button Tool(SceneObject parent, string name, Picture face, Action tapped, float size = 116, string? key = null,
        bool isChosen = false, bool isOff = false)
    {
        const float margin = 0.76f;
        var it = Element(parent, name, size, size);
        it.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.ToolPlate(w, h, isChosen));
        var scale = Math.Min(1, size * margin / Math.Max(face.SolidArea.Width, face.SolidArea.Height));
        var image = Element(it, "Face", face.SolidArea.Width * scale, face.SolidArea.Height * scale).At(0, 0)
            .Add<Image>(i => i.Picture = face);
        image.Alpha = isOff ? 0.3f : 1;
        if (key != null)
            Picture(it, WidgetPictures.KeyCap(key)).At(-12, 12, 1, 0);
        return it.Add<Button>(button => (button.Tapped, button.IsInteractable) = (tapped, !isOff));
    }
}
