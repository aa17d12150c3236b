using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Flow;

/// <summary>
/// Arranges the signs of events and offers along both sides of the menu, in the order that the settings give. Signs that the settings don't
/// name come last, on the side that has fewer.
/// </summary>
/// <example>
/// <code>
/// MenuSigns.Add("winStreak", Icon.Flag, Tone.Green, Open).WithTimeLeft(WinStreak.TimeLeft)
///     .Introduce("WinStreak_TutorialShown", "Win levels in a row!");
/// </code>
/// </example>
public sealed class MenuSigns : Component
{
    /// <summary>The largest number of signs on each side. The player finds further offers in the shop.</summary>
    const int MaxPerSide = 10;

    /// <summary>Half the width of the area in the middle that belongs to the Play button.</summary>
    const float PlayHalfWidth = 380;

    /// <summary>Height that lives and coins take up at the upper edge of the window.</summary>
    const float HeaderHeight = 190;

    const float TabsHeight = 215;

    /// <summary>The largest gap between two signs.</summary>
    const float Gap = 14;

    /// <summary>The scale below which the signs get a second column, if there is room for it.</summary>
    const float MinScale = 0.8f;

    /// <summary>Usual height of the upper edge of the first sign, from the middle of the window.</summary>
    const float UsualTop = 713;

    const float Edge = 96;

    readonly List<(MenuSign Sign, int Place)>[] sides = [[], []];
    IconOrderWrapper order = new();
    Vector2 arrangedFor;

    public static MenuSigns? instance => World.Current.Instance<MenuSigns>();

    /// <param name="scale">The scale of the sign, which is less than 1 for things that matter less than events.</param>
    public static MenuSign Add(string id, Icon icon, Tone tone, Action open, float scale = 1) => instance!.Put(id, icon, tone, open, scale);

    /// <summary>Has the signs arranged again, because one of them has gone or changed its height.</summary>
    public void Rearrange() => arrangedFor = default;

    /// <summary>Whether there is a sign at or near a point of the canvas.</summary>
    public bool Covers(Vector3 point)
    {
        foreach (var side in sides)
            foreach (var (sign, _) in side)
                if (sign.Owner.IsActive && (sign.Owner.Position - point).Length() < MenuSign.Height)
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
        // While a lesson has taken a sign out of its column, the others stay as they are.
        if (arrangedFor != Owner.Box!.Size && !TutorialPanel.HasLifted)
            Arrange();
    }

    MenuSign Put(string id, Icon icon, Tone tone, Action open, float scale)
    {
        var sign = MenuSign.Build(Owner, id, icon, tone, open);
        sign.Scale = scale;
        var (side, place) = PlaceOf(id);
        var column = sides[side];
        column.Insert(column.FindLastIndex(other => other.Place <= place) + 1, (sign, place));
        sign.Gone += () =>
        {
            column.RemoveAll(other => other.Sign == sign);
            Rearrange();
        };
        Arrange();
        return sign;
    }

    (int Side, int Place) PlaceOf(string id)
    {
        if (order.leftIconOrder.Find(icon => icon.iconID == id) is { } onLeft)
            return (0, onLeft.order);
        if (order.rightIconOrder.Find(icon => icon.iconID == id) is { } onRight)
            return (1, onRight.order);
        return (sides[0].Count <= sides[1].Count ? 0 : 1, int.MaxValue);
    }

    /// <summary>
    /// If a side has too many signs for its height, the signs of both sides shrink together. If they would become too small, a wide window
    /// gives each side a second column.
    /// </summary>
    void Arrange()
    {
        arrangedFor = Owner.Box!.Size;
        foreach (var side in sides)
            foreach (var (i, (sign, _)) in side.Index())
                sign.Owner.IsActive = i < MaxPerSide;
        var half = arrangedFor / 2;
        var (top, bottom) = (half.Y - HeaderHeight, TabsHeight - half.Y);
        var (columns, size) = Split(1);
        if (size < MinScale && half.X - PlayHalfWidth >= 2 * MenuSign.Width)
            (columns, size) = Split(2);
        if (columns.Count == 0)
            return;
        var neededTop = bottom + columns.Max(column => HeightOf(column.Signs)) * size;
        top = Math.Clamp(neededTop, Math.Min(UsualTop, top), top);
        foreach (var (side, number, signs) in columns)
            Place(signs, side, Edge + number * (MenuSign.Width + 24), top, bottom, size);

        (List<(int Side, int Number, MenuSign[] Signs)> Columns, float Size) Split(int count)
        {
            var split = new List<(int Side, int Number, MenuSign[] Signs)>();
            var scale = 1f;
            foreach (var (side, all) in sides.Index())
            {
                if (all.Count == 0)
                    continue;
                var shown = all.Take(MaxPerSide).Select(it => it.Sign).ToArray();
                var perColumn = (shown.Length + count - 1) / count;
                foreach (var (number, signs) in shown.Chunk(perColumn).Index())
                {
                    split.Add((side, number, signs));
                    scale = Math.Min(scale, (top - bottom) / HeightOf(signs));
                }
            }
            return (split, scale);
        }
    }

    static void Place(MenuSign[] signs, int side, float x, float top, float bottom, float size)
    {
        var free = top - bottom - HeightOf(signs) * size;
        var gap = signs.Length < 2 ? 0 : Math.Clamp(free / (signs.Length - 1), 0, Gap);
        foreach (var sign in signs)
        {
            var scale = size * sign.Scale;
            sign.Owner.At(side == 0 ? x : -x, top - scale * MenuSign.Height / 2, side);
            sign.Owner.LocalScale = new(scale);
            top -= sign.NeededHeight * size + gap;
        }
    }

    static float HeightOf(MenuSign[] signs) => signs.Sum(sign => sign.NeededHeight);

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
