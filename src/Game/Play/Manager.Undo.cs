using CoachHop.Game.Board;

namespace CoachHop.Game.Play;

/// <summary>Snapshots of the board. One is taken at every pick-up; a control of the level can keep it and go back to it.</summary>
partial class Manager
{
    readonly Stack<BoardState> undoDataList = new();
    BoardState? readyUndoData;

    public void DataReady()
    {
        if (Board is not { } board)
            return;
        if (readyUndoData == null)
            readyUndoData = board.Copy();
        else
            readyUndoData.CopyFrom(board);
    }
}
