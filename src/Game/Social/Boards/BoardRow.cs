using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Social;

/// <summary>Fills the rows of a leaderboard. These properties are the same for all of its rows.</summary>
/// <param name="Icon">The icon beside the scores, which shows what they count.</param>
/// <param name="ScoreWidth">Width of the widest score. All rows leave that much room, so that their icons are in line.</param>
/// <param name="Prize">Returns the prize of a place, counted from 1. Null for rows without prizes.</param>
sealed record BoardRow(Icon Icon, float ScoreWidth, Func<int, AnimationElement>? Prize = null)
{
    public const float Width = 948, Height = 128, Pitch = 140;

    /// <summary>
    /// The last place that the player's pinned row shows exactly. For later places, the pinned row shows "1000+", while the player's row in
    /// the list shows the exact place.
    /// </summary>
    const int LastExactPlace = 1000;

    const float TextSize = 48, IconSize = 74, PrizeSize = 96, Gap = 14, Lift = 4;

    public static float MeasureScores(IReadOnlyList<BoardPlayer> rows)
    {
        var widest = rows.Count == 0 ? 0 : rows.Max(row => row.score);
        // Measures the score with zeros in place of its digits, because no digit is noticeably wider.
        var text = new string([.. Counter.FormatAmount(widest).Select(c => char.IsDigit(c) ? '0' : c)]);
        return TextLayout.Measure(text, TextStyles.On(Tone.Green, TextSize)).Width;
    }

    /// <summary>Shows a player on an empty row.</summary>
    /// <param name="place">The player's place, from 1.</param>
    /// <param name="isPinned">Whether this row is the pinned copy of a row that is out of sight.</param>
    public void Fill(SceneObject row, int place, BoardPlayer who, bool isYou, float width = Width, bool isPinned = false)
    {
        var tone = isYou ? Tone.Green : Tone.Cream;
        var (placeX, portraitX, nameLeft, margin) = width < Width ? (48, 134, 206, 26) : (70, 186, 266, 36);
        TextStyle Style(float size) => isYou ? TextStyles.On(tone, size) : TextStyles.Plain(size);

        Ui.Picture(row, WidgetPictures.BoardTile(isYou ? width + 28 : width, isYou ? Height + 6 : Height, tone)).At(0, 0);
        var it = Ui.Element(row, "Content", width, Height).At(0, Lift);
        // Players without points get no medal, as on the podium.
        if (place <= 3 && who.score > 0)
            Ui.Icon(it, Icon.GoldMedal + place - 1, 100).At(placeX, 0, 0);
        else
        {
            var text = isPinned && place > LastExactPlace ? $"{LastExactPlace}+" : $"{place}";
            var size = text.Length switch { < 4 => 50, 4 => 42, _ => 36 };
            Ui.Label(it, text, style: Style(size)).In(110, 70).At(placeX, 0, 0).Owner.Name = "Place";
        }
        Faces.Put(it, who, 96, isYou).At(portraitX, 0, 0);

        var right = width - margin - ScoreWidth;
        Ui.Label(it, Counter.FormatAmount(who.score), style: Style(TextSize) with { HorizontalAlign = TextAlign.End })
            .In(ScoreWidth + 8, 70)
            .At(right + ScoreWidth / 2, 0, 0).Owner.Name = "Score";
        right -= Gap + IconSize;
        Ui.Icon(it, Icon, IconSize).At(right + IconSize / 2, 0, 0);
        if (Prize?.Invoke(place) is { } contents && Rewards.Any(contents))
        {
            right -= Gap + PrizeSize;
            var icon = place <= 3 ? Rewards.ChestIconsOf(3 - place).Shut : Icon.Gift;
            var prize = Ui.Icon(it, icon, PrizeSize).At(right + PrizeSize / 2, 0, 0).Owner;
            prize.Name = "Prize";
            prize.Add<Button>(button => button.Tapped = () => Rewards.ShowContents(prize, contents));
        }
        var room = right - Gap - nameLeft;
        var nameStyle = Style(TextSize) with { HorizontalAlign = TextAlign.Start };
        // A narrow row would cut off a long name, and players know their own row by its colour.
        var name = isYou && width < Width ? Ui.Label(it, "You", style: nameStyle) : Faces.AddName(it, who, nameStyle, isYou);
        name.In(room, 70, least: 0.7f).At(nameLeft + room / 2, 0, 0).Owner.Name = "Name";
        it.Add<WhenDrawn>();
    }
}
