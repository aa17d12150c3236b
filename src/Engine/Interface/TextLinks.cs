using System.Numerics;

namespace CoachHop.Engine;

/// <summary>Makes the links in a label react to taps.</summary>
public sealed class TextLinks : Touchable
{
    /// <summary>Called with the address of the tapped link.</summary>
    public Action<string>? Tapped { get; set; }

    protected internal override void OnRelease(Vector2 at, bool isTap)
    {
        if (!isTap || Get<Label>() is not { } label)
            return;
        var place = Owner.ToLocal(new(at, 0));
        var area = Owner.Box!.Area;
        if (label.Layout.LinkAt(new(place.X - area.Left, -place.Y - area.Top)) is { } address)
            Run(Tapped, address);
    }
}
