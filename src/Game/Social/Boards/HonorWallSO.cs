namespace CoachHop.Game.Social;

/// <summary>The players in the hall of fame, month by month, in the order in which the months are shown.</summary>
public sealed class HonorWallSO
{
    public List<MontlyPlayers> montlyPlayers = [];
}

public sealed class MontlyPlayers
{
    public string month = "";
    public List<BoardPlayer> player = [];
}
