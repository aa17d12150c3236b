namespace CoachHop.Engine;

/// <summary>
/// Carries out what a frame has due: first the routines that waited for this frame or for a condition, then everything timed, on the
/// game's and the real timeline together, in order of its moment; last the tweens that go on.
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
        list.Add(routine, (Func<bool>?)wait.Target, world.Clock.Frame);
    }

    public void RunDue()
    {
        frame.Release(world.Clock.Frame);
        var (game, real) = (world.Clock.Game, world.Clock.Real);
        while (true)
        {
            var (gamePart, realPart) = (game.NextPart(), real.NextPart());
            var (line, other, part) = gamePart <= realPart ? (game, real, gamePart) : (real, game, realPart);
            if (double.IsPositiveInfinity(part))
                break;
            other.MoveTo(part);
            line.TakeNext().Happen();
        }
        game.EndFrame();
        real.EndFrame();
        world.Tweens.Follow();
    }

    public void RunPhysics() => physics.Release();

    public void RunEndOfFrame() => endOfFrame.Release();

    /// <summary>
    /// Routines that wait for a point in the frame; one that starts to wait while the others are released waits for the next.
    /// </summary>
    sealed class Waiting
    {
        List<(Routine Routine, Func<bool>? Condition, long Since)> next = [], current = [];

        public void Add(Routine routine, Func<bool>? condition, long since) => next.Add((routine, condition, since));

        /// <param name="before">Only those go on that began to wait in an earlier frame than this.</param>
        public void Release(long before = long.MaxValue)
        {
            (current, next) = (next, current);
            foreach (var waiting in current)
            {
                if (!waiting.Routine.IsRunning)
                    continue;
                if (waiting.Since < before && (waiting.Condition == null || waiting.Routine.Finds(waiting.Condition)))
                    waiting.Routine.Continue();
                else
                    next.Add(waiting);
            }
            current.Clear();
        }
    }
}
