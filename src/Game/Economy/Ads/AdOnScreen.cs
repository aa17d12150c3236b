using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>
/// An ad from the order to show it until it's over. Some services never say that it was closed: then it's over when the player has gone on
/// with the game, or after a long time.
/// </summary>
/// <param name="id">The name under which the service speaks of it.</param>
sealed class AdOnScreen(string unit, string id)
{
    /// <summary>Seconds in which every ad is over.</summary>
    const double Longest = 120;

    /// <summary>Seconds from the first touch of the game. Whoever only clicked beside the ad is back there by then.</summary>
    const double Enough = 5;

    double time, played;

    public string Unit => unit;
    public string Id => id;

    /// <summary>The service has said that it can be seen.</summary>
    public bool IsShown { get; set; }

    /// <summary>Lets a frame of the game pass. Returns whether it must be over by now.</summary>
    public bool Follow(World world)
    {
        // Time in which the game stood still says nothing: the ad may have stood still as well.
        var passed = Math.Min(world.Clock.RealDelta, 0.1);
        time += passed;
        if (!IsShown || !world.HasFocus)
            played = 0;
        else if (played > 0 || world.Input.WentDown)
            played += passed;
        return time >= Longest || played >= Enough;
    }
}
