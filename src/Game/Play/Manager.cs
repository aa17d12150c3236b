using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>Runs the level in play.</summary>
public sealed class Manager : Component
{
    bool isPaused;

    public static Manager? instance => World.Current.Instance<Manager>();

    /// <summary>The board of the vehicle in play; none before it is built.</summary>
    public SeatPanel? seatPanel;

    /// <summary>Seconds that were added to the level's clock.</summary>
    public int eklenenZaman;

    /// <summary>Seats that were moved in this level.</summary>
    public int endingMoveCount;

    /// <summary>Holds the passengers and the seats, not the time.</summary>
    public bool gamePaused
    {
        get => isPaused;
        set
        {
            isPaused = value;
            EventBus.Instance.Fire(new GameTogglePause(value));
        }
    }

    /// <summary>The free places on all seats.</summary>
    public int EmtySeatCount()
    {
        if (seatPanel is not { IsAlive: true, State: var board })
            return 0;
        var free = 0;
        for (var i = 0; i < board.SeatCount; i++)
            if (!board.Seat(i).Is(SeatMarks.Gone))
                free += board.Seat(i).Shape.Capacity() - board.Seat(i).SeatedCount;
        return free;
    }
}
