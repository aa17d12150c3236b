using CoachHop.Game.Economy;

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

    /// <summary>
    /// Wins the level if the player closes the game while the last passengers walk to their seats. Otherwise it would count as abandoned.
    /// </summary>
    protected override void OnQuit()
    {
        if (gameEnd || !readyEnding || WaitingVehicles.Count > 0)
            return;
        // The win would begin an ad that nobody sees.
        AdManager.instance?.ResetCounter();
        seatPanel!.State.Settle();
        seatPanel.Advance(0);
        // An important passenger's thanks hold the win back until the player has answered.
        Resume(PauseReason.Vip);
        WinControl();
    }
}
