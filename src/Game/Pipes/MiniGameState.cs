using Newtonsoft.Json;

namespace CoachHop.Game.Pipes;

/// <summary>Where the player stands in the pipe game. It is kept as JSON under <see cref="Key"/>.</summary>
public sealed class MiniGameState
{
    public const string Key = "ConnectPipesGameState";

    public int stage;

    /// <summary>Which multiplier the next won level pays with.</summary>
    public int multiplierStage;

    /// <summary>Moves that the player can still make.</summary>
    public int moveRights = 5;

    /// <summary>Moves that wait until the player can use them, if any.</summary>
    [JsonProperty(DefaultValueHandling = DefaultValueHandling.Ignore)]
    public int movesAhead;
}
