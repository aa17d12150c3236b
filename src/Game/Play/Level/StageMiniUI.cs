/*
 * Builds and updates one vehicle's marker in a level's row: a badge with the vehicle's thumbnail,
 * a tick, and a bar towards the next marker. The static Build creates the element and has the
 * private Build fill it, so the pictures exist before StageLevelUI first calls SetMini. From then
 * on SetMini alone changes the look, and Passed is final.
 */
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Game.Play;

public enum StageState { Passed, Playing, Waiting }

/// <summary>The marker of one vehicle in the row that <see cref="StageLevelUI"/> shows.</summary>
public sealed class StageMiniUI : Component
{
    const float Size = 112, BarWidth = 40;

    Image ring = null!, logo = null!;
    SceneObject check = null!;
    /// <summary>
    /// Null on the last marker, as no vehicle follows it.
    /// </summary>
    Image? bar;

    public StageState State { get; private set; } = StageState.Waiting;

    public static StageMiniUI Build(SceneObject parent, Vehicle vehicle, float x, bool hasNext)
    {
        var it = Ui.Element(parent, "Stage", Size, Size).At(x, 0);
        return it.Add<StageMiniUI>(marker => marker.Build(vehicle, hasNext));
    }

    public void SetMini(StageState state)
    {
        // The marker of a vehicle that has left stays as it is.
        if (State == StageState.Passed)
            return;
        // Must be compared before State is overwritten. A repeated state sets the same look again,
        // but without the animations below.
        var isNew = State != state;
        State = state;
        var tone = state switch
        {
            StageState.Passed => Tone.Green,
            StageState.Playing => Tone.Yellow,
            _ => Tone.Navy
        };
        ring.Picture = WidgetPictures.Badge(Size, tone);
        logo.Alpha = state == StageState.Waiting ? 0.55f : 1;
        check.IsActive = state == StageState.Passed;
        Owner.LocalScale = new(state == StageState.Playing ? 1.18f : 1);
        if (!isNew)
            return;
        Owner.PunchScale(0.2f, 0.4);
        if (state == StageState.Passed && bar != null)
            bar.FillTo(1, 0.5).Ease(Ease.Linear);
    }

    void Build(Vehicle vehicle, bool hasNext)
    {
        if (hasNext)
        {
            Ui.Element(Owner, "Way", BarWidth, 18).At(StageLevelUI.Step / 2, 0).Add<Image>(i => (i.Tint, i.Radius) = (Tone.Navy.Deep, 9));
            // Centred at 138 / 2 = 69, halfway to the next marker. It spans 49 to 89, so it
            // reaches 7 units into both 112-wide markers. It starts empty, and SetMini fills it
            // once this vehicle has passed.
            bar = Ui.Element(Owner, "Passed way", BarWidth, 12).At(StageLevelUI.Step / 2, 0)
                .Add<Image>(i =>
                {
                    i.Tint = Tone.Green.Main;
                    i.Radius = 6;
                    i.FillFrom = FillFrom.Left;
                    i.FillAmount = 0;
                });
        }
        ring = Ui.Picture(Owner, WidgetPictures.Badge(Size, Tone.Navy)).At(0, 0);
        logo = Ui.Picture(Owner, Coaches.Thumbnail(vehicle, 92)).At(0, 0);
        check = Ui.Picture(Owner, WidgetPictures.Badge(50, Tone.Green)).At(38, -34).Owner;
        Ui.Icon(check, Icon.Check, 36).At(0, 1);
        check.IsActive = false;
    }
}
