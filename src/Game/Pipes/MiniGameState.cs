using Newtonsoft.Json;

namespace CoachHop.Game.Pipes;

/// <summary>The player's progress in the pipe game. It's stored as JSON under <see cref="Key"/>.</summary>
public sealed class MiniGameState
{
    public const string Key = "ConnectPipesGameState";

    public int stage;

    /// <summary>Index of the multiplier for the next won level.</summary>
    public int multiplierStage;

    /// <summary>Moves that the player can still make.</summary>
    public int moveRights = 5;

    /// <summary>
    /// Moves that the player got while the current event run couldn't be played, for instance because all its stages were solved. They are
    /// added to <see cref="moveRights"/> when the player can use them.
    /// </summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int movesAhead;
}
