using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>
/// The signs of all events and offers, down both sides of the menu. Their places are settings; signs that these don't name stand behind
/// the others, on the side with more room.
/// </summary>
/// <example>
/// <code>
/// MenuSigns.Add("winStreak", Icon.Flag, Tone.Green, Open).Until(WinStreak.Left).Introduce("WinStreak_TutorialShown", "Win levels in a row!");
/// </code>
/// </example>
public sealed class MenuSigns : Component
{
    /// <summary>Signs that a side shows at most. Offers beyond them are found in the shop.</summary>
    const int Most = 10;

    /// <summary>From the middle of the window to the end of what belongs to Play, and from its edges to the counters and the tabs.</summary>
    const float Middle = 380, Above = 190, Below = 215;

    /// <summary>Where the first sign of a side usually begins, from the middle of the window.</summary>
    const float Top = 713;

    const float Edge = 96;

    readonly List<(MenuSign Sign, int Place)>[] sides = [[], []];
    IconOrderWrapper order = new();
    Vector2 arrangedFor;

    public static MenuSigns? instance => World.Current.Instance<MenuSigns>();

    public static MenuSign Add(string id, Icon icon, Tone tone, Action open) => instance!.Put(id, icon, tone, open);

    /// <summary>Whether a sign stands at or near a point of the canvas.</summary>
    public bool Covers(Vector3 point)
    {
        foreach (var side in sides)
            foreach (var (sign, _) in side)
                if (sign.Owner.On && (sign.Owner.Position - point).Length() < MenuSign.Height)
                    return true;
        return false;
    }

    protected override void OnCreate()
    {
        order = RemoteConfig.GetInstance().GetRecord<IconOrderWrapper>("MainMenuIconOrder");
        if (order is { leftIconOrder: [], rightIconOrder: [] })
            Log.Warning("jsonEmpty");
    }

    protected override void OnLateFrame()
    {
        // A lesson has taken a sign out of its column, and puts it back.
        if (arrangedFor != Owner.Box!.Size && !TutorialPanel.IsPlaying)
            Arrange();
    }

    MenuSign Put(string id, Icon icon, Tone tone, Action open)
    {
        var sign = MenuSign.Build(Owner, id, icon, tone, open);
        var (side, place) = PlaceOf(id);
        var column = sides[side];
        column.Insert(column.FindLastIndex(other => other.Place <= place) + 1, (sign, place));
        sign.Gone += () =>
        {
            column.RemoveAll(other => other.Sign == sign);
            arrangedFor = default;
        };
        Arrange();
        return sign;
    }

    (int Side, int Place) PlaceOf(string id)
    {
        foreach (var (side, places) in ((List<IconOrderSettings>[])[order.leftIconOrder, order.rightIconOrder]).Index())
            if (places.Find(icon => icon.iconID == id) is { } named)
                return (side, named.order);
        return (sides[0].Count <= sides[1].Count ? 0 : 1, int.MaxValue);
    }

    /// <summary>Signs get smaller where there are too many for their side, unless a wide window has room for a second column.</summary>
    void Arrange()
    {
        arrangedFor = Owner.Box!.Size;
        var (half, bottom) = (arrangedFor / 2, Below - arrangedFor.Y / 2);
        foreach (var (side, signs) in sides.Index())
        {
            var count = Math.Min(signs.Count, Most);
            var fit = (int)((Top - bottom) / MenuSign.Height);
            var columns = count > fit && half.X - Middle >= 2 * MenuSign.Width ? 2 : 1;
            var rows = Math.Max(1, (count + columns - 1) / columns);
            var top = Math.Clamp(bottom + rows * MenuSign.Height, Top, half.Y - Above);
            var size = Math.Min(1, (top - bottom) / rows / MenuSign.Height);
            foreach (var (i, (sign, _)) in signs.Index())
            {
                var x = Edge + (size - 1) * MenuSign.Width / 2 + i / rows * (MenuSign.Width + 24);
                sign.Owner.On = i < count;
                sign.Owner.At(side == 0 ? x : -x, top - (i % rows + 0.5f) * size * MenuSign.Height, side);
                sign.Owner.LocalScale = new(size);
            }
        }
    }

    public sealed class IconOrderWrapper
    {
        public List<IconOrderSettings> leftIconOrder = [], rightIconOrder = [];
    }

    public sealed class IconOrderSettings
    {
        public string iconID = "";
        public int order;
    }
}
