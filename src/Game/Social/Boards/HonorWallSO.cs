namespace CoachHop.Game.Social;

/// <summary>The players honoured in the hall of fame, the months in the order shown.</summary>
public sealed class HonorWallSO
{
    public List<MontlyPlayers> montlyPlayers = [];
}

public sealed class MontlyPlayers
{
    public string month = "";
    public List<BoardPlayer> player = [];
}
