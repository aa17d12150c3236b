using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Game.Play;

/// <summary>
/// Announces a hard level, or one with several vehicles, when it begins. The banner takes no touches and disappears after some seconds.
/// </summary>
public sealed class LevelBanner : Component
{
    const double Stay = 5;

    /// <summary>The banner's usual x position: the middle of most vehicles.</summary>
    const float UsualMiddle = -104;

    float middle;

    /// <summary>Shows the banner, unless the level is an ordinary one with a single vehicle.</summary>
    public static void Show(SceneObject canvas, Manager level)
    {
        var vehicles = level.gameSeatIndexList.Count;
        var text = (level.LevelDifficulty, vehicles) switch
        {
            (LevelDifficulty.VeryHard, _) => "Very hard level!",
            (LevelDifficulty.Hard, _) => "Hard level!",
            (_, > 1) => $"{vehicles} vehicles are waiting!",
            _ => "",
        };
        if (text == "")
            return;
        var tone = Tone.Of(level.LevelDifficulty, Tone.Orange);
        var style = TextStyles.On(tone, 62);
        var width = TextLayout.Measure(text, style).Width + 40;
        var fullWidth = width + 80;
        // Beside narrow vehicles, the passengers wait further to the left, so there is less room for the banner.
        var lineEdge = level.customerControl.CountEdge;
        var size = Math.Min(1, (lineEdge + View.Width / 2) / fullWidth);
        // Just above the booster bar, the banner covers neither seats nor passengers who walk to them. It doesn't cover the waiting
        // passengers either.
        var banner = Ui.Picture(Ui.Edges(canvas, "Announcement"), WidgetPictures.Ribbon(fullWidth, 112, tone))
            .At(0, BoosterButtonControl.ShelfTop + 66, 0.5f, 0).Owner;
        banner.Name = "Level banner";
        Ui.Label(banner, text, style: style).In(width, 90).At(0, 8);
        banner.LocalScale = new(size);
        banner.Add<LevelBanner>(it => it.middle = Math.Min(UsualMiddle, lineEdge - fullWidth * size / 2));
    }

    protected override void OnStart()
    {
        World.Find<Street>()?.IsBlank = true;
        var box = Owner.Box!;
        // Comes from the left and leaves to the right. In a wide window, the edges are further away than those of the canvas.
        var away = Math.Max(1200, (World.View.Size.X + box.Size.X) / 2);
        box.Offset = new(-away, box.Offset.Y);
        new Sequence(Owner).Append(box.MoveXTo(middle, 0.5).Ease(Ease.OutBack)).Wait(Stay - 1)
            .Append(box.MoveXTo(away, 0.5).Ease(Ease.InBack)).Call(Owner.Destroy);
    }
}
