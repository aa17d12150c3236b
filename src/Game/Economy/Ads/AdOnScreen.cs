using CoachHop.Engine;

namespace CoachHop.Game.Economy;

/// <summary>
/// An ad that the game has told the ad service to show. If the service never reports that the ad is over, it counts as over when the player
/// has gone on with the game, or after a long time.
/// </summary>
/// <param name="id">The id by which the ad service's news names this ad.</param>
sealed class AdOnScreen(string unit, string id)
{
    /// <summary>Seconds after which an ad counts as over in any case.</summary>
    const double MaxSeconds = 120;

    /// <summary>
    /// Seconds for which the game has to stay in front after the player has touched it, until the ad counts as over. A touch alone isn't
    /// enough, because the player may only have clicked beside the ad. If the game loses the focus, the count starts over at the next
    /// touch.
    /// </summary>
    const double EnoughSeconds = 5;

    double time, played;

    public string Unit => unit;
    public string Id => id;

    /// <summary>Whether the ad service has reported that the ad can be seen.</summary>
    public bool IsShown { get; set; }

    public bool IsOver => time >= MaxSeconds || played >= EnoughSeconds;

    /// <summary>Adds the time of the current frame.</summary>
    public void AddFrame(World world)
    {
        // At most a tenth of a second counts for each frame. During a longer frame the game stood still, and the ad may have stood still as
        // well.
        var passed = Math.Min(world.Clock.RealDelta, 0.1);
        time += passed;
        if (!IsShown || !world.HasFocus)
            played = 0;
        else if (played > 0 || world.Input.PointerWentDown)
            played += passed;
    }
}
