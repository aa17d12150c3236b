using CoachHop.Art;
using CoachHop.Engine;

namespace CoachHop.Game.Social;

/// <summary>
/// A card on the win page that shows how the player climbs in the weekly contest. The player's row stays where it is, while the rivals whom
/// the player has overtaken move down past it.
/// </summary>
public sealed class WeekClimb : Component
{
    public const float Height = 276;

    const float Head = 62, RowScale = 0.72f, Pitch = 100, Seconds = 1;

    readonly List<Rival> others = [];
    BoardRow rowStyle = null!;
    BoardPlayer you = null!;
    SceneObject own = null!;
    float width, ownY;
    int place;

    /// <summary>
    /// Whether the win page shows the weekly contest. The player must have a point in it. The win that unlocks the contest earns no point,
    /// and the player is told about the contest only afterwards.
    /// </summary>
    public static bool CanShow => WeeklyContest.Settings.weekly_win_panel && Contests.Week.Rows.OwnRow is { score: > 0 };

    /// <param name="after">Seconds until the animation begins.</param>
    public static WeekClimb Build(SceneObject parent, float width, double after)
    {
        var card = Ui.Element(parent, "Week", width, Height);
        card.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Card(w, h));
        var view = Ui.Element(card, "Rivals", 0, 0);
        view.Box!.Fill(Head, 6);
        view.Add<Mask>(mask => mask.Radius = 38);
        Ui.Label(card, "Week", style: TextStyles.Plain(42)).At(78, -Head / 2 - 6, 0, 1);
        var time = Ui.Countdown(card, () => Contests.Week.TimeLeft).At(-118, -Head / 2 - 6, 1, 1);
        time.LocalScale = new(0.72f);
        return card.Add<WeekClimb>(climb =>
        {
            climb.width = (width - 36) / RowScale;
            // Two whole rows fit: the player's and the next one below. If the player is last, the row above is shown instead.
            var rows = Contests.Week.Rows;
            climb.ownY = (rows.Place < rows.Count ? Pitch : -Pitch) / 2;
            climb.own = climb.AddRow(card, climb.ownY - (Head - 6) / 2);
            climb.Fill(view, after);
        });
    }

    void Fill(SceneObject view, double after)
    {
        var week = Contests.Week;
        var before = week.RowsOf(week.Run!, less: 1);
        var now = week.Rows;
        var (from, to) = (before.Place, now.Place);
        rowStyle = new(Icon.Trophy, BoardRow.MeasureScores(now));
        you = before.OwnRow!;
        foreach (var (index, who) in before.Where(who => who != you).Index())
        {
            // Rivals who are further away never come into sight.
            if (index >= to - 3 && index <= from)
                others.Add(new(AddRow(view, 0), who, index + 1));
        }
        Show(from);
        Tween.Call(after, () =>
        {
            you = now.OwnRow!;
            place = 0;
            Show(from);
        }, this).RealTime();
        if (from == to)
            return;
        Tween.Value(from, to, Seconds, Show, this).Ease(Ease.InOutSine).Delay(after).RealTime();
        var arrow = Ui.Element(Owner, "Climbed", 60, 60).At(6, own.Box!.Offset.Y + 34, 0);
        arrow.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, Tone.Green));
        Ui.Icon(arrow, Icon.Up, 40).At(0, 2);
        arrow.PopUp(after + Seconds);
    }

    /// <param name="at">The player's place. Between two whole numbers, the player is overtaking a rival.</param>
    void Show(float at)
    {
        foreach (var it in others)
        {
            var steps = StepsDownTo(it.Rank, at);
            it.Row.At(0, ownY - steps * Pitch);
            var rivalPlace = steps < 0 ? it.Rank : it.Rank + 1;
            if (it.Place == rivalPlace)
                continue;
            it.Place = rivalPlace;
            Write(it.Row, rivalPlace, it.Who, isYou: false);
        }
        var ownPlace = (int)MathF.Round(at);
        if (place == ownPlace)
            return;
        place = ownPlace;
        Write(own, place, you, isYou: true);
    }

    /// <summary>
    /// The number of rows from the player's down to a rival's. While the player overtakes the rival, it changes from -1 to 1.
    /// </summary>
    static float StepsDownTo(int rank, float at)
    {
        if (at >= rank + 1)
            return rank - at;
        return at <= rank ? rank + 1 - at : 1 - 2 * (at - rank);
    }

    void Write(SceneObject row, int place, BoardPlayer who, bool isYou)
    {
        row.DestroyChildren();
        rowStyle.Fill(row, place, who, isYou, width);
    }

    SceneObject AddRow(SceneObject parent, float y)
    {
        var it = Ui.Element(parent, "Row", width, BoardRow.Height).At(0, y);
        it.LocalScale = new(RowScale);
        return it;
    }

    /// <param name="Rank">The rival's rank among all rivals, from 1.</param>
    sealed record Rival(SceneObject Row, BoardPlayer Who, int Rank)
    {
        /// <summary>The place that the rival's row shows at the moment.</summary>
        public int Place { get; set; }
    }
}
