using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Play;

/// <summary>Tells at the start what awaits the player: a hard level, or several vehicles. It takes no touch and leaves by itself.</summary>
public sealed class LevelBanner : Component
{
    const double Stay = 5;
    const float Away = -1200;

    /// <summary>An ordinary level of one vehicle has none.</summary>
    public static void Show(SceneObject canvas, LevelDifficulty difficulty, int vehicles)
    {
        var text = (difficulty, vehicles) switch
        {
            (LevelDifficulty.VeryHard, _) => "Very hard level!",
            (LevelDifficulty.Hard, _) => "Hard level!",
            (_, > 1) => $"{vehicles} vehicles are waiting!",
            _ => "",
        };
        if (text == "")
            return;
        var tone = Tone.Of(difficulty, Tone.Orange);
        var banner = Ui.Picture(canvas, WidgetPictures.Ribbon(820, 132, tone)).At(Away, 616).Owner;
        banner.Name = "Level banner";
        Ui.Label(banner, text, style: Letters.On(tone, 72)).In(720, 96).At(0, 8);
        banner.Add<LevelBanner>();
    }

    protected override void OnStart()
    {
        var box = Owner.Box!;
        new Sequence(Owner).Append(box.MoveXTo(0, 0.5).Ease(Ease.OutBack)).Wait(Stay - 1)
            .Append(box.MoveXTo(-Away, 0.5).Ease(Ease.InBack)).Call(Owner.Destroy);
    }
}
