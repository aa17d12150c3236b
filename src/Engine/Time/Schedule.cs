namespace CoachHop.Engine;

/// <summary>
/// Carries out what is due in a frame. First come the routines that waited for this frame or for a condition. Then comes everything that is
/// due at a certain game time or real time, the earliest first. The tweens that are still running come last.
/// </summary>
sealed class Schedule(World world)
{
    readonly Waiting frame = new(), endOfFrame = new(), physics = new();

    public void Add(Routine routine, in Wait wait)
    {
        var list = wait.What switch
        {
            Wait.Kind.EndOfFrame => endOfFrame,
            Wait.Kind.Physics => physics,
            _ => frame,
        };
        list.Add(routine, (Func<bool>?)wait.Target, world.Clock.FrameCount);
    }

    public void RunDue()
    {
        frame.Release(world.Clock.FrameCount);
        var game = world.Clock.Game;
        var real = world.Clock.Real;
        while (true)
        {
            var gameDue = game.FindNextDue();
            var realDue = real.FindNextDue();
            var (earlier, other, due) = gameDue <= realDue ? (game, real, gameDue) : (real, game, realDue);
            if (double.IsPositiveInfinity(due))
                break;
            other.MoveTo(due);
            earlier.TakeNext().Happen();
        }
        game.EndFrame();
        real.EndFrame();
        world.Tweens.CatchUp();
    }

    public void RunPhysics() => physics.Release();

    public void RunEndOfFrame() => endOfFrame.Release();

    /// <summary>
    /// Routines that wait for the same point in a frame, such as its end. If a routine begins to wait while the others are being continued,
    /// it waits until that point comes again.
    /// </summary>
    sealed class Waiting
    {
        List<(Routine Routine, Func<bool>? Condition, long Since)> next = [], current = [];

        public void Add(Routine routine, Func<bool>? condition, long since) => next.Add((routine, condition, since));

        /// <param name="before">The number of a frame. Only routines that began to wait before this frame go on.</param>
        public void Release(long before = long.MaxValue)
        {
            (current, next) = (next, current);
            foreach (var waiting in current)
            {
                if (!waiting.Routine.IsRunning)
                    continue;
                if (waiting.Since < before && (waiting.Condition == null || waiting.Routine.IsConditionMet(waiting.Condition)))
                    waiting.Routine.Continue();
                else
                    next.Add(waiting);
            }
            current.Clear();
        }
    }
}
