namespace CoachHop.Engine;

/// <summary>
/// Carries out what a frame has due: first the routines that waited for this frame or for a condition, then everything timed, on the
/// game's and the real timeline together, in order of its moment; last the tweens that go on.
/// </summary>
public sealed class Schedule
{
    readonly World world;
    readonly Waiting frame = new(), endOfFrame = new(), physics = new();

    internal Schedule(World world) => this.world = world;

    internal void Add(Routine routine, in Wait wait)
    {
        var list = wait.What switch
        {
            Wait.Kind.EndOfFrame => endOfFrame,
            Wait.Kind.Physics => physics,
            _ => frame,
        };
        list.Next.Add((routine, (Func<bool>?)wait.Target, world.Clock.Frame));
    }

    internal void RunDue()
    {
        frame.Release(world.Clock.Frame);
        var game = world.Clock.Game;
        var real = world.Clock.Real;
        while (true)
        {
            world.Tweens.PlaceFresh();
            var nextGame = game.NextFraction();
            var nextReal = real.NextFraction();
            if (nextGame > 1 && nextReal > 1)
                break;
            var (line, other, at) = nextGame <= nextReal ? (game, real, nextGame) : (real, game, nextReal);
            other.MoveTo(at);
            var due = line.TakeNext();
            try
            {
                due.Happen();
            }
            catch (Exception failure)
            {
                Log.Error(failure, "timed action");
            }
        }
        game.EndFrame();
        real.EndFrame();
        world.Tweens.Follow();
    }

    internal void RunPhysics() => physics.Release(long.MaxValue);

    internal void RunEndOfFrame() => endOfFrame.Release(long.MaxValue);

    /// <summary>Routines that wait for a point in the frame; one that starts to wait while the others are released waits for the next.</summary>
    sealed class Waiting
    {
        public List<(Routine Routine, Func<bool>? Condition, long Since)> Next { get; private set; } = [];
        List<(Routine Routine, Func<bool>? Condition, long Since)> current = [];

        public void Release(long before)
        {
            (current, Next) = (Next, current);
            foreach (var (routine, condition, since) in current)
            {
                if (!routine.IsRunning)
                    continue;
                if (since >= before || (condition != null && !Holds(routine, condition)))
                    Next.Add((routine, condition, since));
                else if (routine.IsRunning)
                    routine.Continue();
            }
            current.Clear();
        }

        static bool Holds(Routine routine, Func<bool> condition)
        {
            try
            {
                return condition();
            }
            catch (Exception failure)
            {
                Log.Error(failure, "condition of a routine");
                routine.Stop();
                return false;
            }
        }
    }
}
