using CoachHop.Board;

namespace CoachHop.Game.Play;

// Undo. Every pick-up of a seat copies the board. SaveUndo keeps that copy, and SetUndo goes back to the newest copy that was kept.
partial class Manager
{
    readonly Stack<BoardState> undoDataList = new();
    BoardState? readyUndoData;

    /// <summary>Copies the board, so that <see cref="SaveUndo"/> can keep this state.</summary>
    public void DataReady()
    {
        if (Board is not { } board)
            return;
        if (readyUndoData == null)
            readyUndoData = board.Copy();
        else
            readyUndoData.CopyFrom(board);
    }

    /// <summary>Keeps the latest copy of the board for <see cref="SetUndo"/>.</summary>
    public void SaveUndo()
    {
        if (readyUndoData != null)
            undoDataList.Push(readyUndoData);
        readyUndoData = null;
    }

    /// <summary>Goes back to the newest copy that was kept. Once the vehicle is full or the time is up, this does nothing.</summary>
    public void SetUndo()
    {
        if (gameEnd)
            return;
        ForceDeselectSelectedSeat();
        if (Board is not { } board || !undoDataList.TryPop(out var before))
            return;
        // Drops the events that haven't been shown yet: on the earlier board they have never happened.
        while (board.Events!.TryTake(out _))
            continue;
        board.CopyFrom(before);
        seatPanel!.SnapToState();
        customerControl.TakePlaces();
    }

    /// <summary>
    /// Forgets all copies of the board. The scene can't go back to a board whose seats no longer exist, or whose floor has changed.
    /// </summary>
    internal void ForgetUndo()
    {
        undoDataList.Clear();
        readyUndoData = null;
    }
}
