using CoachHop.Game.Board;

namespace CoachHop.Game.Play;

/// <summary>
/// Snapshots of the board. One is taken at every pick-up; a control of the level can keep it with <see cref="SaveUndo"/> and go back to
/// the newest with <see cref="SetUndo"/>.
/// </summary>
partial class Manager
{
    readonly Stack<BoardState> undoDataList = new();
    BoardState? readyUndoData;

    /// <summary>Takes a snapshot.</summary>
    public void DataReady()
    {
        if (Board is not { } board)
            return;
        if (readyUndoData == null)
            readyUndoData = board.Copy();
        else
            readyUndoData.CopyFrom(board);
    }

    /// <summary>Keeps the snapshot of the last pick-up.</summary>
    public void SaveUndo()
    {
        if (readyUndoData != null)
            undoDataList.Push(readyUndoData);
        readyUndoData = null;
    }

    /// <summary>Goes back to the newest snapshot that was kept. A vehicle that is full stays full.</summary>
    public void SetUndo()
    {
        if (gameEnd)
            return;
        ForceDeselectSelectedSeat();
        if (Board is not { } board || !undoDataList.TryPop(out var before))
            return;
        // What nobody has seen yet has never happened.
        while (board.Events!.Next(out _))
            continue;
        board.CopyFrom(before);
        seatPanel!.StandStill();
        customerControl.TakePlaces();
    }

    /// <summary>There is no way back to a board whose seats no longer exist, or whose floor has changed.</summary>
    internal void ForgetUndo()
    {
        undoDataList.Clear();
        readyUndoData = null;
    }
}
