using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Play;

/// <summary>What all passengers of a level feel together.</summary>
enum LevelMood
{
    Calm,

    /// <summary>The time is about to run out.</summary>
    Hurry,

    /// <summary>The player hasn't touched anything for a while.</summary>
    Asleep,
    Lost,
}

// How the passengers react to what happens in the level.
partial class CustomerControl
{
    /// <summary>Seconds without a touch after which the passengers fall asleep.</summary>
    const int NapDelay = 30;

    /// <summary>From this number of seconds on the clock, the passengers are in a hurry.</summary>
    const int LastSeconds = 10;

    /// <summary>Seconds in which the wave of cheering passengers moves on by one cell.</summary>
    const double WaveDelay = 0.04;

    double touchedAt;

    /// <summary>Makes the passengers of a full vehicle raise their arms, in a wave that begins at the seat that was taken last.</summary>
    internal void Rejoice(SeatPanel full)
    {
        var last = lastSeated is { IsAlive: true } ? lastSeated.Owner.Position : full.Owner.Position;
        foreach (var rider in full.Seats.Where(seat => seat.IsAlive).SelectMany(seat => seat.Riders))
        {
            var distance = (rider.Owner.Position - last).Length();
            rider.Rejoice(World.Clock.Time + WaveDelay * distance / Vehicle.Pitch);
        }
    }

    /// <summary>Makes all passengers look surprised, for example because somebody flies through the air.</summary>
    internal void Startle(double seconds = 1.1)
    {
        foreach (var customer in customers)
            customer.Feel(Mood.Surprise, seconds);
    }

    protected override void OnFrame()
    {
        var now = World.Clock.Time;
        if (World.Input.IsPointerHeld || World.Input.PointerWentDown)
            touchedAt = now;
        var mood = MoodAt(now);
        var isHeld = Manager.instance is { seatPanel.State.IsBoardingPaused: true };
        foreach (var customer in customers)
        {
            if (isHeld)
                customer.CalmDown();
            if (!customer.IsOutOfSight)
                customer.UpdateAppearance(mood, now);
        }
    }

    LevelMood MoodAt(double now)
    {
        if (Manager.instance is { gameEnd: true, readyEnding: false, busMoving: false })
            return LevelMood.Lost;
        if (UIManager.instance is { IsClockRunning: true, totalSeconds: <= LastSeconds })
            return LevelMood.Hurry;
        return now - touchedAt > NapDelay ? LevelMood.Asleep : LevelMood.Calm;
    }
}
