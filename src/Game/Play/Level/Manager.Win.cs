namespace CoachHop.Game.Play;

partial class Manager
{
    /// <summary>The last passenger has set off; nothing can go wrong any more.</summary>
    public bool readyEnding => Board is { } board && board.SentCount >= board.Places;

    /// <summary>Tested whenever somebody has sat down, and when a panel that held the win back has closed.</summary>
    public void WinControl()
    {
        if (gameEnd || IsPausedFor(PauseReason.Vip) || Board is not { IsWon: true })
            return;
        gameEnd = true;
        GameManager.instance?.CheckEndGame();
    }
}
