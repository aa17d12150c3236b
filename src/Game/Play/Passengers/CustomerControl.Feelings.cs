using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Game.Play;

/// <summary>What all passengers of a level feel together.</summary>
enum LevelMood
{
    Calm,

    /// <summary>The clock runs out.</summary>
    Hurry,

    /// <summary>Nobody has touched anything for a while.</summary>
    Asleep,
    Lost,
}

/// <summary>How the passengers take what happens.</summary>
partial class CustomerControl
{
    /// <summary>Seconds without a touch until they fall asleep, and on the clock from which on they hurry.</summary>
    const int Nap = 30, LastSeconds = 10;

    /// <summary>A wave of joy runs over a cell in this time.</summary>
    const double WaveSpeed = 0.04;

    double touchedAt;

    /// <summary>The vehicle is full: arms go up in a wave from the seat that was taken last.</summary>
    internal void Rejoice(SeatPanel full)
    {
        var last = lastSeated is { IsAlive: true } ? lastSeated.Owner.Position : full.Owner.Position;
        foreach (var seat in full.Seats)
            foreach (var rider in seat.IsAlive ? seat.Riders : [])
                rider.Rejoice(World.Clock.Time + WaveSpeed * (rider.Owner.Position - last).Length() / Vehicle.Pitch);
    }

    /// <summary>Something flies through the air, and everybody looks at it.</summary>
    internal void Startle(double seconds = 1.1)
    {
        foreach (var customer in customers)
            customer.Feel(Mood.Surprise, seconds);
    }

    protected override void OnFrame()
    {
        var now = World.Clock.Time;
        if (World.Input.IsHeld || World.Input.WentDown)
            touchedAt = now;
        var mood = MoodAt(now);
        var isHeld = Manager.instance is { seatPanel.State.Paused: true };
        foreach (var customer in customers)
        {
            if (isHeld)
                customer.CalmDown();
            if (!customer.IsOutOfSight)
                customer.Behave(mood, now);
        }
    }

    LevelMood MoodAt(double now)
    {
        if (Manager.instance is { gameEnd: true, readyEnding: false, busMoving: false })
            return LevelMood.Lost;
        if (UIManager.instance is { IsClockRunning: true, totalSeconds: <= LastSeconds })
            return LevelMood.Hurry;
        return now - touchedAt > Nap ? LevelMood.Asleep : LevelMood.Calm;
    }
}
