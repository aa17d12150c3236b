namespace CoachHop.Services;

/// <summary>One row of a leaderboard, as it is sent.</summary>
/// <param name="profile_picture">The number of the portrait.</param>
/// <param name="status">The number of the frame around the portrait.</param>
sealed record Row(string player_name, string country, string social_id, string profile_picture, int status, int badge, int score)
{
    /// <summary>
    /// About half of the rivals beyond `LastLevel` have the frame `Laurel`. Every `LevelsToBadge` levels, a rival gets the next badge;
    /// there are `Badges` of them.
    /// </summary>
    const int LastLevel = 1350, LevelsToBadge = 100, Laurel = 10, Badges = 16;

    public int server_id => 0;

    /// <summary>The row of a player whom the computer plays.</summary>
    /// <param name="level">The rival's level, on which the frame and the badge depend.</param>
    public static Row Of(Person person, int level, int score)
    {
        var frame = level > LastLevel && person.Portrait % 2 == 0 ? Laurel : 0;
        var badge = Math.Min(level / LevelsToBadge, Badges) - 1;
        return new(person.Name, person.Country, person.SocialId, $"{person.Portrait}", frame, badge, score);
    }
}
