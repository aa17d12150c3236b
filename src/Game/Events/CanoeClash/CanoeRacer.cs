namespace CoachHop.Game.Events;

/// <summary>One crew of a race, the player's or a rival's, as it is stored.</summary>
public sealed class CanoeRacer
{
    /// <summary>Levels won in this stage.</summary>
    public int playerLevel;

    /// <summary>Those with which the player has last seen the crew.</summary>
    public int lastLevel;

    public int playerAvatarId;
    public string playerName = "";

    /// <summary>The place of the arrival, from 0; -1 before it.</summary>
    public int rank = -1;

    public bool isPlayer;

    /// <summary>When a rival will arrive.</summary>
    public string endDate = "";

    internal bool HasArrived => rank >= 0;
}
