namespace CoachHop.Game.Social;

/// <summary>Finds the player on a board, the best first, and keeps him in his place.</summary>
public static class BoardRows
{
    extension(IReadOnlyList<BoardPlayer> rows)
    {
        /// <summary>The player's row, if he is on this board.</summary>
        public BoardPlayer? Own => rows.Place is > 0 and var place ? rows[place - 1] : null;

        /// <summary>Where the player stands, from 1; 0 for nowhere.</summary>
        public int Place
        {
            get
            {
                var me = SocialPlayer.Known.socialId;
                return me == "" ? 0 : 1 + rows.Index().FirstOrDefault(row => row.Item.socialId == me, (-1, null!)).Index;
            }
        }
    }

    /// <summary>Moves a row to the place of its new score, before all others with the same.</summary>
    public static void SetScore(this List<BoardPlayer> rows, BoardPlayer row, int score)
    {
        if (row.score == score)
            return;
        row.score = score;
        rows.Remove(row);
        var place = rows.FindIndex(other => other.score <= score);
        rows.Insert(place < 0 ? rows.Count : place, row);
    }
}
