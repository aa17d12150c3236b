using CoachHop.Game.Economy;

namespace CoachHop.Game.Play;

partial class Manager
{
    /// <summary>
    /// Whether the last passenger for the vehicle in play has set off to a seat. The clock has stopped then, so the time can't run out any
    /// more.
    /// </summary>
    public bool readyEnding => Board is { } board && board.SentCount >= board.PlaceCount;

    /// <summary>
    /// Ends the play of the vehicle if it's full. If an important passenger is still thanking the player on a page, the win waits for that
    /// page, which calls this method again when it closes.
    /// </summary>
    public void WinControl()
    {
        if (gameEnd || IsPausedFor(PauseReason.Vip) || Board is not { IsWon: true })
            return;
        gameEnd = true;
        GameManager.instance?.CheckEndGame();
    }

    /// <summary>
    /// Wins the level if the player closes the game while the last passengers walk to their seats. Otherwise the level would count as
    /// abandoned.
    /// </summary>
    protected override void OnQuit()
    {
        if (gameEnd || !readyEnding || WaitingVehicles.Count > 0)
            return;
        // Otherwise the win could start an interstitial, which nobody would see.
        AdManager.instance?.ResetCounter();
        seatPanel!.State.Settle();
        seatPanel.Advance(0);
        // The page on which an important passenger thanks the player would delay the win until the player answers, but the game is closing.
        Resume(PauseReason.Vip);
        WinControl();
    }
}
