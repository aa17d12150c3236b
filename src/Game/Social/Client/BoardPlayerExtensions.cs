namespace CoachHop.Game.Social;

/// <summary>Finds the player's own row on a leaderboard, and moves a row when its score changes. The best rows come first.</summary>
public static class BoardPlayerExtensions
{
    extension(IReadOnlyList<BoardPlayer> rows)
    {
        /// <summary>The player's row, if there is one.</summary>
        public BoardPlayer? OwnRow => rows.Place is > 0 and var place ? rows[place - 1] : null;

        /// <summary>The player's rank, from 1; 0 if none of the rows is known to be the player's.</summary>
        public int Place
        {
            get
            {
                var me = SocialPlayer.Me.socialId;
                if (me == "")
                    return 0;
                for (var i = 0; i < rows.Count; i++)
                    if (rows[i].socialId == me)
                        return i + 1;
                return 0;
            }
        }
    }

    /// <summary>Gives a row a new score and moves it to its new rank, ahead of others with the same score.</summary>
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
