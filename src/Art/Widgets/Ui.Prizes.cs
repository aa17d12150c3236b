using CoachHop.Engine;

namespace CoachHop.Art;

// Prizes, offers, rules, portraits, and the time that is left for something.
public static partial class Ui
{
    const float UsualCell = 160;

    /// <summary>A prize in a square cell. In a grid it is as large as the grid's cells.</summary>
    /// <param name="plate">The colour of a plate behind the icon. Boosters need one, as their icons are white. Null for other
    /// prizes.</param>
    public static SceneObject PrizeCell(SceneObject parent, Icon icon, string amount = "", RewardState state = RewardState.Plain,
        Tone? tone = null, Tone? plate = null)
    {
        var size = parent.Get<Layout>() is { Arrangement: Arrangement.Grid } grid ? grid.CellSize.X : UsualCell;
        var ground = state == RewardState.Locked ? Tone.Grey : tone ?? Tone.Blue;
        var it = Element(parent, icon.ToString(), size, size);
        var face = Element(it, "Face", size, size).At(0, 0);
        if (state == RewardState.Ready)
        {
            Picture(face, WidgetPictures.Halo(size * 0.85f, Tone.Yellow.Main)).At(0, 0);
            new Sequence(face).Append(face.ScaleTo(1.07f, 0.35).Ease(Ease.InOutSine)).Append(face.ScaleTo(1, 0.35).Ease(Ease.InOutSine))
                .Wait(0.5).Loop().RealTime();
        }
        if (state == RewardState.Taken)
            face.Add<Group>(group => group.Alpha = 0.7f);
        Picture(face, WidgetPictures.Cell(size, ground)).At(0, 0);

        var height = amount == "" ? size * 0.02f : size * 0.07f;
        if (plate == null)
            Icon(face, icon, size * 0.74f).At(0, height);
        else
            Token(face, icon, plate, size * 0.62f).At(0, height);
        if (amount != "")
        {
            var style = TextStyles.On(ground, size * 0.28f) with { OutlineWidth = 0.12f };
            var maxWidth = size * 0.78f;
            // A dark strip behind the letters. Otherwise the cell's rim would shine through between them and look like a dot.
            var width = Math.Min(maxWidth, TextLayout.Measure(amount, style).Width);
            Element(face, "Strip", width, 14).At(0, 12, 0.5f, 0).Add<Image>(strip => (strip.Tint, strip.Radius) = (ground.Deep, 7));
            Label(face, amount, style: style).In(maxWidth, size * 0.34f).At(0, -size * 0.37f);
        }

        if (state == RewardState.Taken)
            CheckMark(it, size * 0.36f).At(-size * 0.07f, -size * 0.07f, 1, 1);
        else if (state == RewardState.Locked)
            Icon(it, Art.Icon.Lock, size * 0.36f).At(-size * 0.08f, -size * 0.06f, 1, 1);
        return it;
    }

    /// <summary>Adds a tag to the cell of a prize. The tag shows the level from which the player can use the prize.</summary>
    public static void AddLevelTag(SceneObject cell, int level)
    {
        var size = cell.Box!.Size.X;
        var tag = Element(cell, "Level", size * 1.02f, size * 0.28f).At(0, -size * 0.1f, 0.5f, 1);
        tag.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, Tone.Navy));
        Icon(tag, Art.Icon.Lock, size * 0.29f).At(size * 0.17f, size * 0.01f, 0);
        Label(tag, $"Lv. {level}", style: TextStyles.On(Tone.Navy, size * 0.24f))
            .In(size * 0.6f, size * 0.28f).At(size * 0.12f, size * 0.01f);
    }

    /// <summary>A green badge with a tick, for something that is done or chosen.</summary>
    public static SceneObject CheckMark(SceneObject parent, float size = 56)
    {
        var it = Picture(parent, WidgetPictures.Badge(size, Tone.Green)).Owner;
        Icon(it, Art.Icon.Check, size * 0.68f).At(0, 0);
        return it;
    }

    /// <summary>A jagged label at the corner of an offer, such as "-60%" or "BEST".</summary>
    public static SceneObject Sticker(SceneObject parent, string text, Tone? tone = null, float size = 200)
    {
        var ground = tone ?? Tone.Red;
        var it = Picture(parent, WidgetPictures.Sticker(size, ground)).At(-size * 0.2f, -size * 0.1f, 1, 1).Owner;
        it.LocalAngles = new(0, 0, 10);
        Label(it, text, style: TextStyles.On(ground, size * 0.27f)).In(size * 0.72f, size * 0.6f).At(0, 0);
        return it;
    }

    /// <summary>A price that is struck out, beside the lower price of an offer.</summary>
    public static Label OldPrice(SceneObject parent, Func<string> price, float width, TextStyle? style = null)
    {
        const float thickness = 6;
        var textStyle = style ?? TextStyles.Plain(46, TextStyles.Pale);
        var label = Label(parent, " ", style: textStyle).In(width, textStyle.Size * 1.25f).BindText(price);
        var stroke = Element(label.Owner, "Stroke", width - 10, thickness).At(0, 0);
        stroke.LocalAngles = new(0, 0, 8);
        stroke.Add<Image>(line =>
        {
            line.Tint = Tone.Red.Main;
            line.Radius = thickness / 2;
            line.Alpha = 0.7f;
        });
        return label;
    }

    /// <summary>A clock that counts down from the given time.</summary>
    public static SceneObject Countdown(SceneObject parent, TimeSpan left)
    {
        var clock = World.Current.Clock;
        var end = clock.UtcNow + left;
        return Countdown(parent, () => end - clock.UtcNow);
    }

    /// <summary>
    /// Adds a card for each rule, with an icon and a text. All texts have the same size, at which even the longest one fits.
    /// </summary>
    public static void AddRules(SceneObject parent, params (Icon Icon, string Text)[] rules)
    {
        const float width = 612, height = 116;
        var size = rules.Min(rule => FittingSize(rule.Text));
        foreach (var (icon, text) in rules)
        {
            var row = Element(parent, "Rule", 800, 150);
            row.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Card(w, h));
            Icon(row, icon, 112).At(80, 0, 0);
            Label(row, text, size).In(width, height, wrap: true).At(468, 0, 0);
        }

        static float FittingSize(string text)
        {
            using var layout = new TextLayout(text, TextStyles.Plain(42), width, height);
            return layout.FontSize;
        }
    }

    /// <summary>Opens a page that explains how something works.</summary>
    public static void Explain(Tone frame, Tone banner, params (Icon Icon, string Text)[] rules)
    {
        var page = Page("How it works", frame, banner);
        AddRules(page.Body, rules);
        Button(page.Body, "Got it!", Tone.Green, page.Close, 560, 168);
        page.Open();
    }

    /// <summary>A clock with the time that is left of something. It turns red in the last three hours.</summary>
    public static SceneObject Countdown(SceneObject parent, Func<TimeSpan> left, Func<TimeSpan, string>? format = null)
    {
        const float width = 300, height = 60;
        var it = Element(parent, "Time", width, 84);
        var early = Pill(Tone.Navy);
        var late = Pill(Tone.Red);
        Icon(it, Art.Icon.Clock, 82).At(30, 2, 0);
        format ??= TimeLeftText.Format;
        Label(it, " ", style: TextStyles.On(Tone.Navy, 42)).In(width - 100, height).At(30, 2).BindText(() =>
        {
            // The time is calculated only once for the text and the colour, since the calculation can mean reading stored dates.
            var time = left();
            var isLate = time.TotalHours < 3;
            late.IsActive = isLate;
            early.IsActive = !isLate;
            return format(time);
        });
        return it;

        SceneObject Pill(Tone tone)
        {
            var pill = Element(it, tone.Name, width - 16, height).At(8, 0);
            pill.Add<Plate>(p => p.Make = (w, h) => WidgetPictures.Pill(w, h, tone));
            return pill;
        }
    }

    /// <summary>A portrait in a plain frame.</summary>
    public static FramedPortrait Portrait(SceneObject parent, Portrait who, Tone? frame = null, float size = 104)
    {
        var portrait = Element(parent, "Portrait", size, size).Add<FramedPortrait>(it => it.Tone = frame ?? Tone.Blue);
        return portrait.Show(who);
    }

    public static FramedPortrait Portrait(SceneObject parent, Look look, Tone? frame = null, float size = 104) =>
        Portrait(parent, new Portrait(look.Name, look, frame == Tone.Yellow ? Tone.Blue : Tone.Orange), frame, size);

    /// <summary>A player's portrait with the frame and the badge that the player wears.</summary>
    public static FramedPortrait Portrait(SceneObject parent, Portrait who, int frame, int badge, float size = 96) =>
        Element(parent, "Portrait", size, size).Add<FramedPortrait>().Show(who, frame, badge);

    /// <summary>A grid in which all elements get the same square size.</summary>
    public static SceneObject Grid(SceneObject parent, int columns, float cell, float spacing = 20)
    {
        var it = Arranged(parent, "Grid", Arrangement.Grid, spacing);
        var layout = it.Get<Layout>()!;
        layout.Columns = columns;
        layout.CellSize = new(cell);
        return it;
    }
}
