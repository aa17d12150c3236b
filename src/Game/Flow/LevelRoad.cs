/*
 * Lines up badges for the given level and the ones after it, each drawn on top of a thin bar.
 * LevelSchedule supplies the difficulty of each level, which affects the badge's tone and size.
 */
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>Builds the short road above the Play button, with the numbers of the next levels. Hard levels stand out.</summary>
static class LevelRoad
{
    const int LevelCount = 5;
    const float Step = 126, Height = 56;

    public static SceneObject Build(SceneObject parent, int level)
    {
        // Five points have four gaps between them, so the road is 4 * 126 = 504 wide.
        var road = Ui.Element(parent, "Road", (LevelCount - 1) * Step, Height);
        Ui.Element(road, "Way", (LevelCount - 1) * Step, 14).At(0, 0)
            .Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Pill(w, h, Tone.Navy));
        for (var i = 0; i < LevelCount; i++)
        {
            var difficulty = LevelSchedule.DifficultyOf(level + i);
            var tone = Tone.Of(difficulty, i == 0 ? Tone.Green : Tone.Blue);
            // An enlarged badge is about 121 wide, which still fits into a step of 126.
            var size = difficulty == LevelDifficulty.Normal ? 1 : 1.16f;
            var point = Ui.Element(road, $"Level {level + i}", 104 * size, Height * size).At(i * Step, 0, 0);
            point.Add<Plate>(plate => plate.Make = (w, h) => WidgetPictures.Badge(w, h, tone));
            Ui.Label(point, $"{level + i}", style: TextStyles.On(tone, 38)).In(92 * size, 50).At(0, 1);
        }
        return road;
    }
}
