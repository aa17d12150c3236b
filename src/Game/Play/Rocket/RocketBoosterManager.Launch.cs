using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

// The rocket's flight from the meter to a seat.
partial class RocketBoosterManager
{
    const double RiseSeconds = 0.55, DiveSeconds = 0.5;

    /// <summary>The seat on which the flying rocket is going to land, or null if none is flying.</summary>
    public Seat? TargetSeat { get; private set; }

    /// <summary>Whether a rocket is flying to the seat. Until the rocket has landed, the player can't pick up that seat.</summary>
    public bool IsTargetSeat(Seat seat) => seat == TargetSeat;

    void Launch()
    {
        var target = ChooseTarget();
        if (target != null && !isForced)
            UsedCount++;
        CurrentProgress = 0;
        fillQueueCount = 0;
        isForced = false;
        Meter.Empty();
        if (target != null)
            StartRoutine(UseSuperRocket(target));
    }

    /// <summary>
    /// Chooses a seat for the rocket, preferably a single one that faces the front and has a colour. Seats to which somebody is walking are
    /// left out. Returns null if no seat is suitable.
    /// </summary>
    static Seat? ChooseTarget()
    {
        const SeatMarks Unfit = SeatMarks.Immovable | SeatMarks.Rocket | SeatMarks.Zipper;
        var fit = Manager.instance!.sceneSeatList
            .Where(seat => !seat.State.Is(Unfit) && !seat.iceSeat && !seat.customerWaiting && !seat.soforKoltugu).ToList();
        return Pick(fit.FindAll(seat => seat.State.Shape == SeatShape.Single)) ?? Pick(fit.FindAll(seat => seat.doubleSeat));
    }

    static Seat? Pick(List<Seat> seats)
    {
        if (seats.Count == 0)
            return null;
        var forward = seats.FindAll(seat => seat.turnNumber == 0);
        var coloured = forward.FindAll(seat => !seat.transparentSeat);
        var best = coloured.Count > 0 ? coloured : forward.Count > 0 ? forward : seats;
        return best[World.Current.Random.Next(best.Count)];
    }

    IEnumerator<Wait> UseSuperRocket(Seat target)
    {
        TargetSeat = target;
        var rocket = Ui.Element(Owner.Parent!, "Rocket", 0, 0);
        rocket.Add<RocketSign>();
        rocket.Position = Meter.Owner.Position;
        var start = rocket.Position.AsVector2();
        SoundManager.instance?.Rocket();

        new Tween(rocket, RiseSeconds + DiveSeconds, null, Fly).Ease(Ease.InOutSine).OnEnd(rocket.Destroy);
        yield return Wait.Seconds(RiseSeconds + DiveSeconds);

        TargetSeat = null;
        if (!target.IsAlive)
            yield break;
        Burst.Puff(target.Panel.Owner, target.Owner.LocalPosition, 10, 1.1f, 0.7);
        target.SetRocketSeat();
        target.TossUp();

        // The rocket climbs above the seat and dives onto it. The seat's position is read in every frame, as the camera may be moving.
        void Fly(float part)
        {
            if (!target.IsAlive || World.Find<Camera>() is not { } camera)
                return;
            var end = camera.ToCanvas(target.Owner.Position);
            var top = new Vector2((start.X + end.X * 2) / 3, Math.Max(start.Y, end.Y) + 560);
            var at = Vector2.Lerp(Vector2.Lerp(start, top, part), Vector2.Lerp(top, end, part), part);
            var way = at - rocket.Position.AsVector2();
            rocket.Position = new(at, 0);
            if (way.LengthSquared() > 0.01f)
                rocket.LocalAngles = new(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI - 90);
            rocket.LocalScale = new(0.6f + 1.6f * part * (1 - part) * 2);
        }
    }

    /// <summary>
    /// Explains to the player what the meter is for, and stores that this has been done. Waits until the level has come in, because the
    /// meter is still below the window before that.
    /// </summary>
    IEnumerator<Wait> Explain()
    {
        Manager.instance?.Pause(PauseReason.BoosterPage);
        yield return Wait.Until(() => !LevelEntrance.IsRunning && Manager.instance is { busMoving: false });
        TutorialPanel.instance.ShowUITutorial(new()
        {
            TutorialStepDatas =
            {
                new()
                {
                    TutorialObjects = [Meter.Owner], ArrowTarget = Meter.Owner, ArrowOffset = new(0, 120), ArrowRotation = 180,
                    IsArrowAnim = true, PanelTarget = Meter.Owner, PanelOffset = new(0, 520),
                    PanelText = WinReward.Rocket.Effect
                }
            },
            OnTutorialComplete = () =>
            {
                StoredPreferencesManager.SetRocketBoosterTutorialShown(true);
                Manager.instance?.Resume(PauseReason.BoosterPage);
            }
        });
    }
}
