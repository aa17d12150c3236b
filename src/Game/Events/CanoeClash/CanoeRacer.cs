namespace CoachHop.Game.Events;

/// <summary>One crew in a canoe race, the player's or a rival's, as it is stored.</summary>
public sealed class CanoeRacer
{
    /// <summary>Levels won in this race.</summary>
    public int playerLevel;

    /// <summary>Levels that the crew had won when the player last saw the race.</summary>
    public int lastLevel;

    public int playerAvatarId;
    public string playerName = "";

    /// <summary>The place in which the crew finished. 0 is the first place, and -1 means that the crew hasn't finished yet.</summary>
    public int rank = -1;

    public bool isPlayer;

    /// <summary>When a rival will reach the finish.</summary>
    public string endDate = "";

    internal bool HasArrived => rank >= 0;
}
