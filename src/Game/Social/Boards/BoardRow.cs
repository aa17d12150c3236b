using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;

namespace CoachHop.Game.Social;

/// <summary>One player on a board, and what all rows of that board share.</summary>
/// <param name="Sign">What the scores count.</param>
/// <param name="ScoreWidth">The room for the widest of them, so that all signs stand below each other.</param>
/// <param name="Prize">What a place wins.</param>
sealed record BoardRow(Icon Sign, float ScoreWidth, Func<int, AnimationElement>? Prize = null)
{
    public const float Width = 948, Height = 128, Pitch = 140;

    /// <summary>The pinned row counts no further; the one in the list does.</summary>
    const int Uncounted = 1000;

    const float Letter = 48, SignSize = 74, PrizeSize = 96, Gap = 14, Lift = 4;

    public static float Measure(IReadOnlyList<BoardPlayer> rows)
    {
        var widest = rows.Count == 0 ? 0 : rows.Max(row => row.score);
        // Zeros are as wide as any figure.
        var text = new string([.. Counter.Text(widest).Select(c => char.IsDigit(c) ? '0' : c)]);
        return TextLayout.Measure(text, Letters.On(Tone.Green, Letter)).Width;
    }

    /// <summary>Puts somebody onto an empty row.</summary>
    /// <param name="place">From 1.</param>
    /// <param name="isPinned">It stands for a row that is out of sight.</param>
    public void Fill(SceneObject row, int place, BoardPlayer who, bool isYou, float width = Width, bool isPinned = false)
    {
        var tone = isYou ? Tone.Green : Tone.Cream;
        // The middle of place and portrait, where names begin, and where scores end.
        var (first, second, left, end) = width < Width ? (48, 134, 206, 26) : (70, 186, 266, 36);
        TextStyle Style(float size) => isYou ? Letters.On(tone, size) : Letters.Plain(size);

        Ui.Picture(row, WidgetPictures.BoardTile(isYou ? width + 28 : width, isYou ? Height + 6 : Height, tone)).At(0, 0);
        var it = Ui.Element(row, "Content", width, Height).At(0, Lift);
        // As on a podium, medals wait for the first point.
        if (place <= 3 && who.score > 0)
            Ui.Icon(it, Icon.GoldMedal + place - 1, 100).At(first, 0, 0);
        else
        {
            var text = isPinned && place > Uncounted ? $"{Uncounted}+" : $"{place}";
            var size = text.Length switch { < 4 => 50, 4 => 42, _ => 36 };
            Ui.Label(it, text, style: Style(size)).In(110, 70).At(first, 0, 0).Owner.Name = "Place";
        }
        Faces.Put(it, who, 96, isYou).At(second, 0, 0);

        var right = width - end - ScoreWidth;
        Ui.Label(it, Counter.Text(who.score), style: Style(Letter) with { Across = TextAlign.End }).In(ScoreWidth + 8, 70)
            .At(right + ScoreWidth / 2, 0, 0).Owner.Name = "Score";
        right -= Gap + SignSize;
        Ui.Icon(it, Sign, SignSize).At(right + SignSize / 2, 0, 0);
        if (Prize?.Invoke(place) is { } contents && Rewards.Any(contents))
        {
            right -= Gap + PrizeSize;
            var prize = Ui.Icon(it, place <= 3 ? Rewards.ChestOf(3 - place).Shut : Icon.Gift, PrizeSize).At(right + PrizeSize / 2, 0, 0).Owner;
            prize.Name = "Prize";
            prize.Add<Button>(button => button.Tapped = () => Rewards.Tell(prize, contents));
        }
        var room = right - Gap - left;
        Faces.Write(it, who, Style(Letter) with { Across = TextAlign.Start }, isYou).In(room, 70, least: 0.7f)
            .At(left + room / 2, 0, 0).Owner.Name = "Name";
        it.Add<WhenDrawn>();
    }
}
