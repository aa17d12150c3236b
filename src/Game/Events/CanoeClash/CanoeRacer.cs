namespace CoachHop.Game.Events;

/// <summary>One crew of a race, the player's or a rival's, as it is stored.</summary>
public sealed class CanoeRacer
{
    /// <summary>Levels won in this race.</summary>
    public int playerLevel;

    /// <summary>Levels won when the player last saw the crew.</summary>
    public int lastLevel;

    public int playerAvatarId;
    public string playerName = "";

    /// <summary>The place in which the crew has arrived, from 0. It is -1 until then.</summary>
    public int rank = -1;

    public bool isPlayer;

    /// <summary>When a rival will arrive.</summary>
    public string endDate = "";

    internal bool HasArrived => rank >= 0;
}
