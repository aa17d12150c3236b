using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>Shows the name of a sign in the menu while the pointer rests on it.</summary>
sealed class SignTitles : Component
{
    const double TitleDelay = 0.4;

    MenuSign? sign;

    /// <summary>
    /// The sign that the player has tapped, and therefore knows. Its name stays hidden until the pointer has been on another sign, or the
    /// player has tapped elsewhere.
    /// </summary>
    MenuSign? tapped;

    SceneObject? title;
    double since;

    protected override void OnFrame()
    {
        var found = Find();
        if (World.Input.PointerWentDown)
            tapped = found;
        else if (found != null && found != tapped)
            tapped = null;
        var current = World.Input.IsPointerHeld ? null : found;
        if (current != sign)
        {
            title?.Destroy();
            sign = current;
            title = null;
            since = World.Clock.RealTime;
        }
        else if (sign is { Title: not "" } && sign != tapped && title == null && World.Clock.RealTime - since >= TitleDelay)
            title = Show(sign);
    }

    /// <summary>The menu's sign under the mouse pointer. Null if there is none, or if something covers the sign.</summary>
    MenuSign? Find()
    {
        var pointer = World.Input.Pointer;
        for (var i = 0; i < Owner.Children.Count; i++)
            if (Owner.Children[i] is { IsActive: true } it && it.Box!.Contains(pointer) && it.Get<MenuSign>() is { } found)
                return World.Touch.HitsAt(pointer) is [var top, ..] && top.Owner == it ? found : null;
        return null;
    }

    static SceneObject Show(MenuSign sign)
    {
        const float height = 110, edge = 96;
        var owner = sign.Owner;
        var style = TextStyles.Plain(42);
        var width = TextLayout.Measure(sign.Title, style).Width + edge;
        var isLeft = owner.Position.X < 0;
        var it = Ui.Speech(owner.Parent!, sign.Title, isLeft ? Tail.Left : Tail.Right, width, height).In(width - edge + 8, 60)
            .Owner.Parent!;
        var distance = width / 2 + 84 * owner.LocalScale.X;
        it.At(0, 0).Position = owner.Position + new System.Numerics.Vector3(isLeft ? distance : -distance, 16, 0);
        it.PopUp(0, 0.2);
        return it;
    }
}
